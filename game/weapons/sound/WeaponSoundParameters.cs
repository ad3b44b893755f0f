using Korvanth.Vashmere.Player;

namespace Korvanth.Vashmere.Weapons;

/// <summary>The sounds of a weapon: for the player who holds it, and for everybody else.</summary>
public class WeaponSoundParameters : DataAsset
{
    [Field]
    private WeaponEventSound[] _eventSounds = [];

    [Field]
    private string _fpsDeploySoundEvent = "";

    /// <summary>The weapon is taken in hand, for other players.</summary>
    [Field]
    private string _tpsDeploySoundEvent = "";

    [Field]
    private bool _hitSoundsEnabled;

    [Field]
    private HitSound _fpsHitSound = new();

    [Field]
    private HitSound _tpsHitSound = new();

    [Field]
    private float _tpsHitSoundDistance = 22;

    [Field]
    private string _impactSound = "";

    /// <summary>Metres within which impacts can be heard.</summary>
    [Field]
    private float _impactSoundDistance = 14;

    /// <summary>The sounds of the weapon's parts.</summary>
    public WeaponEventSound[] EventSounds
    {
        get => _eventSounds;
        init => _eventSounds = value;
    }

    /// <summary>The weapon is taken in hand. Empty for no sound.</summary>
    public string FpsDeploySoundEvent
    {
        get => _fpsDeploySoundEvent;
        init => _fpsDeploySoundEvent = value;
    }
    public string TpsDeploySoundEvent
    {
        get => _tpsDeploySoundEvent;
        init => _tpsDeploySoundEvent = value;
    }

    /// <summary>The weapon has its own sounds for hits on players.</summary>
    public bool HitSoundsEnabled
    {
        get => _hitSoundsEnabled;
        init => _hitSoundsEnabled = value;
    }

    /// <summary>For the player who has hit somebody.</summary>
    public HitSound FpsHitSound
    {
        get => _fpsHitSound;
        init => _fpsHitSound = value;
    }
    public HitSound TpsHitSound
    {
        get => _tpsHitSound;
        init => _tpsHitSound = value;
    }

    /// <summary>In metres.</summary>
    public float TpsHitSoundDistance => _tpsHitSoundDistance;

    /// <summary>Played for hits on surfaces. Empty for the sound of bullets.</summary>
    public string ImpactSound
    {
        get => _impactSound;
        init => _impactSound = value;
    }
    public float ImpactSoundDistance => _impactSoundDistance;
}

/// <summary>The sound of an animation event.</summary>
public sealed class WeaponEventSound
{
    [Field]
    private WeaponEventType _eventType;

    /// <summary>For the player who holds the weapon.</summary>
    [Field]
    private string _fpsSoundEvent = "";

    /// <summary>For other players.</summary>
    [Field]
    private string _tpsSoundEvent = "";

    public WeaponEventSound() { }

    public WeaponEventSound(WeaponEventType eventType, string fpsSoundEvent, string tpsSoundEvent) =>
        (_eventType, _fpsSoundEvent, _tpsSoundEvent) = (eventType, fpsSoundEvent, tpsSoundEvent);

    public WeaponEventType EventType => _eventType;
    public string FpsSoundEvent => _fpsSoundEvent;
    public string TpsSoundEvent => _tpsSoundEvent;
}

public sealed class KnifeSoundParameters : WeaponSoundParameters;
