using Korvanth.Vashmere.UI;

namespace Korvanth.Vashmere.Game.Pause;

/// <summary>Pages that the pause screen shares with the menu.</summary>
public interface IPausePages
{
    /// <summary>Loads the pages and adds them to the pause screen. Called once for each match.</summary>
    IEnumerator Load(PauseHud pause);
}

/// <summary>Pages that the menu adds to the pause screen. The match does not know the menu, so the menu registers them here.</summary>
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
