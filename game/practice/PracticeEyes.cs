/*
 * Picks the nearest visible opponent and models how reaction and aim improve while that one stays
 * the target. Look has to be called repeatedly, since it alone finds an Enemy and refreshes the
 * times and the error from which IsReady and AimPoint are computed.
 */
using Korvanth.Vashmere.Core;
using Korvanth.Vashmere.Match;
using Korvanth.Vashmere.Player;

namespace Korvanth.Vashmere.Practice;

/// <summary>Whom a practice player sees, and how well he aims at him.</summary>
internal sealed class PracticeEyes
{
    private const float ChestHeight = 1.2f;
    private const float HeadHeight = 1.55f;
    private const float FirstError = 0.55f;
    private const float LastError = 0.14f;
    private const float SecondsToAim = 1.6f;

    private float _seenSince,
        _reaction,
        _lastSeenAt;
    /// <summary>
    /// A random offset, up to 1 per axis, drawn anew by each Look that sees someone.
    /// </summary>
    private Vector3 _error;

    public PlayerController? Enemy { get; private set; }

    /// <summary>Where one was last who is out of sight now: worth a look.</summary>
    public Vector3? LastSeen { get; set; }

    public bool HeldFire { get; set; }

    /// <summary>He has understood what he sees.</summary>
    public bool IsReady => Enemy != null && Time.Now - _seenSince > _reaction;

    /// <summary>
    /// Needs an Enemy; throws when there is none.
    /// </summary>
    public Vector3 AimPoint
    {
        get
        {
            // Grows from 0 to 1 over SecondsToAim: after 0.8 seconds it is 0.5, which scales the
            // error by 0.345.
            var practice = Math.Min(1, (Time.Now - _seenSince) / SecondsToAim);
            return Enemy!.Transform.Position + new Vector3(0, ChestHeight, 0) + _error * Maths.Lerp(FirstError, LastError, practice);
        }
    }

    public void Forget() => (Enemy, LastSeen) = (null, null);

    /// <summary>Looks about; the nearest in sight counts.</summary>
    public void Look(PlayerController own, float angle)
    {
        var eye = own.Weaponry.CameraPosition;
        var forward = own.Weaponry.CameraForward;
        PlayerController? nearest = null;
        var least = float.MaxValue;
        foreach (var other in PlayerManager.Instance.RemotePlayers)
        {
            if (other is not { IsInstantiated: true, IsDead: false, Owner: { } owner })
                continue;
            if (!HitManager.Instance.CanDamage(own.Owner!, owner) || owner.IsUntouchable(PhotonNetwork.time))
                continue;
            var to = other.Transform.Position + new Vector3(0, ChestHeight, 0) - eye;
            // The angle counts to each side of the view: 60 needs a dot product above 0.5. The
            // current enemy is exempt, so turning away does not lose him.
            var isBefore = other == Enemy || Vector3.Dot(Vector3.Normalize(to), forward) > MathF.Cos(angle * Maths.DegToRad);
            // The line casts come last, so they run only for candidates that could win.
            if (to.Length() < least && isBefore && Sees(eye, other))
                (nearest, least) = (other, to.Length());
        }
        if (nearest != null)
        {
            // Only a change of target restarts reaction and aim; a gap in sight of up to 0.4
            // seconds keeps both.
            if (nearest != Enemy)
                (Enemy, _seenSince, _reaction) = (nearest, Time.Now, Rand.Range(0.3f, 0.7f));
            (_lastSeenAt, _error) = (Time.Now, new(Rand.Range(-1f, 1f), Rand.Range(-1f, 1f), Rand.Range(-1f, 1f)));
        }
        else if (Enemy != null && Time.Now - _lastSeenAt > 0.4f)
            (LastSeen, Enemy) = (Enemy.Transform.Position, null);
    }

    private static bool Sees(Vector3 eye, PlayerController other)
    {
        var feet = other.Transform.Position;
        return IsFree(eye, feet + new Vector3(0, HeadHeight, 0)) || IsFree(eye, feet + new Vector3(0, ChestHeight, 0));
    }

    /// <summary>
    /// Both casts must hit nothing, so an object on the second layer alone blocks sight.
    /// </summary>
    private static bool IsFree(Vector3 from, Vector3 to) =>
        !Physics.LineCast(from, to, out _, Layers.UseBulletLayer ? Layers.bulletLayerMask : Layers.DefaultLayerMask, triggers: false)
        && !Physics.LineCast(from, to, out _, 1 << Layers.VisibilityObstrucor);
}
