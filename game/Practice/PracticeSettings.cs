using Korvanth.Vashmere.Weapons;

namespace Korvanth.Vashmere.Practice;

/// <summary>Settings for how bots perceive, shoot and decide. The curves depend on the bot's skill, from 0 (weak) to 1 (strong).</summary>
public sealed class PracticeSettings : DataAsset
{
    [Field]
    private float _skillAtFirst = 0.3f;

    [Field]
    private float _skillPerKill = 0.04f;

    [Field]
    private float _skillPerKillInRounds = 0.08f;

    [Field]
    private float _skillPerRoundBehind = 0.01f;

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

    /// <summary>The distance, in metres, at which bots hear shots.</summary>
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
    private float _gatherSeconds = 18;

    [Field]
    private float _savingShare = 0.5f;

    [Field]
    private int _saveBelow = 2000;

    [Field]
    private int _saveFor = 2800;

    /// <summary>How bots use each kind of gun.</summary>
    [Field, Items]
    private PracticeGunHabit[] _guns = [];

    /// <summary>The skill of bots at the beginning, when the players have neither killed nor died yet.</summary>
    public float SkillAtFirst => _skillAtFirst;

    /// <summary>How much skill bots gain for each kill by a player, and lose for each death of one.</summary>
    public float SkillPerKill => _skillPerKill;

    /// <summary>The same for modes with rounds, where players kill and die less often.</summary>
    public float SkillPerKillInRounds => _skillPerKillInRounds;

    /// <summary>How much skill bots gain for each round by which their team is behind, and lose for each by which it leads.</summary>
    public float SkillPerRoundBehind => _skillPerRoundBehind;

    /// <summary>How much the skill of a single bot can differ from the others.</summary>
    public float SkillSpread => _skillSpread;

    /// <summary>The field of view to each side, in degrees. A wide screen shows as much.</summary>
    public float SightAngle => _sightAngle;

    /// <summary>The reaction time in seconds.</summary>
    public Curve Reaction => _reaction;

    /// <summary>How long the view takes to turn to a target, in seconds.</summary>
    public Curve TurnTime => _turnTime;

    /// <summary>The aiming error in degrees, at first and once the aim is steady, and the seconds in between.</summary>
    public Curve FirstError => _firstError;
    public Curve SteadyError => _steadyError;
    public Curve SecondsToSteady => _secondsToSteady;

    /// <summary>The fraction of the recoil that bots compensate.</summary>
    public Curve RecoilControl => _recoilControl;

    /// <summary>How well the aim follows a moving enemy: 0 always lags behind, 1 never does.</summary>
    public Curve Tracking => _tracking;

    /// <summary>The distance, in metres, at which bots hear running steps.</summary>
    public Curve StepsHeard => _stepsHeard;
    public float ShotsHeard => _shotsHeard;

    /// <summary>The probability of falling back when hurt or out of ammunition.</summary>
    public Curve Caution => _caution;

    /// <summary>Below this health, a bot counts as hurt.</summary>
    public int HurtBelow => _hurtBelow;

    /// <summary>The probability of crouching for a burst.</summary>
    public Curve Crouching => _crouching;

    /// <summary>The probability of throwing a grenade where it makes sense.</summary>
    public Curve GrenadeUse => _grenadeUse;

    /// <summary>When raiders attack a site: the earliest and the latest time in the round, in seconds.</summary>
    public Vector2 AttackAfter => _attackAfter;

    /// <summary>If the round begins with a planted bomb, the guards attack together after this many seconds.</summary>
    public float GatherSeconds => _gatherSeconds;

    /// <summary>How often the last guard saves a good gun from several raiders instead of defusing the bomb.</summary>
    public float SavingShare => _savingShare;

    /// <summary>After a lost round, a team with less money than this on average saves for the next one.</summary>
    public int SaveBelow => _saveBelow;

    /// <summary>The money for each player that a team saves for, enough for a rifle.</summary>
    public int SaveFor => _saveFor;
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

    /// <summary>Guns with a higher number are bought more often.</summary>
    public int Popularity => _popularity;

    /// <summary>The length of a burst in rounds: the shortest and the longest.</summary>
    public Vector2 Burst => _burst;

    /// <summary>The pause between two bursts, in seconds: the shortest and the longest. The bot steps aside meanwhile.</summary>
    public Vector2 Pause => _pause;

    /// <summary>Beyond this distance, in metres, bots come closer before they fire.</summary>
    public float Reach => _reach;

    /// <summary>Up to this distance, in metres, bots fire while walking.</summary>
    public float WalkingReach => _walkingReach;
}
