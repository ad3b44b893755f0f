using Korvanth.Vashmere.Player;

namespace Korvanth.Vashmere.Weapons;

/// <summary>
/// Something that a skin's owner has added to it. It is only shown on the first-person weapon, even if another player carries it.
/// </summary>
public abstract class SkinDecoration : Inventory.Controller
{
    private bool _isPrimary;

    /// <summary>Whether the local player carries their own weapon.</summary>
    protected bool IsOwners(PlayerController player) => OwnerActorId == HolderActorId && player.IsMine;

    protected EquippedSkin? FindEquipped(PlayerController player) =>
        WeaponMaterialManager.Instance.EquippedSkins.GetSkin(WeaponManager.SideFor(Parameters, player.Team), WeaponId);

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
        Hide();
        base.Deactivate();
    }

    private void Update()
    {
        Hide();
        if (_isPrimary && IsFps)
            Show();
    }

    protected abstract void Show();

    protected abstract void Hide();
}
