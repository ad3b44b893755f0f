/*
 * Draws one list tile, which its owner takes from a pool and updates repeatedly through SetPlayer.
 * Work that depends on who the player is happens in Setup, only when the player changes; health,
 * death and weapons are renewed by Refresh on every call. Both rely on _isFull, which decides how
 * much the viewer may see. Hide forgets the player, so the next SetPlayer runs Setup again.
 */
using Korvanth.Vashmere.Controls;
using Korvanth.Vashmere.Match;
using Korvanth.Vashmere.Player;
using Korvanth.Vashmere.UI;

namespace Korvanth.Vashmere.Game.UI.Spectator;

/// <summary>A player in the spectator's list. For enemies it only shows whether they are alive.</summary>
public sealed class PlayerNavigateView : View
{
    [Field]
    private float _fullWidth;

    [Field]
    private float _shortWidth;

    /// <summary>Only shown for teammates.</summary>
    [Field]
    private SceneObject[] _details = [];

    [Field]
    private Label _nameText = null!;

    [Field]
    private Image _avatarImage = null!;

    [Field]
    private SceneObject _deadMarker = null!;

    [Field]
    private SceneObject _watchedMarker = null!;

    [Field]
    private HpBar _hpBar = null!;

    [Field]
    private WeaponImage _primaryWeapon = null!;

    /// <summary>The bomb or a defuse kit.</summary>
    [Field]
    private WeaponImage _additionalWeapon = null!;

    [Field]
    private Button _button = null!;

    private PhotonPlayer? _player;
    private Action<PhotonPlayer>? _clicked;
    private bool _isFull;

    protected override void OnCreated() => _button.Clicked += () => _clicked?.Invoke(_player!);

    public void SetPlayer(PhotonPlayer player, Action<PhotonPlayer> onClick)
    {
        // Must be compared before _player is overwritten, or Setup would never run.
        if (player != _player)
            Setup(player);
        (_player, _clicked) = (player, onClick);
        Refresh(player);
    }

    public void SetWatched(bool isWatched) => _watchedMarker.SetActive(isWatched);

    public override void Hide()
    {
        base.Hide();
        // Makes the tile evaluate the teams again when it is reused, even for the same player.
        _player = null;
    }

    private void Setup(PhotonPlayer player)
    {
        var localTeam = PhotonNetwork.player.GetTeam();
        // Spectators without a team get full tiles for both sides, players only for their own
        // team.
        _isFull = localTeam == Team.Spectator || localTeam == player.GetTeam();
        this.CanvasRect.SetWidth(_isFull ? _fullWidth : _shortWidth);
        foreach (var part in _details)
            part.SetActive(_isFull);
        _nameText.ShowName(player);
        _avatarImage.Sprite = AvatarManager.GetAvatar(player);
    }

    private void Refresh(PhotonPlayer player)
    {
        var isDead = player.IsDead();
        _deadMarker.SetActive(isDead);
        _hpBar.SceneObject.SetActive(!isDead);
        // Enemies get a full bar whatever their health, so it gives nothing away. For others,
        // health below 0 counts as 0.
        _hpBar.SetValue(_isFull ? Math.Max(0, player.GetHealth()) : PlayerController.MaxHealth, PlayerController.MaxHealth);
        // Stays null for enemies and the dead, which empties both weapon images below.
        var body = _isFull && !isDead ? PlayerManager.Instance.GetPlayerByActorId(player.actorID) : null;
        _primaryWeapon.SetWeapon(body != null ? body.Weaponry.GetBestWeapon() : null, isMine: false);
        if (body != null)
            _additionalWeapon.SetAdditionalWeapon(body);
        else
            _additionalWeapon.HideImage();
    }
}
