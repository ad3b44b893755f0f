namespace Korvanth.Vashmere.Occlusion.Static;

/// <summary>Part of the space of an area or a portal: upright, as large as its object's own scale, wherever that stands.</summary>
public abstract class StaticOcclusionBox : Component
{
    public Box Bounds { get; private set; }

    public void Initialize()
    {
        var half = Transform.LocalScale / 2;
        Bounds = Box.Between(Transform.Position - half, Transform.Position + half);
    }

    /// <summary>The first box that has the point in it; -1 if none does.</summary>
    public static int Find(StaticOcclusionBox[] boxes, Vector3 point) => Array.FindIndex(boxes, box => box.Bounds.Contains(point));
}

public sealed class StaticOcclusionAreaBox : StaticOcclusionBox;

public sealed class StaticOcclusionPortalBox : StaticOcclusionBox;
