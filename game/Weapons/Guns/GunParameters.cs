using Korvanth.Vashmere.Effects;
using Korvanth.Workshop.Balance;

namespace Korvanth.Vashmere.Weapons;

/// <summary>
/// The parameters of a gun. The numbers that differ for each gun come from the table of guns. The others apply to whole kinds
/// of guns.
/// </summary>
public sealed class GunParameters : WeaponParameters, IAfterLoad
{
    [Field]
    private SightType _sightType;

    /// <summary>What happens while the trigger is held.</summary>
    [Field]
    private RifleType _rifleType = RifleType.Automatic;

    /// <summary>The look of the tracers.</summary>
    [Field]
    private BulletTraceType _bulletTraceType;

    /// <summary>Reloads a whole magazine or single rounds.</summary>
    [Field]
    private ReloadType _reloadType;

    /// <summary>What the gun ejects after a shot.</summary>
    [Field]
    private AmmunitionType _ammunitionType;

    [Field]
    private ShotgunShellParameters _shotgunShellParameters = new();

    /// <summary>Whether the gun has one barrel or two that fire alternately.</summary>
    [Field]
    private MuzzleType _muzzleType;

    [Field]
    private bool _combineMeshInIdle = true;

    [Field]
    private float _scopeAimSensitivityMult;

    [Field]
    private Ammunition _ammunition = new();

    [Field]
    private Damage _damage = new();

    [Field]
    private float _hitRange = 1000;

    [Field]
    private int _fireRate;

    [Field]
    private int _recoilControl;

    [Field]
    private RecoilParameters _recoilParameters = new();

    [Field]
    private Curve _accuracyAdditiveCurve = new();

    [Field]
    private float _accuracyMultOnJump = 3;

    [Field]
    private Curve _additiveNoAimDispertionCurve = new();

    /// <summary>The factor for the recoil while crouching.</summary>
    [Field]
    private float _recoilMultOnCrouch;

    /// <summary>The factor for the spread while crouching.</summary>
    [Field]
    private float _accuracyMultOnCrouch;

    /// <summary>The factor for the recoil while aiming.</summary>
    [Field]
    private float _recoilAimMult;

    /// <summary>The factor for the spread while aiming.</summary>
    [Field]
    private float _accuracyAimMult;

    /// <summary>The factor for the recoil while aiming and crouching.</summary>
    [Field]
    private float _recoilAimMultOnCrouch;

    /// <summary>The factor for the spread while aiming and crouching.</summary>
    [Field]
    private float _accuracyAimMultOnCrouch;

    /// <summary>The accurate range in metres. It is only shown in the buy menu.</summary>
    [Field]
    private int _accurateRange;

    [Field]
    private GunSightViewParameters _gunSightViewParameters = new();

    [Field]
    private float _armorPenetration;

    [Field]
    private int _penetrationPower;

    [Field]
    private float _reloadDuration;

    /// <summary>The time to load a single round, in seconds.</summary>
    [Field]
    private float _roundInsertDuration;

    [Field]
    private float _reloadStartOffset;

    [Field]
    private float _roundInsertOffset;

    [Field]
    private float _magazineInsertTime;

    [Field]
    private float _takeDuration;

    [Field]
    private float _preReloadTime;

    [Field]
    private int _impulse;

    /// <summary>The look of the muzzle flash.</summary>
    [Field]
    private MuzzleFlashType _muzzleFlashType;

    private SafeDamage _safeDamage = null!;

    public GunType GunType => Id.GetGunType();
    public SightType SightType => _sightType;
    public RifleType RifleType => _rifleType;
    public BulletTraceType BulletTraceType => _bulletTraceType;
    public ReloadType ReloadType => _reloadType;
    public AmmunitionType AmmunitionType => _ammunitionType;
    public ShotgunShellParameters ShotgunShellParameters => _shotgunShellParameters;
    public MuzzleType MuzzleType => _muzzleType;

    /// <summary>Whether the gun is drawn as one mesh while another player holds it still.</summary>
    public bool CombineMeshInIdle => _combineMeshInIdle;

    /// <summary>The factor for the speed of the view while aiming.</summary>
    public float ScopeAimSensitivityMult => _scopeAimSensitivityMult;
    public Ammunition Ammunition => _ammunition;
    public SafeDamage Damage => _safeDamage;

    /// <summary>In metres.</summary>
    public float HitRange => _hitRange;

    /// <summary>In rounds per minute.</summary>
    public int FireRate => _fireRate;

    /// <summary>From 0 to 100. Like <see cref="AccurateRange"/>, it is only shown in the buy menu.</summary>
    public int RecoilControl => _recoilControl;
    public RecoilParameters RecoilParameters => _recoilParameters;

    /// <summary>The radius of the spread, in degrees, by the player's speed in metres per second.</summary>
    public Curve AccuracyAdditiveCurve => _accuracyAdditiveCurve;

    /// <summary>The radius of the spread during a jump, at any speed.</summary>
    public float AccuracyMultOnJump => _accuracyMultOnJump;

    /// <summary>The same for a gun with a sight while the player is not aiming.</summary>
    public Curve AdditiveNoAimDispertionCurve => _additiveNoAimDispertionCurve;
    public float RecoilMultOnCrouch => _recoilMultOnCrouch;
    public float AccuracyMultOnCrouch => _accuracyMultOnCrouch;
    public float RecoilAimMult => _recoilAimMult;
    public float AccuracyAimMult => _accuracyAimMult;
    public float RecoilAimMultOnCrouch => _recoilAimMultOnCrouch;
    public float AccuracyAimMultOnCrouch => _accuracyAimMultOnCrouch;
    public int AccurateRange => _accurateRange;
    public GunSightViewParameters GunSightViewParameters => _gunSightViewParameters;

    /// <summary>The percentage of the damage that armour does not stop.</summary>
    public float ArmorPenetration => _armorPenetration;

    /// <summary>How much material a bullet can go through.</summary>
    public int PenetrationPower => _penetrationPower;

    /// <summary>In seconds, like all times below.</summary>
    public float ReloadDuration => _reloadDuration;
    public float RoundInsertDuration => _roundInsertDuration;

    /// <summary>The time before the first round is loaded.</summary>
    public float ReloadStartOffset => _reloadStartOffset;

    /// <summary>When a round is added, relative to the end of its animation. It is negative if the round is added earlier.</summary>
    public float RoundInsertOffset => _roundInsertOffset;

    /// <summary>When the rounds are added during a reload.</summary>
    public float MagazineInsertTime => _magazineInsertTime;

    /// <summary>The time between taking out the gun and the first possible shot.</summary>
    public float TakeDuration => _takeDuration;

    /// <summary>The time between the last shot and a reload.</summary>
    public float PreReloadTime => _preReloadTime;

    /// <summary>The impulse on the body of a killed player.</summary>
    public int Impulse => _impulse;
    public MuzzleFlashType MuzzleFlashType => _muzzleFlashType;

    public void AfterLoad() => _safeDamage = new SafeDamage(_damage);

    /// <summary>Creates the parameters of a gun from those of its kind and its row in the table.</summary>
    internal static GunParameters Of(WeaponId id)
    {
        var row = GunTable.Load().Find($"{id}") ?? throw new ContentException($"Balance/Guns has no row for {id}.");
        var gun = Clone(
            Assets.Load<GunParameters>("Guns/" + row.Kind) ?? throw new ContentException($"Balance/Guns: there is no Guns/{row.Kind}.")
        );
        gun.Balance(row);
        return gun;
    }

    private void Balance(Gun row)
    {
        Balance(Enum.Parse<WeaponId>(row.Id), row.Price, row.Speed, Enum.Parse<Team>(row.Team));
        _sightType = Enum.Parse<SightType>(row.Sight);
        _ammunition = new Ammunition(row.Magazine, row.Reserve);
        _fireRate = row.Rate;
        _damage = new Damage(row.HeadDamage, row.Damage, row.Stomach, row.Legs, row.Far);
        _safeDamage = new SafeDamage(_damage);
        (_armorPenetration, _penetrationPower) = (row.Armour, row.Power);
        (_accuracyAdditiveCurve, _additiveNoAimDispertionCurve, _accuracyMultOnJump) = (row.Accuracy, row.NoAim, row.Jump);
        (_recoilControl, _accurateRange) = (row.Steadiness, row.Range);
        _takeDuration = row.Draw;
        if (row.Trigger.Length > 0)
            _rifleType = Enum.Parse<RifleType>(row.Trigger);
        if (row.Flash.Length > 0)
            _muzzleFlashType = Enum.Parse<MuzzleFlashType>(row.Flash);
        if (row.Trace.Length > 0)
            _bulletTraceType = Enum.Parse<BulletTraceType>(row.Trace);
        if (row.Push > 0)
            _impulse = row.Push;
        (_reloadDuration, _magazineInsertTime) = (row.Reload, row.Reload * MagazineIsIn);
        (_roundInsertDuration, _roundInsertOffset) = (row.Reload, -row.Reload * HandComesBack);

        _shotgunShellParameters.ShotDispertionCircles =
        [
            .. row.Rings.Select(ring => new ShotDispertion { Sectors = ring.Pellets, RadiusRatio = ring.Radius }),
        ];

        _recoilParameters.verticalRange = row.Climb;
        _recoilParameters.horizontalRange = row.Swing;
        _recoilParameters.xAxisDeviation = row.Up;
        _recoilParameters.yAxisDeviation = row.Across;
        _recoilParameters.recoilAccelStep = 1f / row.Magazine;
        _recoilParameters.recoilAccelDuration = row.Rise;
        _recoilParameters.recoilAccelerationCurve = row.Lifting;
        _recoilParameters.maxFallbackDuration = row.Calm;
        _recoilParameters.fallbackDurationCurve = row.CalmBy;
        _recoilParameters.progressFallbackCurve = row.Back;
        _recoilParameters.relativeDispertionCurve = row.Random;
    }

    /// <summary>
    /// From the animations: the progress of a reload at which the magazine is in, and what is left of a single round's animation then.
    /// </summary>
    private const float MagazineIsIn = 0.61f;
    private const float HandComesBack = 0.31f;
}

/// <summary>The type of sight.</summary>
public enum SightType
{
    Default,

    /// <summary>A red dot sight. The camera moves to it.</summary>
    CollimatorSight,
    SniperScope,
}

public enum RifleType : byte
{
    NotStated,

    /// <summary>A bolt action. After each shot the player has to operate the bolt and cannot use the scope meanwhile.</summary>
    ZenkType,
    SemiAutomatic,
    Automatic,
}

public enum ReloadType : byte
{
    Magazine,
    SingleRound,
}

public enum AmmunitionType : byte
{
    Cartridge,
    ShotgunShell,
}

public enum MuzzleType : byte
{
    Single,

    /// <summary>Two barrels that fire alternately.</summary>
    Double,
}
