namespace Korvanth.Engine.Drawing;

/// <summary>
/// Draws people before a blurred view, as in the menu, on computers without a graphics card. Only the people move, so everything else is drawn
/// once, and therefore in the best quality, with smooth edges and the shadows of the people.
/// </summary>
internal sealed class StageDrawer(DrawnWorld world, GraphicsDevice device, SceneDrawer scene, PictureEffects effects)
{
    /// <summary>Seconds after which somebody who has come stands in the final pose.</summary>
    private const double Settling = 0.5;

    private const int MostKept = 4;

    /// <summary>The pictures of the stage by the people whose shadows are on it. The one without shadows has the number 0.</summary>
    private readonly Dictionary<int, GpuTarget> _stages = [];
    private (Matrix4x4 Far, Matrix4x4 Near, int Light, bool IsGraded, int Width, int Height) _drawnWith;
    private int _people;
    private double _since;

    public void Draw(Camera far, Camera near, GpuTarget target, bool isGraded)
    {
        var people = PeopleSeenBy(near);
        if (people != _people)
            (_people, _since) = (people, Time.UnscaledNow);
        var with = (far.View * far.Projection, near.View * near.Projection, world.LightVersion, isGraded, target.Width, target.Height);
        if (with != _drawnWith || _stages.Count > MostKept)
            Forget();
        _drawnWith = with;
        if (!_stages.TryGetValue(people, out var stage))
        {
            var key = Time.UnscaledNow - _since >= Settling ? people : 0;
            if (!_stages.TryGetValue(key, out stage))
                stage = _stages[key] = DrawStage(far, near, target.Width, target.Height, isGraded, hasShadows: key != 0);
        }
        effects.CopyWithDepth(stage, target);
        scene.Draw([near], target.Width, target.Height, target, isGraded, ScenePart.Things);
        target.Resolve();
    }

    /// <summary>Frees the pictures of the stage.</summary>
    public void Forget()
    {
        foreach (var stage in _stages.Values)
            stage.Free();
        _stages.Clear();
    }

    private GpuTarget DrawStage(Camera far, Camera near, int width, int height, bool isGraded, bool hasShadows)
    {
        var stage = new GpuTarget(device, width, height, hasDepth: true);
        scene.Draw([far], width, height, stage, isGraded);
        effects.Soften(stage);
        var smooth = new GpuTarget(device, width, height, hasDepth: true, Math.Min(4, device.MaxSamples));
        effects.Stretch(stage, smooth);
        var settings = Quality.Settings;
        var usual = (settings.HasDetail, settings.HasMovingShadows);
        (settings.HasDetail, settings.HasMovingShadows) = (true, hasShadows);
        scene.Draw([near], width, height, smooth, isGraded, ScenePart.Level);
        (settings.HasDetail, settings.HasMovingShadows) = usual;
        effects.CopyWithDepth(smooth, stage);
        smooth.Free();
        return stage;
    }

    /// <summary>A number that changes when somebody comes, leaves or moves away. 0 if nobody is there.</summary>
    private int PeopleSeenBy(Camera camera)
    {
        var sum = 0;
        foreach (var renderer in world.Renderers)
            if (renderer is SkinnedRenderer && (camera.Mask >> renderer.SceneObject.Layer & 1) != 0)
                sum += HashCode.Combine(renderer.Mesh, renderer.Transform.Position);
        return sum;
    }
}
