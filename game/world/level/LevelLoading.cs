using Korvanth.Vashmere.Settings;
using Korvanth.Workshop.Levels;

namespace Korvanth.Vashmere.Level;

/// <summary>Brings a level's town beside the scene that runs.</summary>
public static class LevelLoading
{
    /// <summary>Ends when the level can be walked on. Its light is on its way then.</summary>
    public static IEnumerator Load(LevelDefinition level)
    {
        yield return Scenes.LoadAsync(level.SceneName, additive: true);
        yield return null;
    }

    /// <summary>Ends when the level can be seen.</summary>
    /// <param name="tell">Hears how far its light is, from 0 to 1: on a machine's first start it takes a while.</param>
    public static IEnumerator AwaitLight(Action<float> tell)
    {
        // Without a graphics card, more pictures of the waiting page would take the cores from the level.
        Quality.TargetFps = 10;
        var light = Scenes.FindFirst<LevelPicture>()!.Arrival;
        while (!light.IsDone)
        {
            tell(light.Progress);
            yield return null;
        }
        VideoSettingsManager.Instance.SetTargetFps(VideoSettingsManager.Instance.Settings);
        // Loading leaves much behind that nobody needs again, and on this page nobody minds a short pause.
        if (!App.Current.Options.Headless)
            GC.Collect(2, GCCollectionMode.Aggressive, blocking: true, compacting: true);
    }
}
