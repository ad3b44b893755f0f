namespace Korvanth.Vashmere.Weapons;

public enum EarRingingType
{
    None,
    EarRinging,
    DurableEarRinging,
}

/// <summary>What is heard of a grenade after it was thrown.</summary>
public sealed class GrenadeSoundParameters : WeaponSoundParameters
{
    [Field]
    private string _explosionSoundEvent = "";

    [Field]
    private string _fpsDropSoundEvent = "";

    [Field]
    private string _tpsDropSoundEvent = "";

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
    public EarRingingType EarRingingType => _earRingingType;

    /// <summary>Metres.</summary>
    public float EarRingingDistance => _earRingingDistance;
    public Curve EarRingingDurationCurve => _earRingingDurationCurve;

    /// <summary>It goes on for so long that walls may come between.</summary>
    public bool IsContiniuosExplosionEffect => _isContiniuosExplosionEffect;
}

public sealed class GrenadeSoundController : WeaponSoundController;
