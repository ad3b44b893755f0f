namespace Korvanth.Vashmere.Match.Training;

/// <summary>A button with several states, such as start and stop. The code that handles a click sets the next state.</summary>
public sealed class SwitchButton : InteractableScreenButtonBase
{
    [Field]
    private SwitchButtonState[] _states = [];

    private int _shown;

    /// <param name="actions">The actions of the states in order.</param>
    public void Setup(params Action[] actions)
    {
        if (actions.Length > _states.Length)
            throw new ArgumentOutOfRangeException(nameof(actions), "Too many actions");
        for (var i = 0; i < actions.Length; i++)
            _states[i].Action = actions[i];
        ResetState();
        BindHitTrigger();
        FitCollider();
    }

    public void ResetState() => Show(0);

    public void Advance() => Show((_shown + 1) % _states.Length);

    private void Show(int state)
    {
        _shown = state;
        Image.Color = _states[state].Color;
        TextView.Text = Texts.Get(_states[state].Term);
    }

    protected override void OnClick()
    {
        _states[_shown].Action?.Invoke();
        base.OnClick();
    }
}

public sealed class SwitchButtonState
{
    /// <summary>The key of the text for this state.</summary>
    public string Term = "";
    public Color Color = Color.White;

    [Runtime]
    public Action? Action;
}
