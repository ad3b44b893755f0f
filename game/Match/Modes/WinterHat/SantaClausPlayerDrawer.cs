/*
 * Gives the wearer of the hat a special radar sprite, asking SantaClauseManager at each query so
 * that no copy can go stale.
 */
using Korvanth.Vashmere.Game.Radar;
using Korvanth.Vashmere.Player;

namespace Korvanth.Vashmere.Match.WinterHat;

/// <summary>Shows on the radar who wears the hat.</summary>
public sealed class SantaClausPlayerDrawer : IRadarPlayerDrawer
{
    [Field]
    private Sprite _santaRadarBallon = null!;

    /// <summary>
    /// A player without an owner never counts as the wearer.
    /// </summary>
    public bool HasSprite(PlayerController player) => player.Owner is { } owner && SantaClauseManager.Instance.IsSanta(owner);

    public Sprite GetSprite(PlayerController player) => _santaRadarBallon;

    public bool HasColor(PlayerController player) => HasSprite(player);

    public Color GetColor(PlayerController player) => Color.White;
}
