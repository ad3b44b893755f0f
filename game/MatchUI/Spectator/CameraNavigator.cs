/*
 * Offers one numbered button for each child of a camera root and reports the chosen child's
 * transform through CameraPointSelected. Init builds the buttons and wires their clicks; the owner
 * then moves the camera itself. At most one button is highlighted, because a click clears them all
 * before it marks its own. The button class only draws its state and forwards clicks.
 */
using System.Globalization;
using Korvanth.Vashmere.UI;

namespace Korvanth.Vashmere.Game.UI.Spectator;

/// <summary>Buttons that switch a spectator to one of the map's fixed cameras.</summary>
public sealed class CameraNavigator : View
{
    [Field]
    private CameraNavigateButton _button = null!;

    private CameraNavigateButton[] _buttons = [];

    public Action<Transform>? CameraPointSelected { get; set; }

    /// <summary>
    /// Stays false before Init, and also after it if the root has no children.
    /// </summary>
    public bool IsInitialized => _buttons.Length > 0;

    /// <param name="root">The parent of the cameras.</param>
    public void Init(Transform root)
    {
        _buttons = new ViewPool<CameraNavigateButton>(_button, root.ChildCount).GetMany(root.ChildCount);
        for (var i = 0; i < _buttons.Length; i++)
        {
            // Declared inside the loop, so that each click handler captures its own button and
            // point. Child 0 gets the number 1.
            var (button, point) = (_buttons[i], root.GetChild(i));
            button.SetNumber(i + 1);
            button.Clicked = () =>
            {
                DeselectAll();
                CameraPointSelected?.Invoke(point);
                // Comes after the callback, so that the highlight remains even if the handler
                // calls DeselectAll.
                button.SetSelected(true);
            };
        }
        DeselectAll();
    }

    public void DeselectAll()
    {
        foreach (var button in _buttons)
            button.SetSelected(false);
    }

    public override void Hide()
    {
        base.Hide();
        DeselectAll();
    }
}

public sealed class CameraNavigateButton : View
{
    [Field]
    private Button _button = null!;

    [Field]
    private Graphic _image = null!;

    [Field]
    private Label _text = null!;

    [Field]
    private Color _defaultColor;

    [Field]
    private Color _selectColor;

    [Field]
    private Color _defaultTextColor;

    [Field]
    private Color _selectedTextColor;

    public Action? Clicked { get; set; }

    /// <summary>
    /// Reads Clicked at the time of the click, so Init can assign it later without subscribing
    /// again.
    /// </summary>
    protected override void OnCreated() => _button.Clicked += () => Clicked?.Invoke();

    public void SetSelected(bool isSelected) =>
        (_image.Color, _text.Color) = isSelected ? (_selectColor, _selectedTextColor) : (_defaultColor, _defaultTextColor);

    public void SetNumber(int number) => _text.Text = number.ToString(CultureInfo.InvariantCulture);
}
