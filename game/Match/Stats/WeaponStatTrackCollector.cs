/*
 * Listens for kills in public rooms, raises the kill counter of the matching inventory item and
 * writes the new value to the local player under the skin's id.
 */
using Korvanth.Vashmere.Items;
using Korvanth.Vashmere.Match;
using Korvanth.Vashmere.Player;

namespace Korvanth.Vashmere.Weapons;

/// <summary>Counts kills for the local player's skins with a kill counter, in public matches.</summary>
public sealed class WeaponStatTrackCollector : Component
{
    private static readonly Log _log = Log.GetLogger(nameof(WeaponStatTrackCollector));

    protected override void OnCreated()
    {
        if (PhotonNetwork.room!.GetGameType() == GameType.Public)
            GameController.Instance.PlayerKilledEvent.AddListener(OnPlayerKilled);
    }

    private void OnPlayerKilled(HitEvent hit)
    {
        var player = PhotonNetwork.player;
        // The weapon must belong to the local player, so a kill with somebody else's weapon does
        // not count.
        if (hit.Skin is not { } skin || hit.WeaponOwnerId != player.actorID || !InventoryManager.Instance.IsStatTrack((int)skin.Id))
            return;
        // The hit names only the skin, but the counter belongs to an inventory item, which is
        // found by side and weapon.
        var side = WeaponManager.SideFor(hit.Weapon, player.GetTeam());
        if (WeaponMaterialManager.Instance.EquippedSkins.GetSkin(side, hit.Weapon.Id) is { } equipped)
            player.SetStatTrackValue(skin.Id, InventoryManager.Instance.IncrementStatTrackValue(equipped.ItemId));
        else
            _log.Error($"Equipped skin for {hit.Weapon.Id} not found", this);
    }
}
