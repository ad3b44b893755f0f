using Korvanth.Vashmere.Controls;
using Korvanth.Vashmere.Match;
using Korvanth.Vashmere.Player;
using Korvanth.Vashmere.Weapons;
using Korvanth.Workshop.Levels;

namespace Korvanth.Vashmere.Practice;

/// <summary>
/// A bot that plays like a person: it sees, hears, remembers, follows a plan for the round, and fights enemies on the way. It creates the
/// same input as a player, and uses nothing that a player could not know.
/// </summary>
internal sealed class PracticeMind : Component, IInputSimulator
{
    private const float TeamPause = 0.5f;

    /// <summary>
    /// Seconds for which a bot gives people the first choice of a team. The match waits as well, so nobody misses its first round while the
    /// map is loading or while they read about the controls.
    /// </summary>
    private const float Courtesy = 60;

    // Seconds between two looks around, and between two decisions.
    private const float LookPause = 0.1f;
    private const float ThinkPause = 0.3f;
    private const float SlowPause = 1;

    /// <summary>Seconds for which a bot that was hit searches for the shooter.</summary>
    private const float Alarm = 1.5f;

    /// <summary>Seconds for which a bot watches the corner where an enemy has disappeared.</summary>
    private static readonly Vector2 _patience = new(0.7f, 2.6f);
    private static readonly Vector3 _chest = new(0, 1.3f, 0);

    // What people do while they wait: the length of a step to the side and the time between two of them, in seconds, and how often they crouch
    // or look at their gun instead.
    private static readonly Vector2 _shiftSeconds = new(0.15f, 0.6f);
    private static readonly Vector2 _shiftPause = new(2, 9);
    private const float CrouchingShare = 0.2f;
    private const float AdmiringShare = 0.15f;
    private const float QuietSeconds = 8;

    /// <summary>Seconds at the beginning of a life without enemies nearby, in which the bot runs with its knife.</summary>
    private const float SafeSeconds = 6;

    private readonly PracticeBody _body = new();
    private readonly PracticeMemory _memory = new();
    private PracticeSkill _skill = null!;
    private PracticeEyes _eyes = null!;
    private PracticeEars _ears = null!;
    private PracticeFight _fight = null!;
    private PracticeThrow _throw = null!;
    private PracticeShopper _shopper = null!;
    private readonly PracticeWatch _watch = new();
    private LevelWays? _ways;
    private PracticeAims? _aims;
    private PracticeAim? _aim;
    private Vector3? _whim;
    private float? _courtesyEnds;
    private float _nextTeamRequest,
        _nextLook,
        _nextThought,
        _nextSlowThought,
        _nextShift,
        _nextAmbush,
        _shift,
        _shiftEnds,
        _setOffAt,
        _waitsUntil;
    private bool _wasFighting,
        _isCrouched;
    private int _viewId;

    /// <summary>Null if the match does not need the bot anywhere.</summary>
    internal PracticeAim? Aim => _aim;

    internal PracticeSkill Skill => _skill;

    internal bool SeesEnemy => _eyes.Enemy != null;

    protected override void OnCreated()
    {
        _skill = new PracticeSkill();
        _eyes = new PracticeEyes(_skill, _memory);
        _ears = new PracticeEars(_skill, _memory);
        _fight = new PracticeFight(_body, _eyes, _skill);
        _throw = new PracticeThrow(_body, _memory, _skill);
        _shopper = new PracticeShopper(_skill);
    }

    protected override void OnFrame()
    {
        var controls = PlayerControls.Instance;
        if (!GameController.HasInstance || controls == null)
        {
            (_ways, _aims, _courtesyEnds) = (null, null, null);
            return;
        }
        if (controls.SourceType == InputSource.InputSimulator)
            controls.SetSimulator(this);
        // Before the first state, the answer would come into a match that cannot use it yet; after the end, into the next one.
        var canChoose = PhotonNetwork.inRoom && GameController.Instance.CurrentStateId is > MatchStates.None and < MatchStates.Winners;
        if (canChoose && PhotonNetwork.player.GetTeam() == Team.None && Time.Now >= _nextTeamRequest)
            ChooseTeam();
    }

    /// <summary>Chooses the smaller team. If it is full, the bot asks again.</summary>
    private void ChooseTeam()
    {
        _nextTeamRequest = Time.Now + TeamPause;
        var players = PhotonNetwork.playerList;
        if (PhotonNetwork.player.IsBot() && IsSomebodyElseFirst(players))
            return;
        var surplus = players.Count(player => player.GetTeam() == Team.Ct) - players.Count(player => player.GetTeam() == Team.Tr);
        var isGuard = surplus == 0 ? Rand.Range(0, 2) == 0 : surplus < 0;
        GameController.Instance.Teams.RequestTeam(isGuard ? Team.Ct : Team.Tr);
    }

    private bool IsSomebodyElseFirst(PhotonPlayer[] players)
    {
        var undecided = Array.FindAll(players, player => player.GetTeam() == Team.None);
        if (GameController.Instance.CurrentStateId == MatchStates.WaitingForPlayers)
        {
            _courtesyEnds ??= Time.Now + Courtesy;
            if (Time.Now < _courtesyEnds && undecided.Any(player => !player.IsBot()))
                return true;
        }
        // Bots choose one after the other. Otherwise all of them would join the same team.
        return undecided.Any(player => player.IsBot() && player.actorID < PhotonNetwork.player.actorID);
    }

    public PlayerInput ReadInput()
    {
        _body.Rest();
        var player = PlayerManager.Instance.LocalPlayer;
        if (player == null || player.IsDead)
        {
            Forget();
            return _body.Input;
        }
        if (_aims == null && !Learn())
            return _body.Input;
        // A new round or match can begin for a living player.
        if (_viewId != player.ViewId)
            Forget();
        _viewId = player.ViewId;
        Perceive(player);
        Act(player, _ways!);
        return _body.Input;
    }

    /// <summary>Initialises the paths once the level is loaded. Returns false if the level has none.</summary>
    private bool Learn()
    {
        if (Scenes.FindFirst<WayPoints>() is not { Guide: var guide })
            return false;
        _ways = new LevelWays(guide);
        _aims = new PracticeAims(_ways, guide, _skill, _memory);
        HitManager.Instance.AddListener(_memory);
        SpareDrawing();
        return true;
    }

    /// <summary>Several bots play on one machine, and nobody looks at their screens.</summary>
    private static void SpareDrawing()
    {
        RagdollManager.Instance.LetsFall = false;
        ShadowsSystem.Instance.Enabled = false;
        PlayerControls.Instance!.Hud.Enabled = false;
    }

    private void Forget()
    {
        _body.ForgetWay();
        _memory.Forget();
        _eyes.Forget();
        _fight.Forget();
        _throw.Forget();
        (_whim, _waitsUntil, _setOffAt, _wasFighting) = (null, 0, 0, false);
    }

    private void Perceive(PlayerController player)
    {
        _eyes.Steady();
        if (Time.Now >= _nextLook)
        {
            _nextLook = Time.Now + LookPause;
            _eyes.Look(player);
        }
        if (Time.Now >= _nextThought)
        {
            _nextThought = Time.Now + ThinkPause;
            _ears.Listen(player);
            _shopper.Shop(player);
            _aim = _aims!.Find(player);
        }
        if (Time.Now < _nextSlowThought)
            return;
        _nextSlowThought = Time.Now + SlowPause;
        _skill.FollowPeople();
        _body.TurnTime = _skill.TurnTime;
        _memory.LookAtRadar();
        // Grenades are created anew in every round.
        if (GrenadeManager.IsNetworkReady)
            GrenadeManager.Instance.AddDetonationListener(_eyes);
    }

    private void Act(PlayerController player, LevelWays ways)
    {
        if (_fight.IsFallingBack && _aim is not { IsUrgent: true })
            _fight.KeepFallingBack(player, ways);
        else if (_eyes.HasNoticed)
            Fight(player, ways);
        else if (_throw.IsThrowing && _aim is not { IsUrgent: true })
            _throw.Go(player);
        else
            Pursue(player, ways);
    }

    private void Fight(PlayerController player, LevelWays ways)
    {
        if (!_wasFighting)
            _body.ForgetWay();
        _wasFighting = true;
        _throw.Forget();
        if (_aim is { IsUrgent: true, Deed: PracticeDeed.Defuse } last && PracticeBody.IsAt(player.Transform.Position, last.Place))
        {
            Work(player, last.Deed);
            return;
        }
        _fight.Fight(player, ways);
        if (_aim is not { } aim || !aim.IsUrgent && (!aim.IsHasty || _fight.IsShooting))
            return;
        if (!_body.GoTo(player, aim.Via ?? aim.Place, ways))
            _body.Input.Crouch = false;
    }

    /// <summary>Follows the plan, or else a noise, or else a random path.</summary>
    private void Pursue(PlayerController player, LevelWays ways)
    {
        if (_wasFighting)
            (_wasFighting, _waitsUntil) = (false, Time.Now + Rand.Range(_patience.X, _patience.Y));
        TakeGun(player);
        Listen(player);
        var isWaiting = Time.Now < _waitsUntil && _aim is not ({ IsHasty: true } or { IsUrgent: true });
        var isThere = isWaiting || _eyes.IsBlind || GoOn(player, ways);
        if (isThere && _aim is { Deed: not PracticeDeed.Watch } aim && PracticeBody.IsAt(player.Transform.Position, aim.Place))
            Work(player, aim.Deed);
        else
            LookAround(player, ways, isThere);
        if (_eyes.Enemy == null && PlayerControls.Instance!.CanMove && _aim is not { IsUrgent: true })
            _throw.Consider(
                player,
                _body.Heading,
                isAttacking: !isThere && _aim is { Via: not null } or { Deed: PracticeDeed.Defuse },
                corner: _eyes.SecondsSinceSeen < 4 ? _eyes.LastSeen : null,
                screen: _aim?.Screen
            );
    }

    /// <summary>Waits behind the next corner instead of running into the enemy.</summary>
    private void Listen(PlayerController player)
    {
        if (Time.Now < _nextAmbush || _memory.FindEnemy(player.Transform.Position, within: 13, seconds: 1) == null)
            return;
        _nextAmbush = Time.Now + Rand.Range(5f, 10f);
        if (_skill.IsCautious())
            _waitsUntil = Time.Now + Rand.Range(1f, 2.8f);
    }

    /// <returns>Returns true when the bot has reached its goal.</returns>
    private bool GoOn(PlayerController player, LevelWays ways)
    {
        if (_aim is { } aim)
        {
            _body.IsQuiet = aim.IsQuiet;
            return _body.GoTo(player, aim.Via ?? aim.Place, ways) && aim.Via == null;
        }
        // Without a plan, the bot goes where shots are heard.
        if (_whim == null && _memory.FindEnemy(player.Transform.Position, within: 45, seconds: 5) is { } heard)
            _whim = ways.PlaceNear(heard);
        if (_body.GoTo(player, _whim ??= ways.RandomPlace(), ways))
            _whim = null;
        else if (_body.IsGoalOutOfReach)
            _whim = ways.RandomPlace();
        return false;
    }

    private void TakeGun(PlayerController player)
    {
        var isWorking = _aim is { Deed: PracticeDeed.Plant } aim && PracticeBody.IsAt(player.Transform.Position, aim.Place);
        if (!isWorking)
            _body.Take(player, IsSafe(player) ? WeaponId.Knife.GetSlot() : player.Weaponry.GetBestWeapon().Slot);
        if (player.Weaponry.CurrentWeapon is not GunController gun || _eyes.SecondsSinceSeen < 1)
            return;
        // Reloads a half-empty magazine if there is time.
        var isSafe = _eyes.SecondsSinceSeen > 4 && gun.Rounds.Magazine < gun.Parameters.Ammunition.MagazineCapacity * 0.6f;
        _body.Input.Reload = gun.Rounds.Reserve > 0 && (gun.Rounds.IsLow || isSafe);
        _fight.LowerSight(gun);
    }

    /// <summary>The bot has just spawned, has a long way to go and knows of no enemy nearby.</summary>
    private bool IsSafe(PlayerController player)
    {
        if (_setOffAt == 0 && player.Movement.Velocity().LengthSquared() > 1)
            _setOffAt = Time.Now;
        return _setOffAt > 0
            && Time.Now - _setOffAt < SafeSeconds
            && _aim != null
            && _memory.FindEnemy(player.Transform.Position, within: 35, seconds: 10) == null;
    }

    /// <summary>
    /// Looks at the shooter, at the corner where an enemy disappeared, towards a noise, along the path or at the next corner.
    /// </summary>
    private void LookAround(PlayerController player, LevelWays ways, bool isStanding)
    {
        var eye = player.Weaponry.CameraPosition;
        var sinceHit = Time.Now - _memory.HitTime;
        var suspect = _eyes.SecondsSinceSeen < 3 ? _eyes.LastSeen : _memory.FindEnemy(player.Transform.Position, within: 25, seconds: 2.5f);
        if (sinceHit < Alarm && sinceHit > _skill.Reaction)
            _body.LookTo(player, _memory.HitFrom + _chest - eye, isUrgent: true);
        else if (suspect is { } enemy && LevelWays.IsFree(eye, enemy + _chest))
            _body.LookTo(player, enemy + _chest - eye, isUrgent: true);
        else if (isStanding)
            _body.LookTo(player, _watch.Look(player, ways, suspect) - eye);
        else
            _body.LookTo(player, Glance(player, ways) is { } side ? side - eye : _body.Heading);
        if (isStanding && !_eyes.IsBlind)
            PassTime();
    }

    private Vector3? Glance(PlayerController player, LevelWays ways) =>
        _watch.Glance(player, ways, _body.Heading, isWaiting: !PlayerControls.Instance!.CanMove);

    /// <summary>A waiting bot takes a silent step to the side from time to time, crouches, or looks at its gun.</summary>
    private void PassTime()
    {
        if (Time.Now >= _nextShift)
        {
            (_shift, _shiftEnds) = (_shift > 0 ? -1 : 1, Time.Now + Rand.Range(_shiftSeconds.X, _shiftSeconds.Y));
            _nextShift = Time.Now + Rand.Range(_shiftPause.X, _shiftPause.Y);
            _isCrouched = Rand.Value < CrouchingShare;
            _body.Input.Inspect = _eyes.SecondsSinceSeen > QuietSeconds && Rand.Value < AdmiringShare;
        }
        if (Time.Now < _shiftEnds)
            _body.Input.MoveX = _shift * PracticeBody.QuietShare;
        _body.Input.Crouch = _isCrouched;
    }

    private void Work(PlayerController player, PracticeDeed deed)
    {
        if (deed == PracticeDeed.Defuse)
        {
            _body.Input.Action = true;
            _body.Input.Crouch = true;
            return;
        }
        _body.Take(player, WeaponId.Bomb.GetSlot());
        _body.Input.Fire = player.Weaponry.CurrentWeapon is BombController;
    }
}
