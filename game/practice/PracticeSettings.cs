using Korvanth.Vashmere.Weapons;

namespace Korvanth.Vashmere.Practice;

/// <summary>How bots perceive, shoot and decide. Curves run over their skill, from 0 (gentle) to 1 (strong).</summary>
public sealed class PracticeSettings : DataAsset
{
    [Field]
    private float _skillAtFirst = 0.3f;

    [Field]
    private float _skillPerKill = 0.04f;

    [Field]
    private float _skillSpread = 0.12f;

    [Field]
    private float _sightAngle = 60;

    [Field]
    private Curve _reaction = Curve.One;

    [Field]
    private Curve _turnTime = Curve.One;

    [Field]
    private Curve _firstError = Curve.One;

    [Field]
    private Curve _steadyError = Curve.One;

    [Field]
    private Curve _secondsToSteady = Curve.One;

    [Field]
    private Curve _recoilControl = Curve.One;

    [Field]
    private Curve _tracking = Curve.One;

    [Field]
    private Curve _stepsHeard = Curve.One;

    /// <summary>Metres within which bots hear shots.</summary>
    [Field]
    private float _shotsHeard = 45;

    [Field]
    private Curve _caution = Curve.One;

    [Field]
    private int _hurtBelow = 45;

    [Field]
    private Curve _crouching = Curve.One;

    [Field]
    private Curve _grenadeUse = Curve.One;

    [Field]
    private Vector2 _attackAfter = new(6, 32);

    [Field]
    private int _saveBelow = 2000;

    /// <summary>How bots use each kind of gun.</summary>
    [Field, Items]
    private PracticeGunHabit[] _guns = [];

    /// <summary>Of a bot who meets people that have neither killed nor died yet.</summary>
    public float SkillAtFirst => _skillAtFirst;

    /// <summary>What bots gain for each kill of the people in the match, and lose for each death.</summary>
    public float SkillPerKill => _skillPerKill;

    /// <summary>How much better or worse than the others one of them can be.</summary>
    public float SkillSpread => _skillSpread;

    /// <summary>Degrees to each side of the view.</summary>
    public float SightAngle => _sightAngle;

    /// <summary>Seconds between seeing somebody and doing something about it.</summary>
    public Curve Reaction => _reaction;

    /// <summary>Seconds in which the view turns to something.</summary>
    public Curve TurnTime => _turnTime;

    /// <summary>Degrees beside the enemy, at first and after the seconds that it takes to become steady.</summary>
    public Curve FirstError => _firstError;
    public Curve SteadyError => _steadyError;
    public Curve SecondsToSteady => _secondsToSteady;

    /// <summary>The share of the recoil that is pulled down again.</summary>
    public Curve RecoilControl => _recoilControl;

    /// <summary>How well the hand follows somebody who moves: 0 is always late, 1 never.</summary>
    public Curve Tracking => _tracking;

    /// <summary>Metres from which running steps and shots are heard.</summary>
    public Curve StepsHeard => _stepsHeard;
    public float ShotsHeard => _shotsHeard;

    /// <summary>The chance to fall back when hurt or out of rounds.</summary>
    public Curve Caution => _caution;

    /// <summary>Health.</summary>
    public int HurtBelow => _hurtBelow;

    /// <summary>The chance to crouch for a burst.</summary>
    public Curve Crouching => _crouching;

    /// <summary>The chance to throw a grenade where it makes sense.</summary>
    public Curve GrenadeUse => _grenadeUse;

    /// <summary>Seconds of a round after which raiders attack a site: the earliest and the latest.</summary>
    public Vector2 AttackAfter => _attackAfter;

    /// <summary>A team that has less money on average buys nothing.</summary>
    public int SaveBelow => _saveBelow;
    public IReadOnlyList<PracticeGunHabit> Guns => _guns;
}

/// <summary>How bots use one kind of gun, and how often they take it.</summary>
public sealed class PracticeGunHabit
{
    /// <summary>The kind of gun.</summary>
    [Field]
    private GunType _kind;

    [Field]
    private int _popularity = 10;

    [Field]
    private Vector2 _burst = new(1, 1);

    [Field]
    private Vector2 _pause = new(0.3f, 0.6f);

    [Field]
    private float _reach = 30;

    [Field]
    private float _walkingReach = 6;

    public GunType Kind => _kind;

    /// <summary>The higher, the more often.</summary>
    public int Popularity => _popularity;

    /// <summary>Rounds without a pause: the fewest and the most.</summary>
    public Vector2 Burst => _burst;

    /// <summary>Seconds between two bursts, in which the player steps aside.</summary>
    public Vector2 Pause => _pause;

    /// <summary>Metres from which they rather come closer.</summary>
    public float Reach => _reach;

    /// <summary>Metres up to which they fire while walking.</summary>
    public float WalkingReach => _walkingReach;
}
