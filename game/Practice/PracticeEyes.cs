using Korvanth.Vashmere.Match;
using Korvanth.Vashmere.Player;
using Korvanth.Vashmere.Weapons;

namespace Korvanth.Vashmere.Practice;

/// <summary>
/// Finds the enemy that a bot can see and the point at which it aims. Walls, smoke and flashes block its view as they do for players.
/// </summary>
internal sealed class PracticeEyes(PracticeSkill skill, PracticeMemory memory) : IGrenadeDetonationListener
{
    /// <summary>The heights at which to aim, in metres above the feet of a standing player. The first visible one counts.</summary>
    private static readonly float[] _parts = [1.2f, 1.55f, 0.75f];
    private const float CrouchedShare = 0.68f;

    /// <summary>For this many seconds, a hidden enemy still counts as visible.</summary>
    private const float Afterimage = 0.4f;

    /// <summary>The bot notices an enemy after this fraction of its reaction time.</summary>
    private const float StartleShare = 0.45f;

    /// <summary>A bot that expects an enemy needs only this fraction of its reaction time.</summary>
    private const float ReadyShare = 0.7f;

    /// <summary>A bot that is slower than this, in metres per second, stands still.</summary>
    private const float StandingSpeed = 0.8f;

    /// <summary>A bot watches everything within this angle of its view, in degrees.</summary>
    private const float WatchedAngle = 20;

    /// <summary>In smoke, a bot sees enemies who are nearer than this, in metres.</summary>
    private const float SightInSmoke = 2;

    /// <summary>The time between two corrections of the aim, in seconds, and how fast the aim follows them.</summary>
    private const float Correction = 0.3f;
    private const float HandSpeed = 8;

    /// <summary>The fraction of a flash's duration during which the bot sees nothing.</summary>
    private const float BlindShare = 0.55f;

    private readonly FlashbangEffect _flash = WeaponResources.LoadEffectParameters(WeaponId.GrenadeFlash).FlashbangEffect;
    private readonly float _flashRadius = WeaponResources.LoadEffectParameters(WeaponId.GrenadeFlash).Radius;
    private float _seenSince,
        _reaction,
        _lastSeenAt = float.NegativeInfinity,
        _nextCorrection,
        _blindUntil,
        _part;
    private Vector3 _error,
        _wantedError;
    private PlayerController? _viewer;

    public PlayerController? Enemy { get; private set; }

    /// <summary>Where the last visible enemy disappeared.</summary>
    public Vector3 LastSeen { get; private set; }
    public float SecondsSinceSeen => Time.Now - _lastSeenAt;

    public bool IsBlind => Time.Now < _blindUntil;

    /// <summary>Whether the bot has noticed an enemy. It stops and turns to them but cannot fire yet.</summary>
    public bool HasNoticed => Enemy != null && Time.Now - _seenSince > _reaction * StartleShare;

    /// <summary>Whether the reaction time is over, so that the bot may fire.</summary>
    public bool IsReady => Enemy != null && Time.Now - _seenSince > _reaction;

    /// <summary>The point at which the bot aims, near a visible part of the enemy.</summary>
    public Vector3 AimPoint
    {
        get
        {
            var target = Enemy!.Transform.Position + new Vector3(0, _part, 0);
            var degrees = skill.ErrorAfter(Time.Now - _seenSince - _reaction) * ScopeShare;
            return target + _error * (degrees * Maths.DegToRad * Vector3.Distance(_viewer!.Weaponry.CameraPosition, target));
        }
    }

    /// <summary>Through a scope or a red dot, players see their target larger, so their aiming error is smaller.</summary>
    private float ScopeShare => _viewer!.Weaponry.CurrentWeapon is ISightedGun { AimingSensitivity: { } share } ? share : 1;

    public void Forget() => (Enemy, _blindUntil, _lastSeenAt) = (null, 0, float.NegativeInfinity);

    public static bool IsEnemy(PlayerController own, PlayerController other) =>
        other is { IsInstantiated: true, IsDead: false, Owner: { } owner }
        && HitManager.Instance.CanDamage(own.Owner!, owner)
        && !owner.IsUntouchable(PhotonNetwork.time);

    /// <summary>Looks for the nearest visible enemy.</summary>
    public void Look(PlayerController own)
    {
        _viewer = own;
        var (nearest, least, part) = ((PlayerController?)null, float.MaxValue, 0f);
        if (!IsBlind)
            foreach (var other in PlayerManager.Instance.RemotePlayers)
            {
                if (!IsEnemy(own, other) || !IsInView(own, other))
                    continue;
                // Keep the current target unless another enemy is much nearer.
                var away = Vector3.Distance(other.Transform.Position, own.Transform.Position) * (other == Enemy ? 0.7f : 1);
                if (away < least && FindFreePart(own.Weaponry.CameraPosition, other) is { } free)
                    (nearest, least, part) = (other, away, free);
            }
        if (nearest != null)
            See(own, nearest, part);
        else if (Enemy != null && SecondsSinceSeen > Afterimage)
            Enemy = null;
    }

    private void See(PlayerController own, PlayerController enemy, float part)
    {
        if (enemy != Enemy)
        {
            // Expected enemies are noticed sooner. Distant ones and those at the edge of the view are noticed later.
            var isExpected = memory.FindEnemy(enemy.Transform.Position, within: 5, seconds: 4) != null;
            var away = Vector3.Distance(enemy.Transform.Position, own.Transform.Position);
            var readiness = isExpected || IsWatching(own, enemy) ? ReadyShare : 1;
            _reaction = skill.Reaction * Rand.Range(0.75f, 1.35f) * readiness * (1 + away / 60 + AngleTo(own, enemy) / 120);
            (Enemy, _seenSince) = (enemy, Time.Now);
        }
        (_lastSeenAt, LastSeen, _part) = (Time.Now, enemy.Transform.Position, part);
        memory.Note(enemy, LastSeen);
    }

    /// <summary>Whether the bot stands still and watches the corner from which the enemy comes.</summary>
    private static bool IsWatching(PlayerController own, PlayerController enemy) =>
        LevelWays.Flat(own.Movement.Velocity()) < StandingSpeed && AngleTo(own, enemy) < WatchedAngle;

    /// <summary>Updates the aiming error. Call this every frame.</summary>
    public void Steady()
    {
        if (Time.Now >= _nextCorrection)
        {
            _nextCorrection = Time.Now + Correction * Rand.Range(0.6f, 1.4f);
            _wantedError = new(Rand.Range(-1f, 1f), Rand.Range(-0.8f, 0.6f), Rand.Range(-1f, 1f));
        }
        _error = Maths.Lerp(_error, _wantedError, Time.Delta * HandSpeed);
    }

    private bool IsInView(PlayerController own, PlayerController other) =>
        other == Enemy || AngleTo(own, other) < skill.Settings.SightAngle;

    private static float AngleTo(PlayerController own, PlayerController other) =>
        Maths.Angle(own.Weaponry.CameraForward, other.Transform.Position + new Vector3(0, _parts[0], 0) - own.Weaponry.CameraPosition);

    /// <summary>Returns the height of the visible part above the enemy's feet, in metres, or null if none is visible.</summary>
    private static float? FindFreePart(Vector3 eye, PlayerController other)
    {
        var share = other.Movement.CurrentStateId() == MovementStateId.Crouch ? CrouchedShare : 1;
        foreach (var part in _parts)
            if (IsFree(eye, other.Transform.Position + new Vector3(0, part * share, 0)))
                return part * share;
        return null;
    }

    private static bool IsFree(Vector3 from, Vector3 to) =>
        !Physics.LineCast(from, to, out _, Layers.BulletLayerMask, triggers: false)
        && (Vector3.Distance(from, to) < SightInSmoke || !Physics.LineCast(from, to, out _, 1 << Layers.VisibilityObstrucor));

    void IGrenadeDetonationListener.OnGrenadeDetonatedEvent(GrenadeDetonatedEvent detonation)
    {
        if (detonation.weaponId == WeaponId.GrenadeSmoke)
            memory.NoteSmoke(detonation.position);
        if (detonation.weaponId != WeaponId.GrenadeFlash || PlayerManager.Instance.LocalPlayer is not { IsDead: false } viewer)
            return;
        var way = detonation.position - viewer.Weaponry.CameraPosition;
        if (way.Length() > _flashRadius || !IsFree(viewer.Weaponry.CameraPosition, detonation.position + new Vector3(0, 0.1f, 0)))
            return;
        var angle = Maths.Angle(viewer.Weaponry.CameraForward, way);
        if (Array.Find(_flash.CurvesByAngle, band => band.Angle >= angle) is not { } band)
            return;
        _blindUntil = Time.Now + band.Duration * BlindShare * _flash.DistanceMultiplierCurve.Evaluate(way.Length() / _flashRadius);
        Enemy = null;
    }
}
