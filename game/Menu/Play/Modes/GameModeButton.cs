/*
 * Passes clicks of the inner button on to one replaceable handler, and tints an image to show
 * whether the mode is selected.
 */
using Korvanth.Vashmere.UI;

namespace Korvanth.Vashmere.Main.Play;

/// <summary>The button of one mode in <see cref="GameModeSelectController"/>.</summary>
public sealed class GameModeButton : View
{
    [Field]
    private Graphic _image = null!;

    [Field]
    private Color _unselectedColor;

    [Field]
    private Color _selectedColor;

    [Field]
    private Button _button = null!;

    public Action? Clicked { get; set; }

    public bool Interactable
    {
        set => _button.Interactable = value;
    }

    /// <summary>
    /// Clicked is read at each click, so it can be set later; null does nothing.
    /// </summary>
    protected override void OnCreated() => _button.Clicked += () => Clicked?.Invoke();

    public void SetSelected(bool selected) => _image.Color = selected ? _selectedColor : _unselectedColor;
}
