namespace Korvanth.Vashmere.UI;

/// <summary>A button that tints all its graphics. The base class tints only one.</summary>
public class ButtonEx : Button
{
    private Graphic[]? _graphics;
    private Label? _label;

    public Label? Label
    {
        get
        {
            Initialize();
            return _label;
        }
    }

    protected override void OnCreated()
    {
        base.OnCreated();
        Initialize();
    }

    /// <summary>Finds the graphics to tint. Graphics that are added later are not tinted.</summary>
    public void Initialize()
    {
        if (_graphics != null)
            return;
        _graphics = GetComponentsInChildren<Graphic>();
        _label = GetComponentInChildren<Label>();
    }

    protected override void OnStateChanged(ButtonState state, bool instant)
    {
        base.OnStateChanged(state, instant);
        if (!SceneObject.Active || Transition != Transition.Tint)
            return;
        var color = state == ButtonState.Selected ? Color.White : ColorOf(state);
        CrossFadeAll(color * new Color(ColorMultiplier, ColorMultiplier, ColorMultiplier, ColorMultiplier), instant);
    }

    private void CrossFadeAll(Color color, bool instant)
    {
        Initialize();
        foreach (var graphic in _graphics!)
            graphic.CrossFadeColor(color, instant ? 0 : FadeDuration);
    }
}
