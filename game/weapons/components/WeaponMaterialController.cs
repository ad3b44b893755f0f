namespace Korvanth.Vashmere.Weapons;

/// <summary>Knows which skin a weapon's model wears, and asks for its material whenever the model or its view changes.</summary>
public sealed class WeaponMaterialController : Component
{
    public WeaponId WeaponId { get; private set; }

    /// <summary>None: the bare weapon.</summary>
    public InventoryId SkinId { get; set; }
    public WeaponLodGroup LodGroup { get; private set; } = null!;

    public void Setup(WeaponId weaponId)
    {
        WeaponId = weaponId;
        LodGroup = this.GetRequireComponent<WeaponLodGroup>();
    }

    /// <summary>At once, or as soon as the skin has come; until then it is bare.</summary>
    public void UpdateMaterial() => WeaponMaterialManager.Instance.UpdateMaterial(this);

    /// <summary>A skin has come. Puts it on if it is the one that the model waits for.</summary>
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
