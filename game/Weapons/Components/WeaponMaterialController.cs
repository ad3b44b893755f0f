namespace Korvanth.Vashmere.Weapons;

/// <summary>Knows the skin of a weapon's model and updates its material whenever the model or the view mode changes.</summary>
public sealed class WeaponMaterialController : Component
{
    public WeaponId WeaponId { get; private set; }

    /// <summary>The skin. None means the default look.</summary>
    public InventoryId SkinId { get; set; }
    public WeaponLodGroup LodGroup { get; private set; } = null!;

    public void Setup(WeaponId weaponId)
    {
        WeaponId = weaponId;
        LodGroup = this.GetRequireComponent<WeaponLodGroup>();
    }

    /// <summary>Applies the skin's material. Until it is loaded, the weapon has its default look.</summary>
    public void UpdateMaterial() => WeaponMaterialManager.Instance.UpdateMaterial(this);

    /// <summary>Called when a skin has been loaded. Applies it if the model is waiting for it.</summary>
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
