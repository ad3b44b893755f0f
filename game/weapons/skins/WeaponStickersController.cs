/*
 * Publishes the local owner's sticker slots through the network player and draws the owner's
 * stickers on the weapon while it is in hand in first person. Take, Holster and SetViewMode end in
 * Update, which detaches what was applied and reads the list again, so later changes to the list
 * appear only at the next such call.
 */
using Korvanth.Vashmere.Items;
using Korvanth.Vashmere.Player;

namespace Korvanth.Vashmere.Weapons;

/// <summary>Shows the stickers of a skin's owner on the weapon that one looks along, and tells the room one's own.</summary>
public sealed class WeaponStickersController : Inventory.Controller
{
    private bool _isPrimary;
    /// <summary>
    /// True while this weapon's stickers are attached. DetachAll names no weapon, so RemoveStickers
    /// calls it only when this controller has applied some.
    /// </summary>
    private bool _areApplied;

    /// <summary>The owner tells the room what he has put on it.</summary>
    public override void SetPlayer(PlayerController player)
    {
        base.SetPlayer(player);
        if (OwnerActorId != HolderActorId || !player.IsMine)
            return;
        if (WeaponMaterialManager.Instance.EquippedSkins.GetSkin(WeaponManager.SideFor(Parameters, player.Team), WeaponId) is { } equipped)
            PhotonNetwork.player.SetStickers(SkinId, equipped.Properties.GetSlotValues());
    }

    public override void Take()
    {
        base.Take();
        _isPrimary = true;
        Update();
    }

    public override void Holster()
    {
        base.Holster();
        _isPrimary = false;
        Update();
    }

    public override void SetViewMode(ViewMode viewMode)
    {
        base.SetViewMode(viewMode);
        Update();
    }

    public override void Deactivate()
    {
        _isPrimary = false;
        RemoveStickers();
        base.Deactivate();
    }

    private void Update()
    {
        RemoveStickers();
        if (!_isPrimary || !IsFps || SkinId == InventoryId.None || !StickerManager.HasInstance)
            return;
        // An unknown owner, a missing list and an empty list all end here, with nothing applied
        // and the flag still false.
        if (PhotonPlayer.Find(OwnerActorId)?.GetStickers(SkinId) is not { Count: > 0 } stickers)
            return;
        _areApplied = true;
        StickerManager.Instance.ApplyStickers(WeaponId, WeaponMap, stickers);
    }

    private void RemoveStickers()
    {
        if (!_areApplied)
            return;
        _areApplied = false;
        if (StickerManager.HasInstance)
            StickerManager.Instance.DetachAll();
    }
}
