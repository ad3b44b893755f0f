using Korvanth.Engine.Drawing;

namespace Korvanth.Engine;

/// <summary>The look of a flare.</summary>
public sealed class FlareLook : DataAsset
{
    public Color Color = new(1, 0.25f, 0.16f);

    /// <summary>The size as a share of the screen height, at a brightness of 1.</summary>
    public float Size = 0.08f;

    /// <summary>The length of the horizontal streak relative to the size. 0 for none.</summary>
    public float Streak = 2.5f;
}

/// <summary>A bright light. Its size on the screen is independent of the distance, and it is hidden by objects in front of it.</summary>
public sealed class Flare : Component
{
    [Field]
    public FlareLook? Look { get; set; }

    [Field]
    public float Brightness { get; set; } = 1;

    internal void Fill(BillboardBatch batch, Camera camera)
    {
        if (Look.IfAlive() is not { } look || Brightness <= 0)
            return;
        Vector3 eye = camera.Transform.Position,
            way = Transform.Position - eye;
        var distance = way.Length();
        if (distance < 0.01f)
            return;
        // Moved towards the camera, so that the lamp does not cover it.
        var high = 2 * MathF.Tan(camera.FieldOfView * Maths.DegToRad / 2);
        var near = distance / (1 + look.Size * high);
        var half = look.Size * high * near / 2;
        var at = eye + way * (near / distance);
        var color = look.Color.WithAlpha(MathF.Min(1, Brightness));
        batch.Use(ParticleShapes.Glow, 1, Vector4.One);
        batch.Facing(at, half, 0, color);
        batch.Facing(at, half * 0.4f, 0, Color.White.WithAlpha(color.A));
        if (look.Streak > 0)
            batch.Streak(
                at - camera.Transform.Right * (half * look.Streak),
                at + camera.Transform.Right * (half * look.Streak),
                half * 0.12f,
                color
            );
    }

    internal override void Attach() => DrawnWorld.Current.Flares.Add(this);

    internal override void Detach() => DrawnWorld.Current.Flares.Remove(this);
}
