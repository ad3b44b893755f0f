/*
 * Lists teammates who can be voted out and offers a vote to surrender. Initialize connects the
 * buttons once, and Refresh then fills the pooled views from the current player list each time the
 * tab opens. While voting is not possible, Refresh disables the buttons and OnFrame keeps the
 * remaining time in the label up to date. A click on a KickPlayerView goes through its KickClicked
 * callback to PlayerActions.
 */
using Korvanth.Vashmere.Game.UI;
using Korvanth.Vashmere.Match;
using Korvanth.Vashmere.UI;
using Korvanth.Zenk.Actions;

namespace Korvanth.Vashmere.Game.Pause;

/// <summary>The tab in which players start a vote to kick a teammate or to surrender.</summary>
public sealed class VoteTabController : TabController<VoteTabController>
{
    [Field]
    private KickPlayerView _prefab = null!;

    /// <summary>The maximum number of teammates that are shown.</summary>
    [Field]
    private int _poolSize = 5;

    [Field]
    private Button _giveUpButton = null!;

    [Field]
    private Label _votingUnavailableLabel = null!;

    private ViewPool<KickPlayerView> _pool = null!;
    private bool _showCountdown;

    public override void Initialize()
    {
        base.Initialize();
        _pool = new ViewPool<KickPlayerView>(_prefab, _poolSize);
        // The views are reused for different players, so each gets its callback once here and
        // passes the player on at the click.
        foreach (var view in _pool.Views)
            view.KickClicked = player => PlayerActions.Run(PlayerActionId.KickPlayer, player);
        _giveUpButton.Clicked += ConfirmGiveUp;
    }

    protected override void OnOpen() => Refresh();

    protected override void OnClose() => _pool.HideAll();

    public void Refresh()
    {
        var canVote = VotingManager.Instance.CanStartVoting;
        _pool.ResetCounter();
        var teammates = PhotonNetwork.playerList.GetByTeamEnumerable(PhotonNetwork.player.GetTeam(), excludeLocal: true);
        // Teammates beyond the pool size get no view: with a size of 5 and 6 teammates, the last
        // one is left out.
        foreach (var player in teammates.Take(_pool.Size))
            _pool.Get().Show(player, canVote);
        _pool.HideUnused();
        _giveUpButton.Interactable = canVote;
        _showCountdown = !canVote;
        _votingUnavailableLabel.Enabled = !canVote;
    }

    protected override void OnFrame()
    {
        if (!_showCountdown)
            return;
        var title = Texts.Get("VoteMenu/NotAvailableTitle");
        var seconds = VotingManager.Instance.GetCooldownLeft();
        // At zero the countdown ends and the label keeps the bare title. The buttons and the
        // label's visibility change only in Refresh.
        _showCountdown = seconds > 0;
        _votingUnavailableLabel.Text = _showCountdown ? $"{title}: {TimeUtils.FormatMinutesSeconds(seconds)}" : title;
    }

    private static void ConfirmGiveUp() =>
        Dialogs.Confirm(
            Texts.Get("Common/Confirmation"),
            Texts.Get("VoteMenu/GiveUpConfirmation"),
            () =>
            {
                VotingManager.Instance.StartVoting(VoteType.GiveUp, "");
                PauseHud.Instance!.Close();
            }
        );
}

/// <summary>A teammate for a vote to kick.</summary>
public sealed class KickPlayerView : PlayerView
{
    [Field]
    private Button _kickButton = null!;

    private PhotonPlayer? _player;

    public Action<PhotonPlayer>? KickClicked { get; set; }

    /// <summary>
    /// The field is read at the click and not now, so this one subscription serves every player
    /// shown later.
    /// </summary>
    protected override void OnCreated() => _kickButton.Clicked += () => KickClicked?.Invoke(_player!);

    public void Show(PhotonPlayer player, bool canKick)
    {
        Show(player);
        _player = player;
        _kickButton.Interactable = canKick;
    }

    public override void Hide()
    {
        base.Hide();
        _player = null;
    }
}
