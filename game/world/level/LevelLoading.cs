using Korvanth.Vashmere.Settings;
using Korvanth.Workshop.Levels;

namespace Korvanth.Vashmere.Level;

/// <summary>Loads the scene of a level in addition to the current one.</summary>
public static class LevelLoading
{
    /// <summary>Completes when players can walk in the level. Its lighting may still be in progress.</summary>
    public static IEnumerator Load(LevelDefinition level)
    {
        yield return Scenes.LoadAsync(level.SceneName, additive: true);
        yield return null;
    }

    /// <summary>Completes when the lighting is finished.</summary>
    /// <param name="tell">Called with the progress of the lighting, from 0 to 1. On the first start it takes a while.</param>
    public static IEnumerator AwaitLight(Action<float> tell)
    {
        // Without a graphics card, a higher frame rate would slow the loading down.
        Quality.TargetFps = 10;
        var light = Scenes.FindFirst<LevelPicture>()!.Arrival;
        while (!light.IsDone)
        {
            tell(light.Progress);
            yield return null;
        }
        VideoSettingsManager.Instance.SetTargetFps(VideoSettingsManager.Instance.Settings);
        // Frees memory after loading, because nobody notices a pause on the loading screen.
        if (!App.Current.Options.Headless)
            GC.Collect(2, GCCollectionMode.Aggressive, blocking: true, compacting: true);
    }
}
