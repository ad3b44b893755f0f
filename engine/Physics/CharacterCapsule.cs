namespace Korvanth.Engine;

/// <summary>
/// A body that walks: it moves exactly as it is told, slides along what stands in its way, climbs steps and stays on the ground
/// when that falls away gently. It always stands upright.
/// </summary>
public sealed class CharacterCapsule : ConvexCollider
{
    private float _height = 1.84f;
    private float _radius = 0.35f;
    private Vector3 _center = new(0, 0.92f, 0);

    /// <summary>With both round ends.</summary>
    [Field]
    public float Height
    {
        get => _height;
        set
        {
            _height = value;
            Reshape();
        }
    }

    [Field]
    public float Radius
    {
        get => _radius;
        set
        {
            _radius = value;
            Reshape();
        }
    }

    [Field]
    public Vector3 Center
    {
        get => _center;
        set
        {
            _center = value;
            Reshape();
        }
    }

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
        var radius = _radius * MathF.Max(scale.X, scale.Z);
        var half = new Vector3(0, MathF.Max(0, _height * scale.Y / 2 - radius), 0);
        var center = Vector3.Transform(_center, world);
        return Convex.Round(center - half, center + half, radius);
    }
}
