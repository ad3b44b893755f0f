namespace Korvanth.Engine;

/// <summary>
/// A body that walks: it moves exactly as it is told, slides along what stands in its way, climbs steps and stays on the ground
/// when that falls away gently. It always stands upright.
/// </summary>
public sealed class CharacterCapsule : ConvexCollider
{
    public CharacterCapsule() => Center = new(0, 0.92f, 0);

    /// <summary>With both round ends.</summary>
    [Field]
    public float Height
    {
        get;
        set => Reshape(ref field, value);
    } = 1.84f;

    [Field]
    public float Radius
    {
        get;
        set => Reshape(ref field, value);
    } = 0.35f;

    /// <summary>What it climbs without jumping.</summary>
    [Field]
    public float StepHeight { get; set; } = 0.3f;

    /// <summary>Degrees; steeper ground is a wall, and one slides down on it.</summary>
    [Field]
    public float MaxSlope { get; set; } = 50;

    /// <summary>The last move touched something below.</summary>
    public bool IsGrounded { get; private set; }

    /// <summary>What the last move really came to, per second.</summary>
    public Vector3 Velocity { get; private set; }

    /// <summary>Moves it in the world. Free bodies do not stop it; they are pushed by the next step.</summary>
    public void Move(Vector3 by)
    {
        NeedsLife();
        Refresh();
        var (foot, head, radius) = InWorld.Line;
        var walk = new Walk(this, foot, head, radius);
        var moved = walk.Move(by, IsGrounded);
        IsGrounded = walk.IsGrounded;
        Velocity = moved / Time.Delta;
        if (moved != Vector3.Zero)
            Transform.Position += moved;
    }

    internal override Convex Shape(in Matrix4x4 world, Quaternion turn, Vector3 scale)
    {
        var radius = Radius * MathF.Max(scale.X, scale.Z);
        var half = new Vector3(0, MathF.Max(0, Height * scale.Y / 2 - radius), 0);
        var center = Vector3.Transform(Center, world);
        return Convex.Round(center - half, center + half, radius);
    }
}
