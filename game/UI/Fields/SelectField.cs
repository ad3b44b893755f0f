/*
 * Steps through Options in a circle. Each arrow computes an index and passes it to Select, which
 * applies that option as if code had set it and adds a click sound. ApplyValue looks up the index
 * again, so set the options before the value: a value that isn't among them throws.
 */
namespace Korvanth.Vashmere.UI;

/// <summary>Shows the chosen option between two arrow buttons, which select the previous or next option.</summary>
public abstract class SelectField<T> : Field<T>
{
    [Field]
    private Button _leftButton = null!;

    [Field]
    private Button _rightButton = null!;

    [Field]
    private Image? _image;

    [Field]
    private Label _text = null!;

    /// <summary>
    /// It is -1 until a value is applied; SelectNext then starts at the first option and
    /// SelectPrevious at the last.
    /// </summary>
    private int _selectedIndex = -1;

    public T[] Options { get; set; } = [];
    public Image? Image => _image;

    protected override void OnCreated()
    {
        _leftButton.Clicked += SelectPrevious;
        _rightButton.Clicked += SelectNext;
    }

    /// <summary>Sets the options. The arrows are hidden if there is only one.</summary>
    public void SetOptions(T[] options)
    {
        Options = options;
        _leftButton.SceneObject.SetActive(options.Length > 1);
        _rightButton.SceneObject.SetActive(options.Length > 1);
    }

    protected override void ApplyValue(T value)
    {
        base.ApplyValue(value);
        RenderValue(_text, _image, value);
        _selectedIndex = Array.FindLastIndex(Options, o => EqualityComparer<T>.Default.Equals(o, Value));
        if (_selectedIndex < 0)
            throw new InvalidOperationException($"Invalid value {value}");
    }

    /// <summary>
    /// Wraps around: with three options, index 0 goes to 2.
    /// </summary>
    public virtual void SelectPrevious() => Select(_selectedIndex - 1 < 0 ? Options.Length - 1 : _selectedIndex - 1);

    public virtual void SelectNext() => Select(_selectedIndex + 1 >= Options.Length ? 0 : _selectedIndex + 1);

    private void Select(int index)
    {
        _selectedIndex = index;
        ApplyValue(Options[index]);
        SoundManager.Instance.PlayClick();
    }

    protected abstract void RenderValue(Label text, Image? image, T value);
}
