/*
 * Keeps the renderers of the displays and both indicators, so that one call puts their scene
 * objects on the same layer; with no displays, only the indicators change.
 */
namespace Korvanth.Vashmere.Weapons;

/// <summary>Names the parts of the bomb that glow.</summary>
public sealed class BombMap : Component
{
    [Field]
    private MeshRenderer[] _displays = [];

    [Field]
    private MeshRenderer _indicator = null!;

    [Field]
    private MeshRenderer _indicatorLighted = null!;

    public void SetLayer(int layer)
    {
        foreach (var display in _displays)
            display.SceneObject.Layer = layer;
        _indicatorLighted.SceneObject.Layer = layer;
        _indicator.SceneObject.Layer = layer;
    }
}
