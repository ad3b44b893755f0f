using Korvanth.Vashmere.Controls;
using Korvanth.Vashmere.Match;
using Korvanth.Vashmere.Player;
using Korvanth.Vashmere.Settings;
using Korvanth.Vashmere.Weapons;

namespace Korvanth.Vashmere.Practice;

/// <summary>Turns a bot's decisions into player input. The bot can walk in one direction and look in another.</summary>
internal sealed class PracticeBody
{
    /// <summary>The bot has arrived within this distance, in metres. It is close enough to use a bomb.</summary>
    private const float Arrived = 0.8f;
    private const float SameFloor = 1.5f;
    private const float Passed = 0.6f;
    private const float DetourSize = 12;

    /// <summary>The fraction of the full speed at which steps are silent.</summary>
    public const float QuietShare = 0.4f;

    /// <summary>
    /// How far ahead a bot looks along its route, in metres. When a corner is nearer than the second number, the bot looks around it.
    /// </summary>
    private const float LookAhead = 16;
    private const float CornerAhead = 2.6f;
    private static readonly Vector2 _lookAheadSeconds = new(0.2f, 0.5f);
    private static readonly Vector3 _head = new(0, 1.5f, 0);

    private const float ShortcutSeconds = 0.3f;

    private const float SecondsWithoutShortcuts = 6;

    /// <summary>A bot that does not get farther than this, in metres, is stuck.</summary>
    private const float Progress = 1;

    /// <summary>The length of a step out of a corner, in metres, and the number of directions that are tried.</summary>
    private const float StepAside = 1.6f;
    private const int Directions = 8;
    private const int MostDetours = 2;

    /// <summary>For modes with low gravity: the height and the length of a jump in metres, and the seconds between two jumps.</summary>
    private const float FlightHeight = 4;
    private const float FlightLength = 12;
    private static readonly Vector2 _flightPause = new(3.5f, 7);
    private const float KeySeconds = 0.15f;

    /// <summary>Without an enemy, the view turns slower by this factor.</summary>
    private const float Calm = 1.6f;

    /// <summary>
    /// How far a hand moves the mouse without need, in degrees to the sides and up or down, and the seconds between two such moves.
    /// </summary>
    private static readonly Vector2 _sway = new(1.6f, 0.7f);
    private static readonly Vector2 _swayPause = new(0.3f, 1.8f);

    private readonly Queue<Vector3> _way = new();
    private Vector3 _goal,
        _lastPlace;
    private Vector2 _turnSpeed;
    private float _stuckSince,
        _nextShortcut,
        _nextFlight,
        _jumpUntil,
        _nextSway,
        _nextLookAhead;
    private Vector2 _hand;

    /// <summary>The place on the route at which the bot looks.</summary>
    private Vector3 _ahead;
    private bool _isDetour,
        _wasFlying;
    private int _detours;

    public PlayerInput Input { get; } = new();

    /// <summary>How long the view takes to turn to an enemy, in seconds.</summary>
    public float TurnTime { get; set; } = 0.12f;

    /// <summary>Whether the bot walks silently.</summary>
    public bool IsQuiet { get; set; }

    /// <summary>Whether the bot was stuck repeatedly on its way to the goal, such as the roof from which an enemy was heard.</summary>
    public bool IsGoalOutOfReach => _detours > MostDetours;

    /// <summary>The direction in which the bot is walking.</summary>
    public Vector3 Heading { get; private set; }

    /// <summary>Stops the movement and keeps the view.</summary>
    public void Rest()
    {
        (Input.MoveX, Input.MoveY, Input.Look, Input.WeaponSlot) = (0, 0, default, -1);
        Input.Fire = Input.Aim = Input.Reload = Input.Jump = Input.Action = Input.Crouch = Input.Pickup = Input.Inspect = false;
        IsQuiet = false;
    }

    public void ForgetWay() => _way.Clear();

    public void Take(PlayerController player, byte slot)
    {
        // Selecting the current weapon again would inspect it.
        if (player.Weaponry.CurrentSlot != slot)
            Input.WeaponSlot = slot;
    }

    /// <returns>Whether the bot has arrived.</returns>
    public bool GoTo(PlayerController player, Vector3 goal, LevelWays ways)
    {
        var place = player.Transform.Position;
        // The way begins anew where the bot lands.
        if (_wasFlying && !IsFlying(player))
            _way.Clear();
        _wasFlying = IsFlying(player);
        if (IsAt(place, goal))
        {
            _way.Clear();
            return true;
        }
        if (_way.Count == 0 || Vector3.Distance(goal, _goal) > 1)
        {
            ways.Find(place, goal, _way);
            if (Vector3.Distance(goal, _goal) > 1)
                _detours = 0;
            (_goal, _isDetour, _lastPlace, _stuckSince, _nextLookAhead) = (goal, false, place, Time.Now, 0);
        }
        // A waypoint that lies higher than the bot is not passed yet. One that lies lower is.
        while (_way.TryPeek(out var passed) && LevelWays.Flat(passed - place) < Passed && passed.Y - place.Y < SameFloor / 2)
            _way.Dequeue();
        TakeShortcut(place);
        if (!_way.TryPeek(out var next))
            return !_isDetour;
        // The goal may be out of reach above the bot, such as a weapon on a crate.
        if (_way.Count == 1 && !_isDetour && LevelWays.Flat(next - place) < Passed)
            return true;
        if (Time.Now >= _nextLookAhead)
            (_ahead, _nextLookAhead) = (FindPlaceAhead(place), Time.Now + Rand.Range(_lookAheadSeconds.X, _lookAheadSeconds.Y));
        // The last steps are too short to look along.
        if (LevelWays.Flat(_ahead - place) > 1)
            Heading = _ahead - place;
        Walk(player, next - place);
        if (PlayerControls.Instance.IfAlive() is { CanMove: false })
            _stuckSince = Time.Now;
        else
            WatchForObstacles(place, ways);
        Fly(player, Maths.Normalize(Heading with { Y = 0 }) * FlightLength);
        return false;
    }

    /// <summary>Whether the bot is in the air in a mode where players shoot accurately from there.</summary>
    public static bool IsFlying(PlayerController player) =>
        PlayerPhysicsSettings.AccurateInAir && player.Movement.CurrentStateId() == MovementStateId.Jump;

    /// <summary>Jumps from time to time in modes with low gravity, if there is room for it.</summary>
    /// <param name="way">The way in the air, in metres.</param>
    public void Fly(PlayerController player, Vector3 way)
    {
        if (!PlayerPhysicsSettings.AccurateInAir)
            return;
        if (Time.Now >= _nextFlight && !IsFlying(player))
        {
            var eye = player.Weaponry.CameraPosition;
            var top = eye + way / 2 + new Vector3(0, FlightHeight, 0);
            _nextFlight = Time.Now + 1;
            if (LevelWays.IsFree(eye, top) && LevelWays.IsFree(top, eye + way))
                (_jumpUntil, _nextFlight) = (Time.Now + KeySeconds, Time.Now + Rand.Range(_flightPause.X, _flightPause.Y));
        }
        Input.Jump |= Time.Now < _jumpUntil;
    }

    public static bool IsAt(Vector3 place, Vector3 goal) =>
        LevelWays.Flat(goal - place) < Arrived && Math.Abs(goal.Y - place.Y) < SameFloor;

    /// <summary>Walks in a direction, independent of the view.</summary>
    public void Walk(PlayerController player, Vector3 direction)
    {
        var way = Maths.Normalize(direction with { Y = 0 });
        way = Maths.Normalize(way + MakeRoom(player, way));
        var (sin, cos) = MathF.SinCos(player.Aim.AimAngles.Y * Maths.DegToRad);
        var speed = IsQuiet ? QuietShare : 1;
        (Input.MoveX, Input.MoveY) = ((way.X * cos - way.Z * sin) * speed, (way.X * sin + way.Z * cos) * speed);
    }

    /// <summary>Makes bots that meet in a doorway pass each other on the right.</summary>
    private static Vector3 MakeRoom(PlayerController player, Vector3 way)
    {
        foreach (var other in PlayerManager.Instance.RemotePlayers)
        {
            var to = (other.Transform.Position - player.Transform.Position) with { Y = 0 };
            if (!other.IsDead && to.LengthSquared() < 1.4f && Vector3.Dot(Maths.Normalize(to), way) > 0.5f)
                return new Vector3(way.Z, 0, -way.X) * 0.8f;
        }
        return Vector3.Zero;
    }

    /// <summary>Skips waypoints that the bot can bypass in a straight line.</summary>
    private void TakeShortcut(Vector3 place)
    {
        if (Time.Now < _nextShortcut || _way.Count < 2)
            return;
        _nextShortcut = Time.Now + ShortcutSeconds;
        while (_way.Count > 1 && LevelWays.IsStraight(place, _way.ElementAt(1)))
            _way.Dequeue();
    }

    /// <summary>The farthest place on the route that the bot can see, or the first one behind the corner that it has reached.</summary>
    private Vector3 FindPlaceAhead(Vector3 place)
    {
        var (ahead, away) = (place, 0f);
        foreach (var point in _way)
        {
            if (away > CornerAhead && !LevelWays.IsFree(place + _head, point + _head))
                break;
            (ahead, away) = (point, LevelWays.Flat(point - place));
            if (away > LookAhead)
                break;
        }
        return ahead;
    }

    /// <summary>If the bot is stuck, it first jumps, then steps aside and takes another way.</summary>
    private void WatchForObstacles(Vector3 place, LevelWays ways)
    {
        // Jumping on the spot is no progress.
        if (LevelWays.Flat(place - _lastPlace) > Progress)
            (_lastPlace, _stuckSince) = (place, Time.Now);
        var stuck = (Time.Now - _stuckSince) * (IsQuiet ? QuietShare : 1);
        Input.Jump = stuck is > 0.6f and < 0.8f;
        if (stuck < 1.5f)
            return;
        (_stuckSince, _isDetour) = (Time.Now, true);
        _detours++;
        var aside = FindStepAside(place);
        if (ways.PlacesIn(new Box(place, new Vector3(DetourSize))) is { Length: > 0 } near)
            ways.Find(aside, near[Rand.Range(0, near.Length)], _way, first: aside);
        // The last shortcut may have led here.
        _nextShortcut = Time.Now + SecondsWithoutShortcuts;
    }

    /// <summary>Returns a free place next to the bot, each time in another direction. Any way from here may begin with the same obstacle.</summary>
    private static Vector3 FindStepAside(Vector3 place)
    {
        var start = Rand.Value * MathF.Tau;
        for (var i = 0; i < Directions; i++)
        {
            var (sin, cos) = MathF.SinCos(start + i * MathF.Tau / Directions);
            var aside = place + new Vector3(sin, 0, cos) * StepAside;
            if (LevelWays.IsStraight(place, aside))
                return aside;
        }
        return place;
    }

    /// <summary>Turns the view towards a target, first quickly and then more slowly, like a hand on a mouse.</summary>
    /// <param name="velocity">The target's velocity relative to the bot. The view leads the target by it.</param>
    /// <param name="pull">The recoil to compensate, in degrees upwards and to the right.</param>
    /// <returns>The remaining angle to the target in degrees.</returns>
    public float TurnTo(PlayerController player, Vector3 direction, Vector3 velocity = default, Vector2 pull = default)
    {
        if (direction.LengthSquared() < 1e-4f)
            return 0;
        Turn(player, AnglesTo(player, direction + velocity * TurnTime, pull), TurnTime);
        return AnglesTo(player, direction, pull).Length();
    }

    /// <summary>Looks somewhere while no enemy is visible. The view is never quite still, because a hand lies on the mouse.</summary>
    public void LookTo(PlayerController player, Vector3 direction, bool isUrgent = false)
    {
        if (Time.Now >= _nextSway)
        {
            _nextSway = Time.Now + Rand.Range(_swayPause.X, _swayPause.Y);
            _hand = new Vector2(Rand.Range(-_sway.Y, _sway.Y), Rand.Range(-_sway.X, _sway.X));
        }
        if (direction.LengthSquared() > 1e-4f)
            Turn(player, AnglesTo(player, direction, pull: default) + _hand, isUrgent ? TurnTime : TurnTime * Calm);
    }

    private void Turn(PlayerController player, Vector2 angles, float seconds)
    {
        var turn = new Vector2(
            -Maths.SmoothDamp(0, angles.X, ref _turnSpeed.X, seconds),
            Maths.SmoothDamp(0, angles.Y, ref _turnSpeed.Y, seconds)
        );
        Input.Look = turn / Sensitivity(player);
    }

    /// <returns>The angles to turn, in degrees down and to the right.</returns>
    private static Vector2 AnglesTo(PlayerController player, Vector3 direction, Vector2 pull)
    {
        var now = player.Aim.AimAngles;
        var pitch = -MathF.Asin(Math.Clamp(Maths.Normalize(direction).Y, -1, 1)) * Maths.RadToDeg;
        var yaw = MathF.Atan2(direction.X, direction.Z) * Maths.RadToDeg;
        return new(Maths.DeltaAngle(now.X, pitch) + pull.X, Maths.DeltaAngle(now.Y, yaw) - pull.Y);
    }

    /// <summary>The current sensitivity of the controls. With a scope the view turns more slowly.</summary>
    private static float Sensitivity(PlayerController player)
    {
        var settings = ControlsSettingsManager.Instance.Settings;
        return player.Weaponry.CurrentWeapon is ISightedGun { AimingSensitivity: { } share }
            ? share * settings.ScopeSensitivity
            : settings.Sensitivity;
    }
}
