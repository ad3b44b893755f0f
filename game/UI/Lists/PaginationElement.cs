/*
 * Forwards clicks on its button to the handler that Clicked holds at that moment, and shows the
 * selection by colour alone; PaginationLayout controls both for its dots.
 */
namespace Korvanth.Vashmere.UI;

/// <summary>The dot for one page.</summary>
public sealed class PaginationElement : View
{
    [Field]
    private Image _image = null!;

    [Field]
    private Button _button = null!;

    [Field]
    private Color _defaultColor = Color.White;

    [Field]
    private Color _selectedColor = Color.White;

    public Action? Clicked { get; set; }

    protected override void OnCreated() => _button.Clicked += () => Clicked?.Invoke();

    public void SetSelected(bool selected) => _image.Color = selected ? _selectedColor : _defaultColor;
}
