/*
 * Fills one row of a team's table from a player's stored match properties and reports clicks with
 * the player's id. Initialize has to come first: it creates the pool of stars and the coloured
 * marks that SetPlayer uses. SetPlayer can then be called again for another player, since it
 * overwrites the labels, the status and the stars. The colour of the party comes from
 * MatchStatisticsPlayersView, which compares the whole team.
 */
using Korvanth.Vashmere.Profile;
using Korvanth.Vashmere.UI;
using Korvanth.Zenk.Matches;

namespace Korvanth.Vashmere.Main.Matches;

/// <summary>A player's statistics in a finished match.</summary>
public sealed class MatchStatisticsPlayerView : View, IPointerClick
{
    private const int MostStars = 20;

    [Field]
    private AvatarImage _avatarImage = null!;

    [Field]
    private Label _pingText = null!;

    [Field]
    private Label _killsText = null!;

    [Field]
    private Label _assistsText = null!;

    [Field]
    private Label _deathText = null!;

    [Field]
    private Label _scoreText = null!;

    /// <summary>Shows a letter if the player was kicked or banned, and a dot in the colour of their party.</summary>
    [Field]
    private Label _statusText = null!;

    [Field]
    private Color _kickedColor;

    [Field]
    private Color _bannedColor;

    [Field]
    private Label _nameText = null!;

    [Field]
    private Image _rankImage = null!;

    /// <summary>How far the name moves up to make room for the stars.</summary>
    [Field]
    private float _mvpTopMargin;

    /// <summary>Template of the stars: one for each round in which the player was the MVP.</summary>
    [Field]
    private View _mvpIcon = null!;

    private string _playerId = "";
    private ViewPool<View> _mvpIcons = null!;
    private Transform _nameTransform = null!;
    private string _kickedMark = "";
    private string _bannedMark = "";

    public Action<string>? PlayerClicked { get; set; }

    public void Initialize()
    {
        _mvpIcons = new ViewPool<View>(_mvpIcon, MostStars);
        _nameTransform = _nameText.Transform;
        PlaceName(0);
        _kickedMark = TextUtils.WrapText("K", _kickedColor);
        // Banned has the value of LeavingStatus.Left, and its mark is an L.
        _bannedMark = TextUtils.WrapText("L", _bannedColor);
    }

    public void SetPlayer(ZenkMatchPlayer player, bool showRank, Color partyColor)
    {
        _playerId = player.PlayerId;
        _avatarImage.SetAvatar(player.Avatar);
        _nameText.Text = player.Name;
        SetStatus(player.GetStatus(), player.GetLobbyId() != "", partyColor);
        // Clan matches pass false, as they show a rank for the clan and not for its players.
        _rankImage.Enabled = showRank;
        if (showRank)
            _rankImage.Sprite = ProfileManager.Instance.GetRankIcon(player.GetRank());
        _pingText.Text = player.GetPing().ToString();
        _killsText.Text = player.GetKills().ToString();
        _assistsText.Text = player.GetAssists().ToString();
        _deathText.Text = player.GetDeath().ToString();
        _scoreText.Text = player.GetScore().ToString();
        _mvpIcons.GetMany(player.GetMvp());
        // Without stars the name goes back to height 0, because the row may have shown an MVP
        // before.
        PlaceName(player.GetMvp() != 0 ? _mvpTopMargin : 0);
    }

    /// <summary>
    /// A kicked party member gets K followed by the dot, and a player with status None and no party
    /// gets an empty text. If nobody else on the team shares the party, the colour passed in is
    /// Color.Clear, which is fully transparent.
    /// </summary>
    public void SetStatus(MatchPlayerStatus status, bool isInParty, Color partyColor) =>
        _statusText.Text =
            (
                status switch
                {
                    MatchPlayerStatus.Banned => _bannedMark,
                    MatchPlayerStatus.Kicked => _kickedMark,
                    _ => "",
                }
            ) + (isInParty ? TextUtils.WrapText("•", partyColor) : "");

    /// <summary>
    /// Sets the height outright and does not add to it, so repeated calls do not move the name
    /// further. X is kept.
    /// </summary>
    private void PlaceName(float height) => _nameTransform.LocalPosition = new(_nameTransform.LocalPosition.X, height, 0);

    public void OnPointerClick(PointerEvent e)
    {
        SoundManager.Instance.PlayClick();
        PlayerClicked?.Invoke(_playerId);
    }
}
