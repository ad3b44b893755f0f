namespace Korvanth.Engine;

public enum ButtonState
{
    Normal,
    Highlighted,
    Pressed,
    Selected,
    Disabled,
}

/// <summary>What a control changes when its state changes.</summary>
public enum Transition
{
    /// <summary>Tints the target with the colour of the state.</summary>
    Tint,

    /// <summary>Tints each of the <see cref="Control.Parts"/> with its own colour.</summary>
    Parts,
    None,
}

/// <summary>The tint of one graphic in each state of a control. Values above 1 brighten it.</summary>
public sealed class StateTint
{
    public Graphic Target = null!;
    public Color Normal = Color.White;
    public Color Highlighted = Color.White;
    public Color Pressed = Color.White;
    public Color Selected = Color.White;
    public Color Disabled = Color.White;

    public Color Of(ButtonState state) =>
        state switch
        {
            ButtonState.Highlighted => Highlighted,
            ButtonState.Pressed => Pressed,
            ButtonState.Selected => Selected,
            ButtonState.Disabled => Disabled,
            _ => Normal,
        };
}

/// <summary>Base of all controls. It can be disabled, and its look depends on its state.</summary>
public abstract class Control : CanvasPart, IPointerDown, IPointerUp, IHover
{
    private bool _isOver,
        _isPressed,
        _wasDisabledAtPress;

    public bool Interactable = true;

    /// <summary>The tinted graphic. Null for the first one of the object.</summary>
    public Graphic? Target;
    public Transition Transition;

    [Items]
    private StateTint[] _parts = [];

    public StateTint[] Parts => _parts;

    public Color Normal = Color.White;
    public Color Highlighted = Color.White;
    public Color Pressed = Color.White;
    public Color Selected = Color.White;
    public Color Disabled = Color.White;
    public float ColorMultiplier = 1;

    /// <summary>Seconds of the transition between two states.</summary>
    public float FadeDuration = 0.12f;

    /// <summary>Always shows this state. For examples.</summary>
    public ButtonState? Fixed;

    public ButtonState State { get; private set; }

    /// <summary>True if <see cref="Interactable"/> is set and no parent group disables the control.</summary>
    internal bool IsInteractable => Interactable && CanvasGroup.Above(Transform).Interactable;

    /// <summary>
    /// The control can be clicked, and it also could when the pointer was pressed. The press ends the edit of a text, which can enable a
    /// button that offers something else than the player has seen.
    /// </summary>
    private protected bool TakesClick => IsInteractable && !_wasDisabledAtPress;

    private protected virtual bool IsSelected => Focus.Selected == SceneObject;

    internal override void Attach()
    {
        base.Attach();
        CanvasWorld.Current.Controls.Add(this);
        Show(StateNow, true);
    }

    internal override void Detach()
    {
        base.Detach();
        CanvasWorld.Current.Controls.Remove(this);
        (_isOver, _isPressed) = (false, false);
    }

    private ButtonState StateNow =>
        Fixed is { } state ? state
        : !IsInteractable ? ButtonState.Disabled
        : _isPressed && _isOver ? ButtonState.Pressed
        : IsSelected ? ButtonState.Selected
        : _isOver ? ButtonState.Highlighted
        : ButtonState.Normal;

    /// <summary>Parent groups and the focus do not report changes, so they are checked every frame.</summary>
    internal virtual void Refresh()
    {
        var now = StateNow;
        if (now != State)
            Show(now, false);
    }

    private void Show(ButtonState state, bool instant)
    {
        State = state;
        OnStateChanged(state, instant);
    }

    /// <summary>The state has changed.</summary>
    /// <param name="instant">The control has just appeared, so nothing fades.</param>
    protected virtual void OnStateChanged(ButtonState state, bool instant)
    {
        float seconds = instant ? 0 : FadeDuration;
        if (Transition == Transition.Parts)
            foreach (var part in Parts)
                part.Target.CrossFadeColor(part.Of(state), seconds);
        else if (Transition == Transition.Tint && (Target.IfAlive() ?? GetComponent<Graphic>()) is { } target)
            target.CrossFadeColor(ColorOf(state) * new Color(ColorMultiplier, ColorMultiplier, ColorMultiplier, ColorMultiplier), seconds);
    }

    protected Color ColorOf(ButtonState state) =>
        state switch
        {
            ButtonState.Highlighted => Highlighted,
            ButtonState.Pressed => Pressed,
            ButtonState.Selected => Selected,
            ButtonState.Disabled => Disabled,
            _ => Normal,
        };

    /// <summary>The pointer is being pressed here, and nothing has reacted yet.</summary>
    internal virtual void BeforePress() => _wasDisabledAtPress = !IsInteractable;

    public virtual void OnPointerDown(PointerEvent e)
    {
        _isPressed = true;
        Refresh();
    }

    public virtual void OnPointerUp(PointerEvent e)
    {
        _isPressed = false;
        Refresh();
    }

    public virtual void OnHover(bool over)
    {
        _isOver = over;
        Refresh();
    }
}
