/*
 * Builds one clone of a hidden template button for each model and keeps at most one of them
 * marked. SetModels replaces the buttons; afterwards a click or SetValue goes through ApplyValue,
 * which moves the mark and then reports the value through the base class. _buttons and _models run
 * in parallel, so an index found in one is used in the other.
 */
namespace Korvanth.Vashmere.UI;

/// <summary>A form field with one button for each possible value.</summary>
public class RadioButtonGroup<T> : Field<T>
{
    [Field]
    private RadioButtonGroupTemplate _template = null!;

    private RadioButtonGroupTemplate[] _buttons = [];
    private RadioButtonGroupTemplate? _selectedButton;
    private T[] _models = [];
    private Func<T, string>? _formatter;

    public T[] Models
    {
        get => _models;
        set => SetModels(value);
    }

    /// <summary>Sets the text of the buttons. Call it before <see cref="SetModels"/>.</summary>
    public void SetFormatter(Func<T, string> formatter)
    {
        ArgumentNullException.ThrowIfNull(formatter);
        _formatter = formatter;
    }

    protected virtual void InitFormatter() => _formatter = static value => value?.ToString() ?? "";

    public void SetModels(T[] models)
    {
        _models = models;
        foreach (var button in _buttons)
            Destroy(button.SceneObject);
        // The old selection belonged to a destroyed button. The stored Value stays as it was, and
        // no button is marked until ApplyValue runs.
        _selectedButton = null;
        if (_formatter == null)
            InitFormatter();
        _template.Hide();
        _buttons = Array.ConvertAll(models, MakeButton);
    }

    private RadioButtonGroupTemplate MakeButton(T model)
    {
        var button = Clone(_template, Transform);
        button.SetText(_formatter!(model));
        button.SetSelected(false);
        button.Clicked = () => ApplyValue(model);
        button.Show();
        return button;
    }

    protected override void ApplyValue(T value)
    {
        // The search comes first, so an unknown value throws before the mark or the value changes.
        int index = Array.FindIndex(_models, m => EqualityComparer<T>.Default.Equals(m, value));
        if (index < 0)
            throw new ArgumentException($"{value} incorrect value");
        if (_selectedButton != null)
            _selectedButton.SetSelected(false);
        _selectedButton = _buttons[index];
        _selectedButton.SetSelected(true);
        base.ApplyValue(value);
    }
}

public sealed class BooleanButtonGroup : RadioButtonGroup<bool>;
