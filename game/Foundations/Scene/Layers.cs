/*
 * Offers the SceneLayer values as compile-time numbers, one-bit masks and names. The bullet and
 * dynamic occlusion layers also have properties that check a switch on each read and fall back to
 * the default layer when it is off. Set the switches for a level before reading those properties,
 * because a value kept from an earlier read does not follow a later change.
 */
namespace Korvanth.Vashmere.Core;

/// <summary>
/// The physics and rendering layers by number, mask and name. Levels without separate colliders for bullets or without occluders use the
/// default layer.
/// </summary>
public static class Layers
{
    /// <summary>
    /// The numbers are cast from SceneLayer, so change them there. Being const, they are copied
    /// into the code that uses them, so assemblies that refer to them must be rebuilt after a
    /// change.
    /// </summary>
    public const int Default = (int)SceneLayer.Default;
    public const int IgnoreRaycast = (int)SceneLayer.IgnoreRaycast;
    public const int Fps = (int)SceneLayer.Fps;
    public const int CharacterControllerTrigger = (int)SceneLayer.CharacterControllerTrigger;
    public const int Weapon = (int)SceneLayer.Weapon;
    public const int Character = (int)SceneLayer.Character;
    public const int Player = (int)SceneLayer.Player;
    public const int BulletLayer = (int)SceneLayer.BulletLayer;
    public const int DynamicOcclusion = (int)SceneLayer.DynamicOcclusion;
    public const int CustomGameComponent = (int)SceneLayer.CustomGameComponent;
    public const int InventoryInspect = (int)SceneLayer.InventoryInspect;
    public const int BulletTraceCameraTrigger = (int)SceneLayer.BulletTraceCameraTrigger;
    public const int AmbientSoundZoneLayer = (int)SceneLayer.AmbientSoundZoneLayer;
    public const int AmbientSoundTriggerLayer = (int)SceneLayer.AmbientSoundTriggerLayer;
    public const int Grenade = (int)SceneLayer.Grenade;
    public const int DecalsLayer = (int)SceneLayer.DecalsLayer;
    public const int VisibilityObstrucor = (int)SceneLayer.VisibilityObstructor;
    public const int GrenadeDynamicCollision = (int)SceneLayer.GrenadeDynamicCollision;
    public const int MainCameraPostProcessLayer = (int)SceneLayer.MainCameraPostProcessLayer;
    public const int FPSCameraPostProcessLayer = (int)SceneLayer.FPSCameraPostProcessLayer;
    public const int ReverberationZone = (int)SceneLayer.ReverberationZone;
    public const int CharmSimulation = (int)SceneLayer.CharmSimulation;

    /// <summary>
    /// A mask has only its layer's bit set: a layer numbered 3 would give 1 &lt;&lt; 3 = 8. Layer
    /// numbers must lie from 0 to 31, since an int shift uses only the low five bits of its count
    /// and 32 would give 1 again.
    /// </summary>
    public const int DefaultLayerMask = 1 << Default;
    public const int FpsLayerMask = 1 << Fps;
    public const int bulletLayerMask = 1 << BulletLayer;
    public const int dynamicOcclusionMask = 1 << DynamicOcclusion;
    public const int CustomGameComponentMask = 1 << CustomGameComponent;
    public const int BulletTraceCameraTriggerMask = 1 << BulletTraceCameraTrigger;
    public const int DecalsLayerMask = 1 << DecalsLayer;
    public const int ReverberationZoneMask = 1 << ReverberationZone;

    /// <summary>
    /// The text is the enum member's own name, so renaming the member changes it too.
    /// </summary>
    public const string DefaultLayerName = nameof(SceneLayer.Default);
    public const string PlayerHitboxName = nameof(SceneLayer.PlayerHitbox);
    public const string PlayerHitTriggerName = nameof(SceneLayer.PlayerHitTrigger);
    public const string bulletLayerName = nameof(SceneLayer.BulletLayer);
    public const string dynamicOcclusionLayerName = nameof(SceneLayer.DynamicOcclusion);
    public const string VisibilityObstructorLayerName = nameof(SceneLayer.VisibilityObstructor);

    /// <summary>
    /// Both start as true, so the dedicated layers apply until a level turns them off.
    /// </summary>
    private static readonly PerApp<bool> _useBulletLayer = new(() => true);
    private static readonly PerApp<bool> _useDynamicOcclusionLayer = new(() => true);

    /// <summary>Whether the current level has separate colliders for bullets.</summary>
    public static bool UseBulletLayer
    {
        get => _useBulletLayer.Value;
        set => _useBulletLayer.Value = value;
    }

    /// <summary>Whether the current level has occluders.</summary>
    public static bool UseDynamicOcclusionLayer
    {
        get => _useDynamicOcclusionLayer.Value;
        set => _useDynamicOcclusionLayer.Value = value;
    }

    /// <summary>
    /// These differ from the constants only in the case of the first letter: bulletLayerMask
    /// ignores the switch, while BulletLayerMask obeys it. With both switches off, the two masks
    /// are equal.
    /// </summary>
    public static string BulletLayerName => UseBulletLayer ? bulletLayerName : DefaultLayerName;
    public static int BulletLayerMask => UseBulletLayer ? bulletLayerMask : DefaultLayerMask;
    public static string DynamicOcclusionLayerName => UseDynamicOcclusionLayer ? dynamicOcclusionLayerName : DefaultLayerName;
    public static int DynamicOcclusionMask => UseDynamicOcclusionLayer ? dynamicOcclusionMask : DefaultLayerMask;
}
