/*
 * Runs one pooled weapon through repeated uses. Init builds the collider, body, occlusion and
 * sounds once. For each use, Activate sets the id and skin, the caller switches the object on, and
 * SetUp places and throws it; Deactivate ends the use. Extensions are told of each of these steps.
 * In between, contacts play impact sounds, and occlusion callbacks show or hide the model.
 */
using Korvanth.Vashmere.Occlusion.Dynamic;
using Korvanth.Vashmere.Player;

namespace Korvanth.Vashmere.Weapons;

/// <summary>A dropped weapon. It falls, keeps its owner's skin and can be picked up. The objects are reused.</summary>
public sealed class WeaponDropController : Component, IOcclusionHandler
{
    /// <summary>The speed of the loudest impact, in metres per second.</summary>
    private const float LoudestSpeed = 10;
    /// <summary>
    /// The ray starts half a normal's length off the surface. With a normal of length 1, it reaches
    /// 0.5 beyond the contact point.
    /// </summary>
    private const float SurfaceProbeLength = 1;
    private const float RecentSeconds = 0.3f;
    private const float TakeSoundDistance = 20;

    private static readonly Log _log = Log.GetLogger(nameof(WeaponDropController));

    private readonly List<IWeaponDropExtension> _extensions = [];
    private Body _body = null!;
    private WeaponOcclusionController _occlusion = null!;
    private DropSounds _sounds = null!;
    private float _dropTime;
    /// <summary>
    /// True from SetUp to Deactivate, so also while the weapon is still falling. It is still false
    /// between Activate and SetUp.
    /// </summary>
    private bool _lies;

    public WeaponParameters WeaponParameters { get; private set; } = null!;
    public WeaponId WeaponId => WeaponParameters.Id;

    /// <summary>The slot in which the next owner will carry it.</summary>
    public byte Slot { get; private set; }

    /// <summary>Identifies the dropped weapon on all clients.</summary>
    public int DropId { get; private set; }
    public InventoryId SkinId { get; private set; }
    public WeaponDropMessage DropMessage { get; private set; } = null!;
    public Transform CachedTransform { get; private set; } = null!;
    public WeaponLodGroup LodGroup { get; private set; } = null!;
    public WeaponMaterialController MaterialController { get; private set; } = null!;
    public Collider Collider { get; private set; } = null!;

    /// <summary>Whether it was only just dropped. Then players don't pick it up by walking over it.</summary>
    public bool IsRecentlyDropped => Time.Now - _dropTime < RecentSeconds;

    public void Init(WeaponParameters weapon, WeaponDropParameters dropParameters)
    {
        ArgumentNullException.ThrowIfNull(dropParameters);
        (WeaponParameters, Slot) = (weapon, weapon.Id.GetSlot());
        this.GetRequireComponent<WeaponMap>().Init();
        LodGroup = this.GetRequireComponent<WeaponLodGroup>();
        LodGroup.SetLayer(WeaponLodGroup.OthersLayer);
        LodGroup.UseCombinedMesh();
        SceneObject.Layer = Layers.Weapon;

        // Both helpers read the mesh that the object's own renderer holds at this moment, so the
        // mesh must be chosen before. Without a renderer or mesh, Init fails.
        Collider = weapon.DropBoxCollider ? AddBox() : AddShape();
        Collider.Surface = dropParameters.Material;
        _body = AddComponent<Body>();
        // Continuous collision detection keeps a fast throw from passing through thin walls
        // between two physics steps.
        _body.Continuous = true;
        CachedTransform = Transform;
        CachedTransform.LocalScale = new Vector3(weapon.FixScale);

        _occlusion = AddComponent<WeaponOcclusionController>();
        _occlusion.Init();
        OcclusionControl.Instance.RegisterOccludee(_occlusion);
        MaterialController = this.GetRequireComponent<WeaponMaterialController>();
        MaterialController.Setup(weapon.Id);
        _sounds = new DropSounds(dropParameters);
        // Finds the extensions that the clone inherited from its template. Nothing has been
        // dropped yet, so they are only registered.
        foreach (var extension in GetComponents<IWeaponDropExtension>())
            AddExtension(extension);
    }

    private BoxCollider AddBox()
    {
        var box = AddComponent<BoxCollider>();
        var mesh = GetComponent<MeshRenderer>()!.Mesh!.Bounds;
        (box.Center, box.Size) = (mesh.Center, mesh.Size);
        return box;
    }

    private MeshCollider AddShape()
    {
        // Convex means that the collider is the hull of the mesh, with its hollows filled.
        var shape = AddComponent<MeshCollider>();
        (shape.Convex, shape.Mesh) = (true, GetComponent<MeshRenderer>()!.Mesh);
        return shape;
    }

    /// <summary>Adds an extension. If the weapon is already on the ground, the extension is told at once.</summary>
    public void AddExtension(IWeaponDropExtension extension)
    {
        _extensions.Add(extension);
        extension.Register(WeaponParameters);
        // An extension added during a use has missed both calls, so they are repeated here in
        // their usual order, with the stored message.
        if (!_lies)
            return;
        extension.OnActivated();
        extension.OnDropped(DropMessage);
    }

    /// <summary>
    /// The skin must be set before UpdateMaterial, because a skin that finishes loading later is
    /// applied only if it matches SkinId.
    /// </summary>
    public void Activate(int dropId, InventoryId skinId)
    {
        (DropId, SkinId) = (dropId, skinId);
        _occlusion.EnableOcclusion(now: true);
        MaterialController.SkinId = skinId;
        MaterialController.UpdateMaterial();
        foreach (var extension in _extensions)
            extension.OnActivated();
    }

    /// <summary>
    /// Call it after Activate, because extensions expect OnActivated before OnDropped.
    /// </summary>
    public void SetUp(WeaponDropMessage drop)
    {
        DropMessage = drop;
        CachedTransform.LocalPosition = drop.Position;
        CachedTransform.EulerAngles = drop.EulerAngles;
        // Both speeds are written even if they are zero, since the reused body may still have
        // those of its last use.
        _body.Velocity = drop.Velocity;
        _body.AngularVelocity = drop.AngularVelocity;
        // Starts the short time in which the weapon counts as recently dropped: dropped at 10.0,
        // it does so until 10.3.
        _dropTime = Time.Now;
        _lies = true;
        foreach (var extension in _extensions)
            extension.OnDropped(drop);
    }

    public void Deactivate()
    {
        _occlusion.ResetOcclusion();
        // Stops waiting for a skin that is still loading, so that it isn't applied to a weapon
        // back in the pool.
        MaterialController.Release();
        _lies = false;
        foreach (var extension in _extensions)
            extension.OnDeactivated();
    }

    public void PlayTakeSound()
    {
        var position = CachedTransform.Position;
        // Measured from the main camera, and exactly 20 is still heard. Without a player camera
        // nothing is played.
        if (PlayerMainCamera.HasInstance && Vector3.Distance(MainCamera.Instance.CachedTransform.Position, position) <= TakeSoundDistance)
            _sounds.PlayTake(position);
    }

    protected override void OnContactBegin(Contact contact)
    {
        var position = CachedTransform.Position;
        // The cheap checks come before the ray cast, and the last one guarantees that there is a
        // first point to read.
        if (!PlayerMainCamera.HasInstance || !PlayerMainCamera.Instance.CanHear(position) || contact.Points.Length == 0)
            return;
        var (point, normal) = contact.Points[0];
        // The surface type is on the colliders for bullets. Feet and weapons touch simpler ones.
        if (!Physics.RayCast(point + normal / 2, -normal, out var hit, SurfaceProbeLength, Layers.BulletLayerMask))
        {
            _log.Warning("Can't play drop sound");
            return;
        }
        // Gives 0.5 at a speed of 5, and 1 at 10 or above, so the strength stays from 0 to 1.
        var strength = Math.Min(contact.RelativeVelocity.Length(), LoudestSpeed) / LoudestSpeed;
        _sounds.PlayCollision(position, SurfaceTypes.Parse(hit.Collider.SceneObject.Tag), strength);
    }

    /// <summary>
    /// Visibility goes through the LOD group and leaves the object active, so a hidden weapon can
    /// go on falling.
    /// </summary>
    void IOcclusionHandler.OnVisible() => LodGroup.SetVisible(true);

    void IOcclusionHandler.OnVisibleLate() { }

    void IOcclusionHandler.OnInvisible() => LodGroup.SetVisible(false);
}
