using Korvanth.Vashmere.Player;

namespace Korvanth.Vashmere.Weapons;

/// <summary>The sounds of a weapon, for the player who holds it and for everybody else.</summary>
public class WeaponSoundParameters : DataAsset
{
    [Field]
    private WeaponEventSound[] _eventSounds = [];

    [Field]
    private string _fpsDeploySoundEvent = "";

    /// <summary>The sound of taking out the weapon for other players.</summary>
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

    /// <summary>The distance at which the impact of a hit can be heard, in metres.</summary>
    [Field]
    private float _impactSoundDistance = 14;

    /// <summary>The sounds of the weapon's parts.</summary>
    public WeaponEventSound[] EventSounds
    {
        get => _eventSounds;
        init => _eventSounds = value;
    }

    /// <summary>The sound of taking out the weapon for the player who holds it. Empty if there is none.</summary>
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

    /// <summary>Whether it has its own sounds for hits on players. Otherwise they sound like bullets.</summary>
    public bool HitSoundsEnabled
    {
        get => _hitSoundsEnabled;
        init => _hitSoundsEnabled = value;
    }

    /// <summary>The sounds of a hit for the attacker.</summary>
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

    /// <summary>The sound of hits on surfaces. If it is empty, they sound like bullets.</summary>
    public string ImpactSound
    {
        get => _impactSound;
        init => _impactSound = value;
    }
    public float ImpactSoundDistance => _impactSoundDistance;
}

/// <summary>The sounds for one animation event of a weapon.</summary>
public sealed class WeaponEventSound
{
    [Field]
    private WeaponEventType _eventType;

    /// <summary>The sound for the player who holds the weapon.</summary>
    [Field]
    private string _fpsSoundEvent = "";

    /// <summary>The sound for other players.</summary>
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
