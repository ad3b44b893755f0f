using System.Runtime;

namespace Korvanth.Vashmere.Start;

/// <summary>
/// Half of the time of a start goes into compiling. The game remembers what a start needs and compiles it on another core during the next
/// one. Code that has changed since is left out.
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
