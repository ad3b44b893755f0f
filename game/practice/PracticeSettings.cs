using Korvanth.Vashmere.Weapons;

namespace Korvanth.Vashmere.Practice;

/// <summary>The settings of bots: perception, aim and decisions. Curves run over their skill, from 0 (weak) to 1 (strong).</summary>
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

    /// <summary>The skill against players who have no kills and no deaths yet.</summary>
    public float SkillAtFirst => _skillAtFirst;

    /// <summary>The change of the skill for each kill of the players in the match, minus their deaths.</summary>
    public float SkillPerKill => _skillPerKill;

    /// <summary>The largest difference between a bot's own skill and the common one.</summary>
    public float SkillSpread => _skillSpread;

    /// <summary>Degrees to each side of the view.</summary>
    public float SightAngle => _sightAngle;

    /// <summary>Seconds between seeing an enemy and reacting.</summary>
    public Curve Reaction => _reaction;

    /// <summary>Seconds to turn the view.</summary>
    public Curve TurnTime => _turnTime;

    /// <summary>The first error of the aim in degrees, and the error after the seconds that the bot needs to become steady.</summary>
    public Curve FirstError => _firstError;
    public Curve SteadyError => _steadyError;
    public Curve SecondsToSteady => _secondsToSteady;

    /// <summary>The share of the recoil that the bot compensates.</summary>
    public Curve RecoilControl => _recoilControl;

    /// <summary>How well the bot follows a moving enemy, from 0 (always late) to 1 (exactly).</summary>
    public Curve Tracking => _tracking;

    /// <summary>Metres within which running steps are heard.</summary>
    public Curve StepsHeard => _stepsHeard;
    public float ShotsHeard => _shotsHeard;

    /// <summary>The chance to retreat when hurt or out of ammunition.</summary>
    public Curve Caution => _caution;

    /// <summary>The health below which a bot counts as hurt.</summary>
    public int HurtBelow => _hurtBelow;

    /// <summary>The chance to crouch for a burst.</summary>
    public Curve Crouching => _crouching;

    /// <summary>The chance to throw a grenade in a suitable situation.</summary>
    public Curve GrenadeUse => _grenadeUse;

    /// <summary>The earliest and the latest second of a round in which terrorists attack a site.</summary>
    public Vector2 AttackAfter => _attackAfter;

    /// <summary>A team with less money on average buys nothing.</summary>
    public int SaveBelow => _saveBelow;
    public IReadOnlyList<PracticeGunHabit> Guns => _guns;
}

/// <summary>How bots use one kind of gun, and how often they buy it.</summary>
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

    /// <summary>A higher number makes the kind more likely.</summary>
    public int Popularity => _popularity;

    /// <summary>The fewest and the most rounds of a burst.</summary>
    public Vector2 Burst => _burst;

    /// <summary>Seconds between two bursts, in which the player steps aside.</summary>
    public Vector2 Pause => _pause;

    /// <summary>Beyond this distance in metres bots come closer.</summary>
    public float Reach => _reach;

    /// <summary>Within this distance in metres bots fire while walking.</summary>
    public float WalkingReach => _walkingReach;
}
