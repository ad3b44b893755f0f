using Korvanth.Vashmere.Level;
using Korvanth.Vashmere.Player;

namespace Korvanth.Vashmere.Main;

/// <summary>
/// Uses the time in the menu to build the levels that nobody has visited yet, and their soldiers. Then it improves the lighting of visited
/// ones.
/// </summary>
internal static class LevelPreparation
{
    /// <summary>In seconds. The menu finishes its own pictures first.</summary>
    private const float Pause = 2;

    /// <summary>Ends with the menu.</summary>
    public static IEnumerator Run(MainController menu)
    {
        yield return new WaitSeconds(Pause);
        if (menu == null)
            yield break;
        // The first match will probably take place where most modes are played.
        foreach (var level in LevelCatalog.GetAllLevels().OrderByDescending(level => level.GameModes.Length))
        {
            var work = LevelLoading.BuildPicture(level, isNext: false);
            if (work.IsCompleted)
                continue;
            while (!work.IsCompleted)
                yield return null;
            if (menu == null || !work.Result)
                yield break;
            PlayerAssets.Prepare(level);
        }
        _ = BakedSolid.FinishVisited();
    }
}
