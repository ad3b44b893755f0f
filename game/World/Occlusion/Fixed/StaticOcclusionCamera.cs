/*
 * Shows only the renderers of the area and the portal in which the camera stands. OnCreated
 * initializes portals and areas and collects all their renderers. OnFrame then looks up the
 * current area first and the portal second, and calls ApplyVisibility only if one of them changed.
 * Until the camera first enters an area or a portal, nothing is hidden.
 */
namespace Korvanth.Vashmere.Occlusion.Static;

/// <summary>Only draws what is visible from the camera's current area. It has no effect in levels without areas.</summary>
public sealed class StaticOcclusionCamera : Component
{
    /// <summary>The renderers that this component has enabled. It disables them at the next change.</summary>
    private readonly HashSet<MeshRenderer> _enabledRenderers = [];
    private StaticOcclusionArea[] _areas = [];
    private StaticOcclusionArea? _currentArea;
    private StaticOcclusionPortal? _currentPortal;
    /// <summary>
    /// The index of the box that last contained the camera, tested first in the next frame. It is
    /// -1 after a failed search, but then the current area is null and it isn't used.
    /// </summary>
    private int _areaBox;
    private int _portalBox;

    protected override void OnCreated()
    {
        foreach (var portal in Scenes.FindAll<StaticOcclusionPortal>())
        {
            portal.Initialize();
            _enabledRenderers.UnionWith(portal.MeshRenderers);
        }
        _areas = Scenes.FindAll<StaticOcclusionArea>();
        foreach (var area in _areas)
        {
            area.Initialize();
            // The set starts with everything, so the first change hides all that isn't visible
            // from the new place.
            _enabledRenderers.UnionWith(area.MeshRenderers);
        }
        Enabled = _areas.Length > 0;
    }

    protected override void OnFrame()
    {
        var (area, portal, eye) = (_currentArea, _currentPortal, Transform.Position);
        UpdateArea(eye);
        UpdatePortal(eye);
        if (area != _currentArea || portal != _currentPortal)
            ApplyVisibility();
    }

    private void UpdateArea(Vector3 eye)
    {
        // The current area is kept while any of its boxes contains the camera, even where another
        // area overlaps it.
        if (_currentArea != null && (_currentArea.ContainsPoint(eye, _areaBox) || _currentArea.ContainsPoint(eye, out _areaBox)))
            return;
        // After leaving an area, the camera is most likely in one behind the same portal.
        _currentArea = _currentArea != null && _currentPortal != null ? Find(_currentPortal.Areas, eye) : null;
        if (_currentArea == null)
            _currentArea = Find(_areas, eye);
    }

    private StaticOcclusionArea? Find(IReadOnlyList<StaticOcclusionArea> areas, Vector3 eye)
    {
        foreach (var area in areas)
            if (area.ContainsPoint(eye, out _areaBox))
                return area;
        return null;
    }

    private void UpdatePortal(Vector3 eye)
    {
        if (_currentPortal != null && (_currentPortal.ContainsPoint(eye, _portalBox) || _currentPortal.ContainsPoint(eye, out _portalBox)))
            return;
        _currentPortal = null;
        if (_currentArea == null)
            return;
        // Only portals linked to the current area are searched, so UpdateArea must run before
        // this.
        foreach (var portal in _currentArea.Portals)
            if (portal.ContainsPoint(eye, out _portalBox))
            {
                _currentPortal = portal;
                return;
            }
    }

    private void ApplyVisibility()
    {
        // Disabling comes first, so a renderer that the old and the new place share ends up
        // enabled.
        foreach (var renderer in _enabledRenderers)
            renderer.Enabled = false;
        _enabledRenderers.Clear();
        if (_currentArea != null)
            _enabledRenderers.UnionWith(_currentArea.MeshRenderers);
        if (_currentPortal != null)
            _enabledRenderers.UnionWith(_currentPortal.MeshRenderers);
        foreach (var renderer in _enabledRenderers)
            renderer.Enabled = true;
    }
}
