using Korvanth.Vashmere.Player;

namespace Korvanth.Vashmere.Weapons;

/// <summary>The sounds of a weapon: for the player who holds it, and for everybody else.</summary>
public class WeaponSoundParameters : DataAsset
{
    [Field]
    private WeaponEventSound[] _eventSounds = [];

    [Field]
    private string _fpsDeploySoundEvent = "";

    /// <summary>The weapon is taken into the hand, as others hear it.</summary>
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

    /// <summary>Metres within which the impact of a hit is heard.</summary>
    [Field]
    private float _impactSoundDistance = 14;

    /// <summary>What is heard of its parts.</summary>
    public WeaponEventSound[] EventSounds
    {
        get => _eventSounds;
        init => _eventSounds = value;
    }

    /// <summary>Heard when it comes into the hand; empty for none.</summary>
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

    /// <summary>Its hits on people sound as said below, not like those of bullets.</summary>
    public bool HitSoundsEnabled
    {
        get => _hitSoundsEnabled;
        init => _hitSoundsEnabled = value;
    }

    /// <summary>For the player who has hit.</summary>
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

    /// <summary>Metres.</summary>
    public float TpsHitSoundDistance => _tpsHitSoundDistance;

    /// <summary>On walls, in place of that of bullets; empty for theirs.</summary>
    public string ImpactSound
    {
        get => _impactSound;
        init => _impactSound = value;
    }
    public float ImpactSoundDistance => _impactSoundDistance;
}

/// <summary>One moment of a weapon's moves.</summary>
public sealed class WeaponEventSound
{
    [Field]
    private WeaponEventType _eventType;

    /// <summary>What the player hears who holds the weapon.</summary>
    [Field]
    private string _fpsSoundEvent = "";

    /// <summary>What others hear.</summary>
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
