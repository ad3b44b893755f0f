namespace Korvanth.Vashmere.Occlusion.Static;

/// <summary>Part of the space of an area or a portal. It is upright and has the size of its object's scale.</summary>
public abstract class StaticOcclusionBox : Component
{
    public Box Bounds { get; private set; }

    public void Initialize()
    {
        var half = Transform.LocalScale / 2;
        Bounds = Box.Between(Transform.Position - half, Transform.Position + half);
    }

    /// <summary>Returns the index of the first box that contains the point, or -1.</summary>
    public static int Find(StaticOcclusionBox[] boxes, Vector3 point) => Array.FindIndex(boxes, box => box.Bounds.Contains(point));
}

public sealed class StaticOcclusionAreaBox : StaticOcclusionBox;

public sealed class StaticOcclusionPortalBox : StaticOcclusionBox;
