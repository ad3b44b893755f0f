namespace Korvanth.Vashmere.Game.Pause;

/// <summary>Pages of the menu that are also available on the pause screen.</summary>
public interface IPausePages
{
    /// <summary>Loads the pages and adds them to the pause screen. Called once for each match, before it begins.</summary>
    IEnumerator Load(PauseHud pause);
}

/// <summary>
/// The registry of pages for the pause screen. The menu registers them here, because the match must not depend on the menu.
/// </summary>
public static class PausePages
{
    private static readonly PerApp<List<IPausePages>> _all = new(() => []);

    public static void Add(IPausePages pages)
    {
        if (!_all.Value.Exists(other => other.GetType() == pages.GetType()))
            _all.Value.Add(pages);
    }

    internal static IEnumerator Load(PauseHud pause)
    {
        foreach (var pages in _all.Value)
            yield return pages.Load(pause);
    }
}
