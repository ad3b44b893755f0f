namespace Korvanth.Vashmere.Weapons;

/// <summary>How an explosion affects the hearing of players near it.</summary>
public enum EarRingingType
{
    None,

    /// <summary>Ringing that lasts half as long as the durable one.</summary>
    EarRinging,
    DurableEarRinging,
}

/// <summary>The sounds of a thrown grenade.</summary>
public sealed class GrenadeSoundParameters : WeaponSoundParameters
{
    /// <summary>The sound of the explosion.</summary>
    [Field]
    private string _explosionSoundEvent = "";

    /// <summary>The sound of a bounce for the player who threw the grenade.</summary>
    [Field]
    private string _fpsDropSoundEvent = "";

    /// <summary>The sound of a bounce for everybody else.</summary>
    [Field]
    private string _tpsDropSoundEvent = "";

    /// <summary>The ringing in the ears of players who were too near.</summary>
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

    /// <summary>The duration of the ringing by distance, from the explosion (0) to the edge (1).</summary>
    public Curve EarRingingDurationCurve => _earRingingDurationCurve;

    /// <summary>Whether the explosion lasts so long that its obstruction by walls has to be updated.</summary>
    public bool IsContiniuosExplosionEffect => _isContiniuosExplosionEffect;
}

public sealed class GrenadeSoundController : WeaponSoundController;
