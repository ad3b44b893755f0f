/*
 * Shows one selectable map: Bind fills the item, and a click on its Button runs Toggle, which
 * flips the checkmark and reports the new state through SelectionChanged. The active flag of the
 * checkmark is the only record of the selection.
 */
using Korvanth.Vashmere.Level;
using Korvanth.Vashmere.UI;

namespace Korvanth.Vashmere.Main.Play;

/// <summary>A map that the player can select. Several maps can be selected at once.</summary>
public sealed class LevelSelectItemView : View
{
    [Field]
    private Label _levelNameText = null!;

    [Field]
    private RawImage _levelPreviewImage = null!;

    [Field]
    private Panel _detailsImage = null!;

    [Field]
    private Color _selectedColor;

    [Field]
    private Color _unselectedColor;

    [Field]
    private Graphic _checkmarkImage = null!;

    public Action<bool>? SelectionChanged { get; set; }

    private bool IsSelected => _checkmarkImage.SceneObject.ActiveSelf;

    protected override void OnCreated() => this.GetRequireComponent<Button>().Clicked += Toggle;

    public void Bind(LevelDefinition levelDefinition, bool selected, Action<bool> callback)
    {
        ArgumentNullException.ThrowIfNull(levelDefinition);
        ArgumentNullException.ThrowIfNull(callback);
        _levelNameText.Text = levelDefinition.DisplayName;
        _levelPreviewImage.Texture = levelDefinition.FullScreenImage;
        Select(selected);
        // Replaces an earlier callback, so an item that is bound again reports to its latest
        // owner. The initial state isn't reported.
        SelectionChanged = callback;
    }

    public void Toggle()
    {
        Select(!IsSelected);
        // IsSelected is read again after the flip, so a click on a selected map reports false.
        SelectionChanged?.Invoke(IsSelected);
    }

    private void Select(bool selected)
    {
        _checkmarkImage.SceneObject.SetActive(selected);
        _detailsImage.Rim = selected ? _selectedColor : _unselectedColor;
    }
}
