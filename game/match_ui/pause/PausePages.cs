using Korvanth.Vashmere.UI;

namespace Korvanth.Vashmere.Game.Pause;

/// <summary>Pages that the pause screen shares with the menu.</summary>
public interface IPausePages
{
    /// <summary>Fetches them and adds them to the pause screen. It runs once for each match, before the match begins.</summary>
    IEnumerator Load(PauseHud pause);
}

/// <summary>Pages for the pause screen of a match. The menu registers them here once, since a match knows nothing of the menu.</summary>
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
