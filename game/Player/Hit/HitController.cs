using Korvanth.Vashmere.Occlusion.Dynamic;

namespace Korvanth.Vashmere.Player;

/// <summary>The base class of everything that weapons can hit. It has the hitboxes on the bones and the capsule around them.</summary>
public abstract class HitController : Controller, IHitReceiver
{
    [Field]
    private PlayerHitboxConfig _config = null!;

    private readonly Dictionary<BipedBone, PlayerHitbox> _hitboxesByBone = [];
    private bool _isForcedVisible;

    public event Action<NetworkMessage>? HitReceived;
    public event Action? HitboxesEnabled;

    /// <summary>The capsule around the player. It is disabled while they are dead.</summary>
    public CapsuleCollider TriggerCollider { get; private set; } = null!;

    /// <summary>The power that a bullet loses in each part of the body, in addition to the normal loss.</summary>
    protected virtual float PenetrationCost => 0;

    /// <summary>The occlusion component, or null for targets that are never hidden.</summary>
    protected ObjectOccludee? Occlusion { get; set; }

    public override void OnCharacterBipedSet(BipedMap bipedMap) => CreateHitboxes(bipedMap);

    protected void CreateHitboxes(BipedMap bipedMap)
    {
        _hitboxesByBone.Clear();
        foreach (var entry in _config.hitboxes)
            _hitboxesByBone[entry.bone] = CreateHitbox(bipedMap.GetBone(entry.bone)!.SceneObject, entry);
    }

    private PlayerHitbox CreateHitbox(SceneObject bone, HitboxConfig entry)
    {
        var hitbox = bone.AddComponent<PlayerHitbox>();
        hitbox.Receiver = this;
        hitbox.Configure(entry, _config.layer, PenetrationCost);
        return hitbox;
    }

    public void CreateTrigger()
    {
        var around = new SceneObject(Tags.PlayerHitTrigger)
        {
            Layer = Physics.Layer(Layers.PlayerHitTriggerName),
            Tag = Tags.PlayerHitTrigger,
        };
        around.Transform.SetParent(CachedTransform, keepWorld: false);
        TriggerCollider = PlayerHitboxConfigurator.Shape(around.AddComponent<CapsuleCollider>(), _config.trigger);
        TriggerCollider.IsTrigger = true;
    }

    public void EnableHitboxes()
    {
        // Players behind a wall are hidden, but a bullet can go through the wall.
        _isForcedVisible = Occlusion is { IsVisible: false };
        if (_isForcedVisible)
            Occlusion!.SetVisible(true);
        SetHitboxesEnabled(true);
        HitboxesEnabled?.Invoke();
    }

    public void DisableHitboxes()
    {
        if (_isForcedVisible && Occlusion is { IsVisible: true })
        {
            Occlusion.SetVisible(false);
            _isForcedVisible = false;
        }
        SetHitboxesEnabled(false);
    }

    private void SetHitboxesEnabled(bool areEnabled)
    {
        TriggerCollider.Enabled = !areEnabled;
        foreach (var hitbox in _hitboxesByBone.Values)
            hitbox.SetColliderEnabled(areEnabled);
    }

    public abstract void ApplyDamage(NetworkMessage hitData, PlayerHitController? source);

    public abstract void ApplyShot(NetworkMessage hitData, PlayerHitController shooter);

    protected void RaiseHitReceived(NetworkMessage hitData) => HitReceived?.Invoke(hitData);
}
