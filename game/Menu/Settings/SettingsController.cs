/*
 * Hosts the four settings pages in one tab bar and forwards the shared apply and reset buttons to
 * the page that is selected. OnInitialize registers the pages and gives each of them
 * SetApplyInteractable as its listener, so that a page can report unapplied changes without
 * knowing this screen. Opening starts on the game page with the buttons in the unchanged state,
 * and closing deselects the page. Whether the screen may be left is decided by the selected page.
 */
using Korvanth.Vashmere.UI;

namespace Korvanth.Vashmere.Settings;

/// <summary>The settings screen of the menu and of matches. The buttons "apply" and "reset" belong to the open tab.</summary>
public sealed class SettingsController : TabController<SettingsController>, IReselectableTab
{
    [Field]
    private Button _resetButton = null!;

    [Field]
    private Button _applyButton = null!;

    /// <summary>Visible while there are unapplied changes.</summary>
    [Field]
    private SceneObject _changesSign = null!;

    [Field]
    private SettingsTabBar _settingsTab = null!;

    [Field]
    private GameSettingsController _gameSettingsController = null!;

    [Field]
    private VideoSettingsController _videoSettingsController = null!;

    [Field]
    private ControlsSettingsController _controlsSettingsController = null!;

    [Field]
    private AudioSettingsController _audioSettingsController = null!;

    /// <summary>
    /// Needs a selected tab that is an ISettingsTab. With no tab selected, the button handlers
    /// below would fail on null.
    /// </summary>
    private ISettingsTab Current => (ISettingsTab)_settingsTab.CurrentTab!;

    protected override void OnInitialize()
    {
        base.OnInitialize();
        _settingsTab.Add(_gameSettingsController, _videoSettingsController, _controlsSettingsController, _audioSettingsController);
        // Current is read at the moment of the click, so one handler serves whichever page is open
        // by then.
        _resetButton.Clicked += () => Current.Reset();
        _applyButton.Clicked += () => Current.Apply();
        foreach (
            var tab in (ISettingsTab[])
                [_gameSettingsController, _videoSettingsController, _controlsSettingsController, _audioSettingsController]
        )
            tab.ChangesStateChanged = SetApplyInteractable;
    }

    protected override void OnOpen()
    {
        SetApplyInteractable(false);
        ShowStartTab();
    }

    protected override void OnClose() => _settingsTab.Deselect();

    public override void CanClose(Action<bool> canClose)
    {
        // With no page selected there is nobody to ask and nothing unapplied, so closing is
        // allowed at once.
        if (_settingsTab.CurrentTab is { } tab)
            tab.CanClose(canClose);
        else
            canClose(true);
    }

    public void ShowStartTab() => _settingsTab.Select(_gameSettingsController);

    public void OnReselected() => ShowStartTab();

    private void SetApplyInteractable(bool hasChanges)
    {
        _applyButton.Interactable = hasChanges;
        _changesSign.SetActive(hasChanges);
    }
}
