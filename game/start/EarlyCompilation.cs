using System.Runtime;

namespace Korvanth.Vashmere.Start;

/// <summary>
/// Half of the time of a start goes into compiling. The game remembers what a start needs and compiles it on another core during the next
/// one. Code that has changed since is left out.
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
