namespace Korvanth.Vashmere.Occlusion.Static;

/// <summary>A box that is part of an area or a portal. Its size is its object's local scale. It is always upright.</summary>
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
