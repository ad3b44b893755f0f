namespace Korvanth.Vashmere.Weapons;

/// <summary>Knows the skin of a weapon's model, and updates its material when the model or the view changes.</summary>
public sealed class WeaponMaterialController : Component
{
    public WeaponId WeaponId { get; private set; }

    /// <summary>None for the weapon without a skin.</summary>
    public InventoryId SkinId { get; set; }
    public WeaponLodGroup LodGroup { get; private set; } = null!;

    public void Setup(WeaponId weaponId)
    {
        WeaponId = weaponId;
        LodGroup = this.GetRequireComponent<WeaponLodGroup>();
    }

    /// <summary>Until the skin is loaded, the weapon has its default material.</summary>
    public void UpdateMaterial() => WeaponMaterialManager.Instance.UpdateMaterial(this);

    /// <summary>Called when a skin was loaded. Uses it if the model waits for it.</summary>
    public bool OnSkinLoaded(InventoryId skinId, int layer)
    {
        if (skinId != SkinId || layer != LodGroup.ActiveLayer)
            return false;
        WeaponMaterialManager.Instance.ApplyMaterial(this);
        return true;
    }

    public void Release()
    {
        if (WeaponMaterialManager.HasInstance)
            WeaponMaterialManager.Instance.RemoveWaiting(this);
    }
}
