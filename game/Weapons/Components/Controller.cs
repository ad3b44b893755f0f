using Korvanth.Vashmere.Player;
using Korvanth.Vashmere.Weapons;

namespace Korvanth.Vashmere.Inventory;

/// <summary>
/// Base of all parts of a weapon, such as sounds, animations or the kill counter. A controller is a component next to its <see
/// cref="WeaponController"/>, which calls the methods below in the order of the object's components.
/// </summary>
public abstract class Controller : Component
{
    private ViewMode _viewMode;
    private BipedMap? _bipedMap;
    private WeaponMap? _weaponMap;
    private PlayerController? _player;

    public WeaponParameters Parameters { get; private set; } = null!;
    public WeaponId WeaponId => Parameters.Id;

    /// <summary>The number of the player whose weapon it was first. Another player may carry it now.</summary>
    public int OwnerActorId { get; private set; }
    public InventoryId SkinId { get; private set; }

    /// <summary>The number of the player who carries it, or -1.</summary>
    public int HolderActorId { get; private set; } = -1;
    public PlayerController Player => _player != null ? _player : throw new InvalidOperationException("Player is not set");
    public Transform PlayerTransform => Player.Transform;

    /// <summary>Whether a player carries it.</summary>
    public bool HasPlayer => _player != null;
    public WeaponMap WeaponMap => _weaponMap != null ? _weaponMap : throw new InvalidOperationException("WeaponMap is not set");
    public BipedMap BipedMap => _bipedMap != null ? _bipedMap : throw new InvalidOperationException("BipedMap is not set");
    public ViewMode ViewMode => _viewMode != ViewMode.None ? _viewMode : throw new InvalidOperationException("ViewMode is not set");
    public bool IsFps => ViewMode == ViewMode.FPS;

    /// <summary>Called once, when the weapon is created for the pool.</summary>
    public virtual void Initialize(WeaponSetup setup)
    {
        Parameters = setup.Parameters;
        _weaponMap = this.GetRequireComponent<WeaponMap>();
        Enabled = false;
    }

    /// <summary>Called each time the weapon is taken from the pool.</summary>
    public virtual void Setup(int ownerActorId, InventoryId skinId)
    {
        (OwnerActorId, SkinId) = (ownerActorId, skinId);
        Enabled = true;
    }

    /// <summary>Called when a player gets the weapon. Calls for the view mode and the biped map follow at once.</summary>
    public virtual void SetPlayer(PlayerController player)
    {
        _player = player;
        HolderActorId = player.OwnerActorId;
    }

    /// <summary>Called when the player gets another model.</summary>
    public virtual void SetBipedMap(BipedMap bipedMap) => _bipedMap = bipedMap;

    public virtual void SetViewMode(ViewMode viewMode)
    {
        if (viewMode == ViewMode.None)
            throw new ArgumentException("Invalid ViewMode.None", nameof(viewMode));
        _viewMode = viewMode;
    }

    /// <summary>Called when the player takes out the weapon.</summary>
    public virtual void Take() { }

    /// <summary>Called when the player puts the weapon away but keeps it.</summary>
    public virtual void Holster() { }

    /// <summary>Called when the weapon returns to the pool.</summary>
    public virtual void Deactivate()
    {
        _viewMode = ViewMode.None;
        SkinId = InventoryId.None;
        (_bipedMap, _player) = (null, null);
        HolderActorId = -1;
        Enabled = false;
    }
}
