/*
 * Connects the side bar of the pause screen with its pages and passes its requests on to the match
 * through callbacks. Initialize adds the pages for players and votes and hides the buttons of
 * optional pages, which other code adds later through the Add methods or ReplaceMatchPages.
 * Opening selects the first page and starts the pause music; closing undoes both. Leaving through
 * the back button or Escape first asks the open tab whether it can close.
 */
using Korvanth.Vashmere.Game.UI;
using Korvanth.Vashmere.UI;

namespace Korvanth.Vashmere.Game.Pause;

/// <summary>The menu during a match. The match continues behind it.</summary>
public sealed class PauseHud : Hud<PauseHud>
{
    [Field]
    private PauseSideBar _pauseSideBar = null!;

    [Field]
    private PauseTabController _pauseTabController = null!;

    [Field]
    private VoteTabController _voteTabController = null!;

    /// <summary>
    /// The page that OnOpen selects: the players' tab, unless ReplaceMatchPages sets another.
    /// </summary>
    private ITabController _firstPage = null!;
    private ITabController? _messages;

    /// <summary>The parent for pages that the menu adds.</summary>
    public Transform Content => _pauseTabController.Transform.Parent!;

    /// <summary>Unread private messages. 0 without an account.</summary>
    public int UnreadMessagesCount => _messages?.NotificationCount ?? 0;

    /// <summary>
    /// Carries no number, so a listener reads UnreadMessagesCount for the new value.
    /// </summary>
    public Action? MessagesChanged { get; set; }
    public Action? ChangeTeamRequested { get; set; }
    public Action? ExitRequested { get; set; }

    public override void Initialize()
    {
        base.Initialize();
        _firstPage = _pauseTabController;
        // These pages are optional, so their buttons stay hidden until the matching page is added
        // or the button is shown explicitly.
        _pauseSideBar.LevelTabButton.Hide();
        _pauseSideBar.ChatTabButton.Hide();
        _pauseSideBar.BattlePassButton.Hide();
        _pauseSideBar.SettingsTabButton.Hide();
        _pauseSideBar.Add(_pauseSideBar.PauseTabButton, _pauseTabController);
        _pauseSideBar.Add(_pauseSideBar.VoteButton, _voteTabController);
        // It has no page, so nothing else gives it the colours of its neighbours.
        _pauseSideBar.ChangeTeamButton.SetSelected(false);
        // The callback is looked up at the time of the click, so it can be assigned after
        // Initialize, and a click without one does nothing.
        _pauseSideBar.ChangeTeamButton.ButtonControl.Clicked += () => ChangeTeamRequested?.Invoke();
        _pauseSideBar.BackToGameButton.Clicked = BackToGame;
        // Lets an overlay of the side bar handle Escape first, so that one key press does not also
        // leave the menu.
        _pauseSideBar.BackToGameButton.IsCovered = () => _pauseSideBar.TopOverlay != null;
        _pauseTabController.ExitRequested = () => ExitRequested?.Invoke();
    }

    public void AddSettings(ITabController settings)
    {
        _pauseSideBar.Add(_pauseSideBar.SettingsTabButton, settings);
        _pauseSideBar.SettingsTabButton.Show();
    }

    /// <summary>Shows this page instead of those that need a match. Levels that are tried alone use it.</summary>
    public void ReplaceMatchPages(ITabController level)
    {
        // Takes effect the next time the screen opens, since only OnOpen reads it.
        _firstPage = level;
        _pauseSideBar.Add(_pauseSideBar.LevelTabButton, level);
        _pauseSideBar.LevelTabButton.Show();
        // Hides only the buttons. Both match pages remain added to the side bar. The cast gives
        // the array a common type for its elements.
        foreach (var button in (View[])[_pauseSideBar.PauseTabButton, _pauseSideBar.VoteButton, _pauseSideBar.ChangeTeamButton])
            button.Hide();
    }

    public void AddMessages(ITabController messages)
    {
        // Kept only for UnreadMessagesCount, which returns 0 until this has run.
        _messages = messages;
        _pauseSideBar.Add(_pauseSideBar.ChatTabButton, messages);
        _pauseSideBar.ChatTabButton.Show();
        messages.NotificationCountChanged += () => MessagesChanged?.Invoke();
    }

    /// <summary>
    /// Does not show the button, unlike the other Add methods. SetBattlePassVisible decides that
    /// separately.
    /// </summary>
    public void AddMissions(ITabController missions) => _pauseSideBar.Add(_pauseSideBar.BattlePassButton, missions);

    public void SetBattlePassVisible(bool visible) => _pauseSideBar.BattlePassButton.SetVisible(visible);

    public void SetChangeTeamVisible(bool visible) => _pauseSideBar.ChangeTeamButton.SetVisible(visible);

    public void SetVoteVisible(bool visible) => _pauseSideBar.VoteButton.SetVisible(visible);

    /// <summary>Players have joined, left or changed.</summary>
    public void Refresh()
    {
        // Only the open tab is brought up to date. The players' tab also refreshes itself when it
        // opens, so it misses nothing while another tab is selected.
        if (_pauseSideBar.CurrentTab is PauseTabController)
            _pauseTabController.Refresh();
        else if (_pauseSideBar.CurrentTab is VoteTabController)
            _voteTabController.Refresh();
    }

    protected override void OnOpen()
    {
        // Selected on each opening, so the menu does not return to the tab that was open last.
        _pauseSideBar.Select(_firstPage);
        SoundManager.Instance.StartPauseMusic();
    }

    protected override void OnClose()
    {
        _pauseSideBar.Deselect();
        SoundManager.Instance.StopPauseMusic();
    }

    /// <summary>The open tab may need a confirmation first.</summary>
    private void BackToGame() =>
        _pauseSideBar.CurrentTab?.CanClose(canClose =>
        {
            // The tab answers through a callback, so the menu can close later, after a
            // confirmation, or stay open if the answer is no.
            if (canClose)
                Close();
        });
}

/// <summary>
/// Gives PauseHud read access to the buttons that are assigned in the scene. It holds no logic of
/// its own: PauseHud decides which button belongs to which page and which ones are visible.
/// </summary>
public sealed class PauseSideBar : TabBar
{
    [Field]
    private BackToGameButton _backToGameButton = null!;

    [Field]
    private TabButton _levelTabButton = null!;

    [Field]
    private TabButton _pauseTabButton = null!;

    [Field]
    private TabButton _voteButton = null!;

    [Field]
    private TabButton _changeTeamButton = null!;

    [Field]
    private TabButton _settingsTabButton = null!;

    [Field]
    private TabButton _chatTabButton = null!;

    [Field]
    private TabButton _battlePassButton = null!;

    public BackToGameButton BackToGameButton => _backToGameButton;
    public TabButton LevelTabButton => _levelTabButton;
    public TabButton PauseTabButton => _pauseTabButton;
    public TabButton VoteButton => _voteButton;
    public TabButton SettingsTabButton => _settingsTabButton;
    public TabButton ChatTabButton => _chatTabButton;
    public TabButton BattlePassButton => _battlePassButton;
    public TabButton ChangeTeamButton => _changeTeamButton;
}

/// <summary>
/// Leaves the menu on a click or on Escape. Both run the same callback, so a tab that needs a
/// confirmation gets to ask for it either way.
/// </summary>
public sealed class BackToGameButton : View, IPointerClick
{
    public Action? Clicked { get; set; }

    /// <summary>If a page is open above the menu, Escape closes the page first.</summary>
    public Func<bool>? IsCovered { get; set; }

    public void OnPointerClick(PointerEvent e) => Clicked?.Invoke();

    protected override void OnFrame()
    {
        // Dialogs, popup menus and covering pages take precedence. The key is not used up in these
        // cases, so they can still react to it. Without an IsCovered callback the button counts as
        // uncovered, because null is not equal to true.
        if (Dialogs.AreOpen || PopupMenu.IsAnyOpen || !Input.KeyUp(Key.Escape) || IsCovered?.Invoke() == true)
            return;
        // Other screens must not react to the same key.
        Input.Use(Key.Escape);
        Clicked?.Invoke();
    }
}
