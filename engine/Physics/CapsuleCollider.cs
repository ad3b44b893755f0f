namespace Korvanth.Engine;

public enum CapsuleAxis
{
    X,
    Y,
    Z,
}

public sealed class CapsuleCollider : ConvexCollider
{
    private Vector3 _center;
    private float _radius = 0.5f;
    private float _height = 2;
    private CapsuleAxis _axis = CapsuleAxis.Y;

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

    /// <summary>With both round ends; lower than two radii it is a sphere.</summary>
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
    public CapsuleAxis Axis
    {
        get => _axis;
        set
        {
            _axis = value;
            Reshape();
        }
    }

    internal override Convex Shape(in Matrix4x4 world, Quaternion turn, Vector3 scale)
    {
        var along = Vector3.Zero;
        along[(int)_axis] = 1;
        var across = scale * (Vector3.One - along);
        var radius = _radius * MathF.Max(across.X, MathF.Max(across.Y, across.Z));
        var half = MathF.Max(0, _height * scale[(int)_axis] / 2 - radius) * Vector3.Transform(along, turn);
        var center = Vector3.Transform(_center, world);
        return Convex.Round(center - half, center + half, radius);
    }
}
