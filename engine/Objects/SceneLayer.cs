namespace Korvanth.Engine;

/// <summary>The layers of objects. Content refers to them by name.</summary>
public enum SceneLayer
{
    /// <summary>The floors, walls and things of levels.</summary>
    Default = 0,
    IgnoreRaycast = 2,

    /// <summary>First-person arms and weapon.</summary>
    Fps = 8,

    /// <summary>The head room of players.</summary>
    CharacterControllerTrigger = 9,

    /// <summary>Dropped weapons, and the planted bomb.</summary>
    Weapon = 10,

    /// <summary>Ragdolls.</summary>
    Character = 11,

    /// <summary>The capsules of players.</summary>
    Player = 12,

    /// <summary>Hit boxes on bones.</summary>
    PlayerHitbox = 13,

    /// <summary>The exact shapes of levels, for shots.</summary>
    BulletLayer = 14,

    /// <summary>Boxes that hide what is behind them.</summary>
    DynamicOcclusion = 15,

    /// <summary>Gates of game modes.</summary>
    CustomGameComponent = 16,

    /// <summary>Inspected items.</summary>
    InventoryInspect = 17,

    /// <summary>A coarse capsule around a player.</summary>
    PlayerHitTrigger = 18,

    /// <summary>The capsule on the camera that hears bullets fly by.</summary>
    BulletTraceCameraTrigger = 19,
    AmbientSoundZoneLayer = 20,

    /// <summary>The capsule of the listener.</summary>
    AmbientSoundTriggerLayer = 21,
    Grenade = 22,

    /// <summary>Surfaces that take scorch marks.</summary>
    DecalsLayer = 23,

    /// <summary>Smoke.</summary>
    VisibilityObstructor = 24,

    /// <summary>Capsules that grenades bounce off.</summary>
    GrenadeDynamicCollision = 25,
    MainCameraPostProcessLayer = 26,
    FPSCameraPostProcessLayer = 27,
    ReverberationZone = 28,
    CharmSimulation = 31,
}
