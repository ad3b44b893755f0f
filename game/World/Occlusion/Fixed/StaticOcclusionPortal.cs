/*
 * Links areas and adds its own renderers to theirs while the camera is in one of its boxes.
 * Initialize must run before ContainsPoint, which finds no box until then.
 */
namespace Korvanth.Vashmere.Occlusion.Static;

/// <summary>A passage between areas, with the additional renderers that are visible from it.</summary>
public sealed class StaticOcclusionPortal : Component
{
    [Field]
    private StaticOcclusionArea[] _areas = [];

    [Field]
    private MeshRenderer[] _meshRenderers = [];

    private StaticOcclusionBox[] _boxes = [];

    public IReadOnlyList<StaticOcclusionArea> Areas => _areas;
    public IReadOnlyList<MeshRenderer> MeshRenderers => _meshRenderers;

    public void Initialize()
    {
        _boxes = GetComponentsInChildren<StaticOcclusionPortalBox>();
        foreach (var box in _boxes)
            box.Initialize();
        // Drops missing renderers, because the camera sets Enabled on each one.
        _meshRenderers = [.. _meshRenderers.Where(renderer => renderer != null)];
    }

    /// <summary>
    /// Expects an index that the other overload found; one past the end gives false.
    /// </summary>
    public bool ContainsPoint(Vector3 point, int boxIndex) => boxIndex < _boxes.Length && _boxes[boxIndex].Bounds.Contains(point);

    public bool ContainsPoint(Vector3 point, out int boxIndex) => (boxIndex = StaticOcclusionBox.Find(_boxes, point)) >= 0;
}
