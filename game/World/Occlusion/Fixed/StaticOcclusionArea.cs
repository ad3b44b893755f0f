namespace Korvanth.Vashmere.Occlusion.Static;

/// <summary>A part of a level, with the renderers that can be visible from it.</summary>
public sealed class StaticOcclusionArea : Component
{
    /// <summary>If empty, all renderers below this object.</summary>
    [Field]
    private MeshRenderer[] _meshRenderers = [];

    private StaticOcclusionBox[] _boxes = [];

    public IReadOnlyList<MeshRenderer> MeshRenderers => _meshRenderers;

    /// <summary>The portals to neighbouring areas.</summary>
    public StaticOcclusionPortal[] Portals { get; private set; } = [];

    /// <summary>Call this after all portals are initialized.</summary>
    public void Initialize()
    {
        _boxes = GetComponentsInChildren<StaticOcclusionAreaBox>();
        foreach (var box in _boxes)
            box.Initialize();
        _meshRenderers =
            _meshRenderers.Length > 0 ? [.. _meshRenderers.Where(renderer => renderer != null)] : GetComponentsInChildren<MeshRenderer>();
        foreach (var renderer in _meshRenderers)
            renderer.Enabled = true;
        Portals = [.. Scenes.FindAll<StaticOcclusionPortal>().Where(IsLinkedPortal)];
    }

    public bool IsLinkedPortal(StaticOcclusionPortal portal) => portal.Areas.Contains(this);

    public bool ContainsPoint(Vector3 point, int boxIndex) => boxIndex < _boxes.Length && _boxes[boxIndex].Bounds.Contains(point);

    public bool ContainsPoint(Vector3 point, out int boxIndex) => (boxIndex = StaticOcclusionBox.Find(_boxes, point)) >= 0;
}
