using System.Runtime;

namespace Korvanth.Vashmere.Start;

/// <summary>
/// Half of a start is compiling. The game remembers what a start needs, and the next one has it compiled on another core while it goes
/// on; code that has changed since is left out.
/// </summary>
public static class EarlyCompilation
{
    private static readonly TimeSpan _start = TimeSpan.FromSeconds(15);

    /// <summary>Before everything else.</summary>
    public static void Begin()
    {
        ProfileOptimization.SetProfileRoot(UserFolder.Open("start").FullName);
        ProfileOptimization.StartProfile("compiled");
        // What comes later is not worth the wait; ending it writes it down.
        Task.Delay(_start).ContinueWith(_ => ProfileOptimization.StartProfile(null!));
    }
}
