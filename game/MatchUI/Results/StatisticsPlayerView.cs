/*
 * Fills one row of the scoreboard from the properties of a player. StatisticsPlayersView keeps the
 * rows in a pool and calls Refresh on them again and again, possibly with another player each
 * time, so Refresh has to set or hide whatever an earlier player left behind. The normal text
 * colours are remembered in OnCreated, because Refresh overwrites them for dead players and slow
 * connections.
 */
using System.Globalization;
using Korvanth.Vashmere.Match;
using Korvanth.Vashmere.Profile;
using Korvanth.Vashmere.UI;

namespace Korvanth.Vashmere.Game.UI.Statistics;

/// <summary>A player on the scoreboard.</summary>
public sealed class StatisticsPlayerView : View, IPointerClick
{
    private const int SlowPing = 100;

    [Field]
    private SceneObject _chosen = null!;

    [Field]
    private SceneObject _alive = null!;

    [Field]
    private SceneObject _dead = null!;

    [Field]
    private Image _avatarImage = null!;

    [Field]
    private Image _stateImage = null!;

    [Field]
    private Label _pingText = null!;

    [Field]
    private Label _nameText = null!;

    [Field]
    private Image _badgeImage = null!;

    /// <summary>The rank. Only visible in ranked matches.</summary>
    [Field]
    private Image _rank = null!;

    [Field]
    private SceneObject _muted = null!;

    [Field]
    private Label _moneyText = null!;

    [Field]
    private Label _killsText = null!;

    [Field]
    private Label _assistsText = null!;

    [Field]
    private Label _deathText = null!;

    [Field]
    private Label _mvpText = null!;

    [Field]
    private SceneObject _mvpIcon = null!;

    [Field]
    private Label _scoreText = null!;

    /// <summary>The colour of all texts of a dead player.</summary>
    [Field]
    private Color _deathTextColor;

    [Field]
    private Color _slowPingColor;

    /// <summary>
    /// Parallel to _normalColors: the same index means the same label in both.
    /// </summary>
    private Label[] _texts = [];
    private Color[] _normalColors = [];

    /// <summary>
    /// The player of the latest Refresh, null before the first one. Clicks report this player.
    /// </summary>
    public PhotonPlayer Player { get; private set; } = null!;

    public Action<PhotonPlayer, PointerEvent>? Clicked { get; set; }

    protected override void OnCreated()
    {
        _texts = [_pingText, _nameText, _moneyText, _killsText, _assistsText, _deathText, _mvpText, _scoreText];
        // Has to be read before the first Refresh, which may replace these colours.
        _normalColors = [.. _texts.Select(text => text.Color)];
    }

    /// <param name="stateIcon">What the player carries. Only teammates see it.</param>
    public void Refresh(PhotonPlayer player, bool showMoney, bool isRankMode, bool isDead, Sprite? stateIcon)
    {
        Player = player;
        // Resets every text on each call, so a row recovers when its player is alive again or the
        // ping drops.
        for (var i = 0; i < _texts.Length; i++)
            _texts[i].Color = isDead ? _deathTextColor : _normalColors[i];
        _chosen.SetActive(player.IsLocal);
        _alive.SetActive(!isDead);
        _dead.SetActive(isDead);
        _avatarImage.Sprite = AvatarManager.GetAvatar(player);
        _stateImage.SceneObject.SetActive(stateIcon != null);
        _stateImage.Sprite = stateIcon;
        _nameText.ShowName(player, isDead: isDead);
        PlayerBadgeImage.ShowBadge(_badgeImage, player);
        _rank.SceneObject.SetActive(isRankMode);
        // Without ranks the old icon stays in the image, but the image is hidden.
        if (isRankMode)
            ShowRank(player.GetRankOld());
        // The readiness check comes first, so the chat instance is not touched before the network
        // is ready.
        _muted.SetActive(ChatManager.IsNetworkReady && ChatManager.Instance.IsMuted(player));
        // Ranked matches leave this blank even if money is requested. 16000 becomes "$16,000",
        // whatever the language of the system.
        _moneyText.Text = showMoney && !isRankMode ? $"${Write(player.GetMoney(), "N0")}" : "";
        _killsText.Text = Write(player.GetKills());
        _assistsText.Text = Write(player.GetAssists());
        _deathText.Text = Write(player.GetDeaths());
        _scoreText.Text = Write(player.GetScore());
        _mvpText.Text = player.GetMvp() > 0 ? Write(player.GetMvp()) : "";
        _mvpIcon.SetActive(player.GetMvp() > 0);
        _pingText.Text = Write(player.GetPing());
        // Must follow the colour loop, which would undo it. A ping of 100 is already slow, 99 is
        // not, and the slow colour also wins over that of a dead player.
        if (player.GetPing() >= SlowPing)
            _pingText.Color = _slowPingColor;
    }

    private void ShowRank(int rank)
    {
        _rank.Sprite = ProfileManager.Instance.GetRankIcon(rank);
        // A negative rank gets white, and no definition is looked up for it.
        _rank.Color = rank < 0 ? Color.White : ProfileManager.Instance.GetRankDefinition(rank).Color;
    }

    public void OnPointerClick(PointerEvent e) => Clicked?.Invoke(Player, e);

    private static string Write(int number, string format = "D") => number.ToString(format, CultureInfo.InvariantCulture);
}
