/*
 * Keeps layer numbers as constants and derives each mask from its number by a shift, so a mask
 * can't drift from its layer. Two switches, one for bullets and one for occlusion, decide at each
 * read whether the properties at the end return the dedicated layer or the default one. Code that
 * depends on the level should read those properties after the switches are set, because a stored
 * copy doesn't follow a later change.
 */
namespace Korvanth.Vashmere.Core;

/// <summary>
/// The physics and rendering layers by number, mask and name. Levels without separate colliders for bullets or without occluders use the
/// default layer.
/// </summary>
public static class Layers
{
    /// <summary>
    /// The numbers are bit positions for the masks below, so they must stay within 0 to 31.
    /// </summary>
    public const int Default = 0;
    public const int IgnoreRaycast = 2;
    public const int Fps = 8;
    public const int CharacterControllerTrigger = 9;
    public const int Weapon = 10;
    public const int Character = 11;
    public const int Player = 12;
    public const int BulletLayer = 14;
    public const int DynamicOcclusion = 15;
    public const int CustomGameComponent = 16;
    public const int InventoryInspect = 17;
    public const int BulletTraceCameraTrigger = 19;
    public const int AmbientSoundZoneLayer = 20;
    public const int AmbientSoundTriggerLayer = 21;
    public const int Grenade = 22;
    public const int DecalsLayer = 23;
    public const int VisibilityObstrucor = 24;
    public const int GrenadeDynamicCollision = 25;
    public const int MainCameraPostProcessLayer = 26;
    public const int FPSCameraPostProcessLayer = 27;
    public const int ReverberationZone = 28;
    public const int CharmSimulation = 31;

    /// <summary>
    /// 1 &lt;&lt; 0 is 1, the bit of layer 0. A mask of 0 would select no layer at all.
    /// </summary>
    public const int DefaultLayerMask = 1 << Default;
    public const int FpsLayerMask = 1 << Fps;
    /// <summary>
    /// 1 &lt;&lt; 14 is 16384. This constant ignores the switch; BulletLayerMask, which differs
    /// only in its first letter, respects it.
    /// </summary>
    public const int bulletLayerMask = 1 << BulletLayer;
    public const int dynamicOcclusionMask = 1 << DynamicOcclusion;
    public const int CustomGameComponentMask = 1 << CustomGameComponent;
    public const int BulletTraceCameraTriggerMask = 1 << BulletTraceCameraTrigger;
    public const int DecalsLayerMask = 1 << DecalsLayer;
    public const int ReverberationZoneMask = 1 << ReverberationZone;

    public const string DefaultLayerName = "Default";
    public const string PlayerHitboxName = "PlayerHitbox";
    public const string PlayerHitTriggerName = "PlayerHitTrigger";
    public const string bulletLayerName = "BulletLayer";
    public const string dynamicOcclusionLayerName = "DynamicOcclusion";
    public const string VisibilityObstructorLayerName = "VisibilityObstructor";

    /// <summary>
    /// Both switches start as true, so the dedicated layers apply until a level turns them off.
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
    /// Name and mask read the same switch and so always agree: "BulletLayer" with 16384 when it is
    /// on, "Default" with 1 when it is off.
    /// </summary>
    public static string BulletLayerName => UseBulletLayer ? bulletLayerName : DefaultLayerName;
    public static int BulletLayerMask => UseBulletLayer ? bulletLayerMask : DefaultLayerMask;
    public static string DynamicOcclusionLayerName => UseDynamicOcclusionLayer ? dynamicOcclusionLayerName : DefaultLayerName;
    public static int DynamicOcclusionMask => UseDynamicOcclusionLayer ? dynamicOcclusionMask : DefaultLayerMask;
}
