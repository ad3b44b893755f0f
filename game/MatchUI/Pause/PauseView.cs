/*
 * Offers a pause menu whose entries are supplied by other code. PauseView clones a menu from a
 * hidden template when it is created, and PauseMenuView clones one button for each AddItem call.
 * Both templates stay in the scene as inactive objects, and their clones are placed under the same
 * parent.
 */
using Korvanth.Vashmere.UI;

namespace Korvanth.Vashmere.Game.UI.Pause;

/// <summary>A plain menu for scenes without a match.</summary>
public sealed class PauseView : View
{
    [Field]
    private PauseMenuView _pauseMenuPrefab = null!;

    public PauseMenuView CurrentMenu { get; private set; } = null!;

    protected override void OnCreated()
    {
        _pauseMenuPrefab.SceneObject.SetActive(false);
        CurrentMenu = CreateMenu(Texts.Get("PauseMenu/Title"));
        CurrentMenu.SceneObject.SetActive(true);
    }

    public PauseMenuView CreateMenu(string title)
    {
        // The template was deactivated in OnCreated, so the caller activates the menu when it
        // should appear, as is done for CurrentMenu.
        var menu = Clone(_pauseMenuPrefab, _pauseMenuPrefab.Transform.Parent);
        menu.SetTitle(title);
        return menu;
    }
}

public sealed class PauseMenuView : View
{
    private static readonly Log _log = Log.GetLogger(nameof(PauseMenuView));

    [Field]
    private Label _titleText = null!;

    /// <summary>A button with a text.</summary>
    [Field]
    private Button _itemPrefab = null!;

    protected override void OnCreated()
    {
        if (_itemPrefab.GetComponentInChildren<Label>(inactive: true) == null)
            _log.Warning($"{_itemPrefab} invalid, text component not found");
        _itemPrefab.SceneObject.SetActive(false);
    }

    public void SetTitle(string title) => _titleText.Text = title;

    public void AddItem(string text, Action onClick)
    {
        ArgumentNullException.ThrowIfNull(text);
        ArgumentNullException.ThrowIfNull(onClick);
        var item = Clone(_itemPrefab, _itemPrefab.Transform.Parent);
        // Activation comes before the label lookup, which does not ask for inactive components.
        item.SceneObject.SetActive(true);
        item.GetComponentInChildren<Label>()!.Text = text;
        item.Clicked += onClick;
    }
}
