/*
 * Refresh shows one player in stages and stops early: a dead player gets only the dead marker, a
 * living enemy also the avatar, and a living teammate the health bar too. TeamPlayersView reuses
 * these views for different players.
 */
using Korvanth.Vashmere.Controls;
using Korvanth.Vashmere.Match;
using Korvanth.Vashmere.UI;

namespace Korvanth.Vashmere.Game.UI;

/// <summary>One player at the top of the screen: alive or dead, and the health of teammates.</summary>
public sealed class TeamPlayerView : View
{
    private const float FullHealth = 100;

    [Field]
    private SceneObject _alive = null!;

    [Field]
    private SceneObject _dead = null!;

    [Field]
    private Image _iconImage = null!;

    [Field]
    private SceneObject _localMarker = null!;

    [Field]
    private SceneObject _healthContainer = null!;

    [Field]
    private Image _healthImage = null!;

    [Field]
    private Color _criticalColor;

    private Color _healthColor;

    /// <summary>
    /// Kept because Refresh replaces it when health is critical.
    /// </summary>
    protected override void OnCreated() => _healthColor = _healthImage.Color;

    public void Refresh(PhotonPlayer player)
    {
        var isDead = player.IsDead();
        _alive.SetActive(!isDead);
        _dead.SetActive(isDead);
        // Compares with the local player's team, so the health of living enemies stays hidden.
        var isHealthKnown = !isDead && player.GetTeam() == PhotonNetwork.player.GetTeam();
        _healthContainer.SetActive(isHealthKnown);
        if (isDead)
            return;
        _iconImage.Sprite = AvatarManager.GetAvatar(player);
        _localMarker.SetActive(player.IsLocal);
        if (!isHealthKnown)
            return;
        // Fill is a fraction: a health of 45 gives 0.45.
        _healthImage.Fill = player.GetHealth() / FullHealth;
        _healthImage.Color = HpBar.IsCritical(player.GetHealth()) ? _criticalColor : _healthColor;
    }
}
