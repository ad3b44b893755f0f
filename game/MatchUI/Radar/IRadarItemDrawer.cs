using Korvanth.Vashmere.Player;
using Korvanth.Vashmere.Weapons;

namespace Korvanth.Vashmere.Game.Radar;

/// <summary>Decides how a game mode shows an object on the radar.</summary>
public interface IRadarItemDrawer
{
    /// <param name="spotted">Whether a player of the same team sees it now.</param>
    bool ShouldShow(PlayerController player, bool spotted);
    Sprite GetSprite(PlayerController player, bool spotted);
    Color GetColor(PlayerController player, bool spotted);

    /// <summary>From 0 to 1.</summary>
    float GetAlpha(PlayerController player, bool spotted);
}

/// <summary>Decides how dropped weapons are shown.</summary>
public interface IRadarWeaponDrawer : IRadarItemDrawer
{
    WeaponId WeaponId { get; }
}

/// <summary>Decides how objects of the scene are shown.</summary>
public interface IRadarObjectDrawer : IRadarItemDrawer
{
    string ObjectName { get; }
}
