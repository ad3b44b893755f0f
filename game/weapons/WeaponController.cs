using Korvanth.Vashmere.Player;

namespace Korvanth.Vashmere.Weapons;

public enum WeaponHoldState
{
    /// <summary>In the hand.</summary>
    Primary,

    /// <summary>Carried.</summary>
    Secondary,
    NotStated,
}

/// <summary>A weapon that a player carries. It hangs in his right hand, of whichever model is shown.</summary>
public abstract class WeaponController : Component
{
    private const float FirstStep = 0.00001f;
    private const float LongestStep = 0.5f;

    private Renderer[] _renderers = [];
    private ViewMode _viewMode;

    public WeaponParameters Parameters { get; private set; } = null!;
    public WeaponAnimationParameters AnimationParameters { get; private set; } = null!;
    public WeaponId WeaponId => Parameters.Id;
    public byte Slot => WeaponId.GetSlot();

    /// <summary>By this name the animator knows what hands do with it: "Idle_AKR".</summary>
    public string AnimationName => Parameters.Name;
    public byte AnimationWeaponId => (byte)WeaponId;

    /// <summary>Number of the player for whom it was made; 0 for the plain knife and for kits.</summary>
    public int OwnerId { get; private set; }
    public InventoryId SkinId { get; private set; }

    /// <summary>Who carries it.</summary>
    public PlayerController? Player { get; private set; }
    public WeaponHoldState HoldState { get; private set; } = WeaponHoldState.NotStated;

    /// <summary>On the carrier's own clock.</summary>
    public float LocalTime { get; private set; }
    public float DeltaTime { get; private set; }

    public abstract WeaponType GetWeaponType();

    public abstract WeaponSnapshot CreateSnapshot();

    /// <summary>Once, when it is built.</summary>
    public virtual void Setup(WeaponParameters parameters, WeaponAnimationParameters animationParameters)
    {
        (Parameters, AnimationParameters) = (parameters, animationParameters);
        _renderers = SceneObject.GetComponentsInChildren<Renderer>(inactive: true);
    }

    /// <summary>Each time it is given out.</summary>
    public virtual void Assign(int ownerId, InventoryId skinId)
    {
        (OwnerId, SkinId) = (ownerId, skinId);
        (LocalTime, DeltaTime) = (0, FirstStep);
    }

    public virtual void AttachToPlayer(PlayerController player)
    {
        HoldState = WeaponHoldState.NotStated;
        Player = player;
        LocalTime = player.LocalTime;
        SetViewMode(player.ViewMode);
        SetBiped(player.ActiveBiped!);
        Transform.LocalPosition = Vector3.Zero;
        Transform.LocalRotation = Quaternion.Identity;
    }

    /// <summary>The carrier is shown by another model.</summary>
    public void SetBiped(BipedMap bipedMap) => Transform.SetParent(bipedMap.RightHand, keepWorld: false);

    public virtual void SetViewMode(ViewMode viewMode)
    {
        if (viewMode == ViewMode.None)
            throw new ArgumentException("Invalid view mode", nameof(viewMode));
        _viewMode = viewMode;
        foreach (var renderer in _renderers)
            renderer.SceneObject.Layer = _viewMode == ViewMode.FPS ? Layers.Fps : Layers.Default;
    }

    public virtual void TakeOut(float time)
    {
        LocalTime = time;
        HoldState = WeaponHoldState.Primary;
        SetVisible(true);
    }

    public virtual void PutAway()
    {
        HoldState = WeaponHoldState.Secondary;
        SetVisible(false);
    }

    /// <summary>What is not in the hand is never seen.</summary>
    public void SetVisible(bool visible)
    {
        foreach (var renderer in _renderers)
            renderer.Enabled = visible && HoldState == WeaponHoldState.Primary;
    }

    public virtual void Tick(WeaponControllerCmd input, float deltaTime, float time) => (DeltaTime, LocalTime) = (deltaTime, time);

    public virtual void ApplySnapshot(WeaponSnapshot snapshot)
    {
        DeltaTime = LocalTime < FirstStep ? FirstStep : Math.Min(snapshot.time - LocalTime, LongestStep);
        LocalTime = snapshot.time;
    }

    public virtual void Release()
    {
        Player = null;
        HoldState = WeaponHoldState.NotStated;
    }
}
