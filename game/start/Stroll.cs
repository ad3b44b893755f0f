using Korvanth.Workshop.Levels;
using Korvanth.Workshop.Levels.Pieces;

namespace Korvanth.Vashmere.Start;

/// <summary>A walk through a level without a match: loads it, shows how far its light has come, and lets one go.</summary>
public sealed class Stroll : Component
{
    private LevelPicture _picture = null!;
    private LoadingScreen _loading = null!;

    private AudioInstance? _town;

    /// <summary>Ends the walk before it.</summary>
    public static void Begin(string level)
    {
        var before = Scenes.FindFirst<Stroll>();
        if (before != null)
            Destroy(before.SceneObject);
        var stroll = new SceneObject("Stroll").AddComponent<Stroll>();
        stroll.SceneObject.KeepAcrossScenes();
        stroll.StartRoutine(stroll.Go(level));
    }

    private IEnumerator Go(string name)
    {
        _loading = LoadingScreen.Show(name);
        // Without a graphics card, more pictures of this page would take the cores from the level.
        var fps = Quality.TargetFps;
        Quality.TargetFps = 10;
        Audio.LoadBank("Interface");
        Audio.LoadBank("World");
        Audio.LoadBank("Weapons");
        // The first picture comes before the work.
        yield return Wait.FrameEnd;
        yield return Scenes.LoadAsync(name, additive: false);
        _picture = Scenes.FindFirst<LevelPicture>()!;
        _loading.StartRoutine(_loading.ShowPlan(_picture.Level));
        for (var isFirst = true; !_picture.Arrival.IsDone; isFirst = false)
        {
            _loading.Tell("Letting the sun in", _picture.Arrival.Progress);
            yield return null;
            if (isFirst)
                OwnHands.Prepare();
        }
        Quality.TargetFps = fps;
        _town = Audio.Create("event:/Ambience/Town");
        _town.Start();
        var walker = Walker.Enter(StartOf(_picture.Level));
        Destroy(_loading.SceneObject);
        yield return Wait.FrameEnd;
        walker.TakeWeapon();
    }

    protected override void OnDestroyed()
    {
        _town?.Set("exit", 1);
        _town?.Release();
    }

    /// <summary>The place from which the level looks best.</summary>
    private static Matrix4x4 StartOf(Level level) => level.Ground(level.All<View>().First());
}
