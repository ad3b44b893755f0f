/*
 * Runs the match's chat window: a message panel, two channel tabs and a list of the other players
 * in the chosen channel. A tab click stores the channel in the message panel, and Refresh then
 * redraws tabs, messages and rows from it. Opening subscribes to mute changes and closing
 * unsubscribes, while RefreshIfOpen lets other code report changes in the teams. A clicked row
 * hands its player to the popup menu.
 */
using Korvanth.Vashmere.Game.Pause;
using Korvanth.Vashmere.Match;
using Korvanth.Vashmere.Settings;
using Korvanth.Vashmere.UI;

namespace Korvanth.Vashmere.Game.UI.Chat;

/// <summary>The chat of a match, with channels for everybody and for the player's team. A click on a player opens their menu.</summary>
public sealed class GameChatHud : PopupHud<GameChatHud>
{
    /// <summary>
    /// Take in ShowPlayers stops at this number, so the list never asks the pool for more rows than
    /// it was built with.
    /// </summary>
    private const int Rows = 15;

    [Field]
    private SimpleTabButton _allButton = null!;

    [Field]
    private SimpleTabButton _teammatesButton = null!;

    [Field]
    private ChatPlayerView _playerView = null!;

    [Field]
    private ChatMessagesView _chatMessagesView = null!;

    [Field]
    private PlayerActionPopupMenu _popupMenu = null!;

    private ViewPool<ChatPlayerView> _pool = null!;

    public string Draft => _chatMessagesView.Draft;

    public override void Initialize()
    {
        base.Initialize();
        _allButton.ButtonControl.Clicked += () => SetTarget(all: true);
        _teammatesButton.ButtonControl.Clicked += () => SetTarget(all: false);
        _pool = new ViewPool<ChatPlayerView>(_playerView, Rows);
        // Set once for each row: a row passes the player it showed last, so reusing it for another
        // player needs no new handler.
        foreach (var row in _pool.Views)
            row.Clicked = (player, e) => _popupMenu.Show(player, e.Position.X, e.Position.Y, preferRight: false);
        _chatMessagesView.WritingLeft = Close;
        _chatMessagesView.Hide();
    }

    private void SetTarget(bool all)
    {
        _chatMessagesView.TargetAll = all;
        Refresh();
    }

    protected override void OnOpen()
    {
        _chatMessagesView.Show();
        // Without the network the window opens, but with no refresh, no mute subscription and no
        // writing.
        if (!ChatManager.IsNetworkReady)
            return;
        Refresh();
        ChatManager.Instance.MuteChanged += OnMuteChanged;
        _chatMessagesView.BeginWriting();
    }

    protected override void OnClose()
    {
        _popupMenu.Hide();
        _chatMessagesView.Hide();
        // This also holds after opening without the network, as removing a handler that was not
        // added does nothing.
        if (ChatManager.IsNetworkReady)
            ChatManager.Instance.MuteChanged -= OnMuteChanged;
        _pool.HideAll();
    }

    /// <summary>Updates the list of players after somebody has joined, left or changed the team.</summary>
    public void RefreshIfOpen()
    {
        if (IsOpened && ChatManager.IsNetworkReady)
            Refresh();
    }

    private void Refresh()
    {
        var toAll = _chatMessagesView.TargetAll;
        _allButton.SetSelected(toAll);
        _teammatesButton.SetSelected(!toAll);
        _chatMessagesView.Refresh();
        ShowPlayers(toAll);
    }

    private void ShowPlayers(bool all)
    {
        _pool.ResetCounter();
        // Ct comes first, so with 10 other players in Ct and 10 in Tr, the 15 rows show all of Ct
        // and 5 of Tr.
        Team[] teams = all ? [Team.Ct, Team.Tr] : [PhotonNetwork.player.GetTeam()];
        foreach (var player in teams.SelectMany(team => PhotonNetwork.playerList.GetByTeamEnumerable(team, excludeLocal: true)).Take(Rows))
            _pool.Get().Show(player);
        _pool.HideUnused();
    }

    private void OnMuteChanged(PhotonPlayer player, bool muted) => ShowPlayers(_chatMessagesView.TargetAll);
}

/// <summary>A player in the chat's list.</summary>
public sealed class ChatPlayerView : PlayerView, IPointerClick
{
    [Field]
    private SceneObject _mutedState = null!;

    private PhotonPlayer _player = null!;

    public Action<PhotonPlayer, PointerEvent>? Clicked { get; set; }

    public override void Show(PhotonPlayer player)
    {
        base.Show(player);
        _player = player;
        // Read only when the row is filled, so a later change appears through OnMuteChanged, which
        // fills the rows again.
        _mutedState.SetActive(ChatManager.Instance.IsMuted(player));
    }

    public void OnPointerClick(PointerEvent e) => Clicked?.Invoke(_player, e);
}

/// <summary>Opens the chat, like its key.</summary>
public sealed class ChatButton : GameButton
{
    protected override void OnFrame()
    {
        // React when the key is released. Otherwise its letter would be typed into the message.
        if (Keys.Up(GameKey.Chat) && !Dialogs.AreOpen)
            Down?.Invoke();
    }
}
