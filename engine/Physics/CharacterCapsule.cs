namespace Korvanth.Engine;

/// <summary>
/// A capsule for characters. It moves exactly as told, slides along obstacles, climbs steps and stays on the ground on gentle slopes. It is
/// always upright.
/// </summary>
public sealed class CharacterCapsule : ConvexCollider
{
    public CharacterCapsule() => Center = new(0, 0.92f, 0);

    /// <summary>Includes both round ends.</summary>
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

    /// <summary>The highest step that it can climb.</summary>
    [Field]
    public float StepHeight { get; set; } = 0.3f;

    /// <summary>In degrees. A character slides down on steeper ground.</summary>
    [Field]
    public float MaxSlope { get; set; } = 50;

    /// <summary>The last movement has touched the ground.</summary>
    public bool IsGrounded { get; private set; }

    /// <summary>The real velocity of the last movement per second.</summary>
    public Vector3 Velocity { get; private set; }

    /// <summary>Moves the capsule in world space. Free bodies do not block it and are pushed in the next step.</summary>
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
