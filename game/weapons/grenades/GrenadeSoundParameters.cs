namespace Korvanth.Vashmere.Weapons;

/// <summary>What an explosion does to the ears of those near it.</summary>
public enum EarRingingType
{
    None,

    /// <summary>Half as long as the durable one.</summary>
    EarRinging,
    DurableEarRinging,
}

/// <summary>What is heard of a grenade after it was thrown.</summary>
public sealed class GrenadeSoundParameters : WeaponSoundParameters
{
    /// <summary>The explosion.</summary>
    [Field]
    private string _explosionSoundEvent = "";

    /// <summary>A bounce, as its thrower hears it.</summary>
    [Field]
    private string _fpsDropSoundEvent = "";

    /// <summary>A bounce, as others hear it.</summary>
    [Field]
    private string _tpsDropSoundEvent = "";

    /// <summary>What players hear who were too near.</summary>
    [Field]
    private string _earRingingSoundEvent = "";

    [Field]
    private EarRingingType _earRingingType;

    [Field]
    private float _earRingingDistance;

    [Field]
    private Curve _earRingingDurationCurve = Curve.One;

    [Field]
    private bool _isContiniuosExplosionEffect;

    public string ExplosionSoundEvent => _explosionSoundEvent;
    public string FpsDropSoundEvent => _fpsDropSoundEvent;
    public string TpsDropSoundEvent => _tpsDropSoundEvent;
    public string EarRingingSoundEvent => _earRingingSoundEvent;
    public EarRingingType EarRingingType => _earRingingType;

    /// <summary>Metres.</summary>
    public float EarRingingDistance => _earRingingDistance;

    /// <summary>Share of the whole duration, from the explosion (0) to the edge (1).</summary>
    public Curve EarRingingDurationCurve => _earRingingDurationCurve;

    /// <summary>It goes on for so long that walls may come between.</summary>
    public bool IsContiniuosExplosionEffect => _isContiniuosExplosionEffect;
}

public sealed class GrenadeSoundController : WeaponSoundController;
