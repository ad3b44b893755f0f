using Korvanth.Vashmere.Player;
using Korvanth.Vashmere.Weapons;

namespace Korvanth.Vashmere.Game.Radar;

/// <summary>Decides how an item appears on the radar.</summary>
public interface IRadarItemDrawer
{
    /// <param name="spotted">A teammate sees the item now.</param>
    bool ShouldShow(PlayerController player, bool spotted);
    Sprite GetSprite(PlayerController player, bool spotted);
    Color GetColor(PlayerController player, bool spotted);

    /// <summary>From 0 to 1.</summary>
    float GetAlpha(PlayerController player, bool spotted);
}

/// <summary>For dropped weapons.</summary>
public interface IRadarWeaponDrawer : IRadarItemDrawer
{
    WeaponId WeaponId { get; }
}

/// <summary>For objects of the level.</summary>
public interface IRadarObjectDrawer : IRadarItemDrawer
{
    string ObjectName { get; }
}
