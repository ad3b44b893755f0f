using Korvanth.Vashmere.Items;
using Korvanth.Vashmere.Player;

namespace Korvanth.Vashmere.Weapons;

/// <summary>Shows the owner's stickers on the first-person weapon, and tells the room about the local player's stickers.</summary>
public sealed class WeaponStickersController : SkinDecoration
{
    private bool _areApplied;

    /// <summary>Also sends the owner's stickers to the room.</summary>
    public override void SetPlayer(PlayerController player)
    {
        base.SetPlayer(player);
        if (IsOwners(player) && FindEquipped(player) is { } equipped)
            PhotonNetwork.player.SetStickers(SkinId, equipped.Properties.GetSlotValues());
    }

    protected override void Show()
    {
        if (SkinId == InventoryId.None || !StickerManager.HasInstance)
            return;
        if (PhotonPlayer.Find(OwnerActorId)?.GetStickers(SkinId) is not { Count: > 0 } stickers)
            return;
        _areApplied = true;
        StickerManager.Instance.ApplyStickers(WeaponId, WeaponMap, stickers);
    }

    protected override void Hide()
    {
        if (!_areApplied)
            return;
        _areApplied = false;
        if (StickerManager.HasInstance)
            StickerManager.Instance.DetachAll();
    }
}
