namespace Korvanth.Vashmere.Weapons;

/// <summary>The kinds of ringing in the ears after an explosion.</summary>
public enum EarRingingType
{
    None,

    /// <summary>Half as long as the other one.</summary>
    EarRinging,
    DurableEarRinging,
}

/// <summary>The sounds of a thrown grenade.</summary>
public sealed class GrenadeSoundParameters : WeaponSoundParameters
{
    /// <summary>The explosion.</summary>
    [Field]
    private string _explosionSoundEvent = "";

    /// <summary>A bounce, for the thrower.</summary>
    [Field]
    private string _fpsDropSoundEvent = "";

    /// <summary>A bounce, for other players.</summary>
    [Field]
    private string _tpsDropSoundEvent = "";

    /// <summary>The ringing in the ears of players nearby.</summary>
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

    /// <summary>In metres.</summary>
    public float EarRingingDistance => _earRingingDistance;

    /// <summary>The share of the full duration, from the explosion (0) to the edge (1).</summary>
    public Curve EarRingingDurationCurve => _earRingingDurationCurve;

    /// <summary>The sound lasts long enough for the listener to move behind a wall.</summary>
    public bool IsContiniuosExplosionEffect => _isContiniuosExplosionEffect;
}

public sealed class GrenadeSoundController : WeaponSoundController;
