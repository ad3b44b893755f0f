/*
 * Answers the radar's questions about the bomb in two roles, both with the same sprite. For the
 * bomb as a weapon, the team that RadarObserver gives for the player decides whether it shows and
 * in which colour. For a player, the sprite marks the one whose owner is the bomber according to
 * BombManager.
 */
using Korvanth.Vashmere.Game.Radar;
using Korvanth.Vashmere.Player;
using Korvanth.Vashmere.Weapons;

namespace Korvanth.Vashmere.Match.Defuse;

/// <summary>Shows the bomb or its carrier on the radar. The raiders always see it, their enemies only while one of them does.</summary>
public sealed class DefuseBombDrawer : IRadarWeaponDrawer, IRadarPlayerDrawer
{
    [Field]
    private Sprite _bombSprite = null!;

    [Field]
    private Color _trColor = Color.White;

    [Field]
    private Color _ctColor = Color.White;

    public Sprite BombSprite => _bombSprite;
    public WeaponId WeaponId => WeaponId.Bomb;

    /// <summary>
    /// Being spotted matters only to Ct. With neither team, nothing is shown.
    /// </summary>
    public bool ShouldShow(PlayerController player, bool spotted) =>
        RadarObserver.GetTeam(player) switch
        {
            Team.Tr => true,
            Team.Ct => spotted,
            _ => false,
        };

    public Sprite GetSprite(PlayerController player, bool spotted) => _bombSprite;

    public Color GetColor(PlayerController player, bool spotted) => RadarObserver.GetTeam(player) == Team.Ct ? _ctColor : _trColor;

    public float GetAlpha(PlayerController player, bool spotted) => 1;

    /// <summary>
    /// A player without an owner never counts as the bomber.
    /// </summary>
    public bool HasSprite(PlayerController player) => player.Owner is { } owner && BombManager.Instance.Carrier.IsBomber(owner);

    public Sprite GetSprite(PlayerController player) => _bombSprite;

    /// <summary>
    /// Always false, so the default colour below carries no meaning.
    /// </summary>
    public bool HasColor(PlayerController player) => false;

    public Color GetColor(PlayerController player) => default;
}
