/*
 * Passes clicks of its Button to the group and switches text and image between two pairs of
 * colours. It keeps no selected state: the group decides and calls SetSelected, also after a
 * click.
 */
namespace Korvanth.Vashmere.UI;

/// <summary>One button of a <see cref="RadioButtonGroup{T}"/>.</summary>
[Needs(typeof(Button))]
public sealed class RadioButtonGroupTemplate : View
{
    [Field]
    private Label _text = null!;

    [Field]
    private Image _image = null!;

    [Field]
    private Color _selectedTextColor = Color.White;

    [Field]
    private Color _unselectedTextColor = Color.White;

    [Field]
    private Color _selectedImageColor = Color.White;

    [Field]
    private Color _unselectedImageColor = Color.Clear;

    /// <summary>
    /// A plain delegate, not an event: assigning it replaces the previous handler.
    /// </summary>
    public Action? Clicked { get; set; }

    protected override void OnCreated() => this.GetRequireComponent<Button>().Clicked += OnClick;

    private void OnClick() => Clicked?.Invoke();

    public void SetText(string text) => _text.Text = text;

    public void SetSelected(bool selected)
    {
        _image.Color = selected ? _selectedImageColor : _unselectedImageColor;
        _text.Color = selected ? _selectedTextColor : _unselectedTextColor;
    }
}
