using System.Runtime;

namespace Korvanth.Vashmere.Start;

/// <summary>
/// Makes the next start faster: the game records which code a start needs, and compiles it on another core during the next one. Changed
/// code is skipped.
/// </summary>
public static class EarlyCompilation
{
    private static readonly TimeSpan _start = TimeSpan.FromSeconds(15);

    /// <summary>Call this before everything else.</summary>
    public static void Begin()
    {
        ProfileOptimization.SetProfileRoot(UserFolder.Open("start").FullName);
        ProfileOptimization.StartProfile("compiled");
        // Stop recording once the start is over. That also saves the profile.
        Task.Delay(_start).ContinueWith(_ => ProfileOptimization.StartProfile(null!));
    }
}
