/*
 * Holds the buttons for options and for single actions, and the group that keeps a list of option
 * buttons in step with its data. ScreenButtonGroup.Apply clones the template as needed and hands
 * each visible button its option. A button asks IsSelected only in Refresh, so whoever changes the
 * selection must call RefreshAll afterwards.
 */
namespace Korvanth.Vashmere.Match.Training;

/// <summary>An option in a list.</summary>
public readonly record struct ScreenButtonInfo(string Label, Func<bool> IsSelected, Action OnClick);

/// <summary>A button for an option on a panel. It ignores shots if the option is already selected.</summary>
public sealed class ScreenButton : InteractableScreenButtonBase
{
    [Field]
    private Color selectedColor;

    [Field]
    private Color defaultColor;

    [Field]
    private Color selectedTextColor;

    [Field]
    private Color defaultTextColor;

    private ScreenButtonInfo _info;
    private bool _isSelected;

    /// <summary>
    /// Replaces the time check of the base class, so uninteractableTime has no effect here.
    /// Repeated shots are ignored only once Refresh has found the option selected.
    /// </summary>
    protected override bool CanClick => !_isSelected;

    public void Setup(ScreenButtonInfo info)
    {
        _info = info;
        TextView.Text = info.Label;
        BindHitTrigger();
        Refresh();
    }

    public void Refresh()
    {
        _isSelected = _info.IsSelected();
        Image.Color = _isSelected ? selectedColor : defaultColor;
        TextView.Color = _isSelected ? selectedTextColor : defaultTextColor;
    }

    protected override void OnClick()
    {
        _info.OnClick();
        base.OnClick();
    }
}

/// <summary>The buttons of a list, created from a template. Unused ones are hidden.</summary>
public sealed class ScreenButtonGroup(ScreenButton template)
{
    private readonly List<ScreenButton> _buttons = [];

    public void Apply(IReadOnlyList<ScreenButtonInfo> infos)
    {
        template.SceneObject.SetActive(false);
        // Buttons are reused and never removed. After five options, a list of three hides two
        // buttons, and a later list of four needs no new clone.
        while (_buttons.Count < infos.Count)
            _buttons.Add(EngineObject.Clone(template, template.Transform.Parent));
        for (var i = 0; i < _buttons.Count; i++)
        {
            _buttons[i].SceneObject.SetActive(i < infos.Count);
            if (i < infos.Count)
                _buttons[i].Setup(infos[i]);
        }
        FitColliders();
    }

    public void FitColliders()
    {
        foreach (var button in _buttons)
            button.FitCollider();
    }

    public void RefreshAll()
    {
        // Hidden buttons still hold options from an earlier list, whose IsSelected should no
        // longer be asked.
        foreach (var button in _buttons)
            if (button.SceneObject.ActiveSelf)
                button.Refresh();
    }
}

/// <summary>A button with a label and one action.</summary>
public sealed class ClickScreenButton : InteractableScreenButtonBase
{
    private Action? _action;

    public void Setup(string label, Action action)
    {
        TextView.Text = label;
        _action = action;
        BindHitTrigger();
        FitCollider();
    }

    protected override void OnClick()
    {
        base.OnClick();
        _action?.Invoke();
    }
}
