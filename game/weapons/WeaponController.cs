namespace Korvanth.Vashmere.Weapons;

/// <summary>A weapon that a player carries.</summary>
public abstract class WeaponController : Component
{
    public WeaponParameters Parameters { get; protected set; } = null!;
    public WeaponAnimationParameters AnimationParameters { get; protected set; } = null!;

    /// <summary>Number of the player for whom it was made; 0 for the plain knife and for kits.</summary>
    public int OwnerId { get; protected set; }
    public InventoryId SkinId { get; protected set; }

    public WeaponId WeaponId => Parameters.Id;
    public byte Slot => WeaponId.GetSlot();

    public abstract WeaponType GetWeaponType();

    public abstract WeaponSnapshot CreateSnapshot();

    public virtual void ApplySnapshot(WeaponSnapshot snapshot) { }
}
