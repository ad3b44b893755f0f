namespace Korvanth.Vashmere.Weapons;

/// <summary>Finds the glowing parts of the bomb's model.</summary>
public sealed class BombMap : Component
{
    private SceneObject? _display;
    private SceneObject? _indicator;
    private SceneObject? _indicatorLighted;

    /// <summary>Adds the parts to a new model that only the bomb has.</summary>
    public static void Furnish(SceneObject model)
    {
        model.GetOrAdd<BombMap>();
        var lamp = model.GetComponentsInChildren<Transform>(inactive: true).First(part => part.Name == "Lamp").SceneObject;
        lamp.GetOrAdd<Flare>();
        lamp.GetOrAdd<BombIndicator>();
    }

    public void Init()
    {
        _display = Part("Display");
        _indicator = Part("Indicator");
        _indicatorLighted = Part("IndicatorLighted");
    }

    private SceneObject? Part(string name) => Transform.Find(name) is { } part ? part.SceneObject : null;

    /// <summary>Moves the model to a layer.</summary>
    public void SetLayer(int layer)
    {
        foreach (var part in (ReadOnlySpan<SceneObject?>)[_display, _indicator, _indicatorLighted])
            if (part != null)
                part.Layer = layer;
    }
}
