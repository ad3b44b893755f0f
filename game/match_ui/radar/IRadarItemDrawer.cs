using Korvanth.Vashmere.Player;
using Korvanth.Vashmere.Weapons;

namespace Korvanth.Vashmere.Game.Radar;

/// <summary>How a mode draws a thing on the radar.</summary>
public interface IRadarItemDrawer
{
    /// <param name="spotted">Somebody of the player's own team sees it now.</param>
    bool ShouldShow(PlayerController player, bool spotted);
    Sprite GetSprite(PlayerController player, bool spotted);
    Color GetColor(PlayerController player, bool spotted);

    /// <summary>From 0 to 1.</summary>
    float GetAlpha(PlayerController player, bool spotted);
}

/// <summary>For weapons that lie about.</summary>
public interface IRadarWeaponDrawer : IRadarItemDrawer
{
    WeaponId WeaponId { get; }
}

/// <summary>For things of the scene.</summary>
public interface IRadarObjectDrawer : IRadarItemDrawer
{
    string ObjectName { get; }
}
