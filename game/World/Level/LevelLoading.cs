using Korvanth.Workshop.Levels;

namespace Korvanth.Vashmere.Level;

/// <summary>Loads a level's scene in addition to the current one.</summary>
public static class LevelLoading
{
    private static readonly PerApp<Dictionary<string, Task<bool>>> _pictures = new(() => []);

    /// <summary>Returns when players can move in the level. Its lighting may still be loading.</summary>
    public static IEnumerator Load(LevelDefinition level)
    {
        yield return Scenes.LoadAsync(level.SceneName, additive: true);
        yield return null;
    }

    /// <summary>Builds the level's picture ahead of a match. The first time on a machine, that takes longer than everything else.</summary>
    /// <param name="isNext">The player is about to enter this level. Others have to wait.</param>
    /// <returns>Returns false if another level was more urgent.</returns>
    public static Task<bool> BuildPicture(LevelDefinition level, bool isNext)
    {
        if (App.Current.Options.Headless)
            return Task.FromResult(false);
        var picture = LevelPicture.BuildAhead(Assets.Load<Workshop.Levels.Level>($"Levels/{level.SceneName}")!, isNext);
        return _pictures.Value[level.Name] = picture;
    }

    /// <summary>Of these levels, the ones that can be shown at once. Otherwise the one whose picture is being built, or all.</summary>
    public static LevelDefinition[] PreferFast(LevelDefinition[] levels)
    {
        var known = Array.FindAll(levels, level => _pictures.Value.ContainsKey(level.Name));
        var ready = Array.FindAll(known, level => _pictures.Value[level.Name] is { IsCompletedSuccessfully: true, Result: true });
        return ready.Length > 0 ? ready
            : known.Length > 0 ? known
            : levels;
    }

    /// <summary>Waits until the level can be shown.</summary>
    /// <param name="tell">Called with the progress of the lighting, from 0 to 1. The first time on a machine it takes a while.</param>
    public static IEnumerator AwaitLight(Action<float> tell)
    {
        var picture = Scenes.FindFirst<LevelPicture>()!;
        var light = picture.Arrival;
        while (!light.IsDone)
        {
            tell(light.Progress);
            yield return null;
        }
        // Loading leaves much garbage. Collect it now, because a short pause does not matter on the loading screen.
        if (App.Current.Options.Headless)
            yield break;
        picture.GetComponent<BakedSolid>()!.Upload();
        SpareMemory.Return();
    }
}
