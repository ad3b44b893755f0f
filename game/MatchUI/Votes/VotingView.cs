/*
 * Lets the player start a vote, either to kick a chosen teammate or to give up. Init must run
 * before Show, because it creates the pool that Show fills with the player's current teammates. A
 * click on an item stores its user ID and enables the kick button. Both vote buttons end in Start,
 * which calls VotingManager and closes the screen.
 */
using Korvanth.Vashmere.Match;
using Korvanth.Vashmere.UI;

namespace Korvanth.Vashmere.Game.UI;

/// <summary>A screen of its own to choose whom the team shall vote out, or to propose to surrender.</summary>
public sealed class VotingView : View
{
    private const int MostTeammates = 5;

    [Field]
    private KickingPlayerItem _playerItem = null!;

    [Field]
    private Button _kickButton = null!;

    [Field]
    private Button _giveUpButton = null!;

    [Field]
    private Button _exitButton = null!;

    private ViewPool<KickingPlayerItem> _items = null!;
    private string _chosenId = "";

    public void Init()
    {
        _items = new ViewPool<KickingPlayerItem>(_playerItem, MostTeammates);
        _items.HideAll();
        // Reads _chosenId when clicked, not when Init runs.
        _kickButton.Clicked += () => Start(VoteType.KickPlayer, _chosenId);
        _giveUpButton.Clicked += () => Start(VoteType.GiveUp, "");
        _exitButton.Clicked += Hide;
    }

    public override void Show()
    {
        base.Show();
        // The pattern covers both teams, so this means in a room and in one of the two teams.
        // Otherwise the list stays empty and both vote buttons are disabled.
        var isPlaying = PhotonNetwork.inRoom && PhotonNetwork.player.GetTeam() is Team.Ct or Team.Tr;
        (_chosenId, _giveUpButton.Interactable, _kickButton.Interactable) = ("", isPlaying, false);
        _items.ResetCounter();
        if (isPlaying)
            foreach (
                var player in PhotonNetwork
                    .playerList.GetByTeamEnumerable(PhotonNetwork.player.GetTeam(), excludeLocal: true)
                    .Take(_items.Size)
            )
                _items.Get().Show(player.NickName, player.UserId ?? "", OnItemClicked);
        // Hides items left from an earlier, longer list.
        _items.HideUnused();
    }

    private void OnItemClicked(KickingPlayerItem chosen)
    {
        _chosenId = chosen.UserId;
        // Goes through the shown items so that the one chosen before loses its mark.
        foreach (var item in _items.ShownViews)
            item.SetSelected(item == chosen);
        _kickButton.Interactable = true;
    }

    private void Start(VoteType type, string targetId)
    {
        VotingManager.Instance.StartVoting(type, targetId);
        Hide();
    }
}

/// <summary>A teammate who can be chosen.</summary>
public sealed class KickingPlayerItem : View
{
    [Field]
    private Label _name = null!;

    /// <summary>Stands beside the chosen one.</summary>
    [Field]
    private SceneObject _checkLabel = null!;

    private Action<KickingPlayerItem>? _clicked;

    public string UserId { get; private set; } = "";

    /// <summary>
    /// Subscribes once and looks up _clicked at the time of the click, so reusing the item replaces
    /// the handler instead of adding another.
    /// </summary>
    protected override void OnCreated() => this.GetRequireComponent<Button>().Clicked += () => _clicked?.Invoke(this);

    public void Show(string name, string userId, Action<KickingPlayerItem> clicked)
    {
        Show();
        (_name.Text, UserId, _clicked) = (name, userId, clicked);
        SetSelected(false);
    }

    public void SetSelected(bool isSelected) => _checkLabel.SetActive(isSelected);
}
