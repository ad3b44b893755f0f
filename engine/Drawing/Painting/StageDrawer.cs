namespace Korvanth.Engine.Drawing;

/// <summary>
/// Draws people before a blurred view, as in the menu, on computers without a graphics card. Only the people move, so everything else is drawn
/// once, and therefore in the best quality, with smooth edges and the shadows of the people.
/// </summary>
internal sealed class StageDrawer(DrawnWorld world, GraphicsDevice device, SceneDrawer scene, PictureEffects effects)
{
    /// <summary>The number of frames after which somebody who has come stands in the final pose.</summary>
    private const int Settling = 30;

    private GpuTarget? _stage;
    private (Matrix4x4 Far, Matrix4x4 Near, int Light, bool IsGraded) _drawnWith;
    private int _people,
        _shadowsOf,
        _since;

    public void Draw(Camera far, Camera near, GpuTarget target, bool isGraded)
    {
        var people = PeopleSeenBy(near);
        if (people != _people)
            (_people, _since) = (people, Time.FrameCount);
        var with = (far.View * far.Projection, near.View * near.Projection, world.LightVersion, isGraded);
        var isNew = _stage == null || (_stage.Width, _stage.Height) != (target.Width, target.Height) || with != _drawnWith;
        if (isNew || _shadowsOf != people && Time.FrameCount - _since >= Settling)
        {
            _stage?.Free();
            _stage = DrawStage(far, near, target.Width, target.Height, isGraded);
            (_drawnWith, _shadowsOf) = (with, people);
        }
        effects.CopyWithDepth(_stage!, target);
        scene.Draw([near], target.Width, target.Height, target, isGraded, ScenePart.Things);
        target.Resolve();
    }

    private GpuTarget DrawStage(Camera far, Camera near, int width, int height, bool isGraded)
    {
        var stage = new GpuTarget(device, width, height, hasDepth: true);
        scene.Draw([far], width, height, stage, isGraded);
        effects.Soften(stage);
        var smooth = new GpuTarget(device, width, height, hasDepth: true, Math.Min(4, device.MaxSamples));
        effects.Stretch(stage, smooth);
        var settings = Quality.Settings;
        var usual = (settings.HasDetail, settings.HasMovingShadows);
        settings.HasDetail = settings.HasMovingShadows = true;
        scene.Draw([near], width, height, smooth, isGraded, ScenePart.Level);
        (settings.HasDetail, settings.HasMovingShadows) = usual;
        effects.CopyWithDepth(smooth, stage);
        smooth.Free();
        return stage;
    }

    /// <summary>A number that changes when somebody comes, leaves or moves away.</summary>
    private int PeopleSeenBy(Camera camera)
    {
        var sum = 0;
        foreach (var renderer in world.Renderers)
            if (renderer is SkinnedRenderer && (camera.Mask >> renderer.SceneObject.Layer & 1) != 0)
                sum += HashCode.Combine(renderer.Mesh, renderer.Transform.Position);
        return sum;
    }
}
