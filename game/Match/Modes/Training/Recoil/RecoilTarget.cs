using Korvanth.Vashmere.Player;
using Korvanth.Vashmere.Weapons;

namespace Korvanth.Vashmere.Match.Training;

/// <summary>
/// A wall that shows hits. It slides sideways to stay in front of the player, but not while a player is in its way or behind it.
/// </summary>
public sealed class RecoilTarget : Component
{
    /// <summary>The space that must be free on both sides, in metres.</summary>
    private const float FreeBeside = 0.5f;

    [Field]
    private Transform _maxXAnchor = null!;

    [Field]
    private Transform _minXAnchor = null!;

    /// <summary>The front side, which receives the hits.</summary>
    [Field]
    private SurfaceMarkTrigger _recoilScreen = null!;

    /// <summary>The sound of the movement. It plays all the time, and its volume depends on the speed.</summary>
    [Field]
    private string _moveSound = "";

    /// <summary>The progress of the movement over time.</summary>
    [Field]
    private Curve _targetReachCurve = Curve.One;

    /// <summary>The duration of the movement in seconds by its distance in metres.</summary>
    [Field]
    private Curve _targetReachDurationCurve = Curve.One;

    private AudioInstance? _sound;
    private Routine? _follow;
    private bool _isPlayerInside;
    private float _lastX;

    public Action<RayHit>? OnHitEvent { get; set; }

    private bool IsStopped => _follow == null;

    public void Init()
    {
        _recoilScreen.OnHit = (hit, _, _) => OnHitEvent?.Invoke(hit);
        if (_moveSound.Length == 0)
            return;
        _sound = Audio.Create(_moveSound);
        PlaySpeed(0);
        _sound.Start();
    }

    protected override void OnDestroyed()
    {
        _sound?.StopNow();
        _sound?.Release();
    }

    public void MoveTo()
    {
        StopRoutine(_follow);
        _lastX = Transform.Position.X;
        _follow = StartRoutine(Follow());
    }

    public void Stop()
    {
        StopRoutine(_follow);
        _follow = null;
        PlaySpeed(0);
    }

    protected override void OnPhysicsStep()
    {
        if (IsStopped)
            return;
        var box = this.GetRequireComponent<BoxCollider>();
        var around = Physics.OverlapBox(Transform.Position + box.Center, box.Size / 2 + new Vector3(FreeBeside, 0, 0), -1);
        _isPlayerInside = Array.Exists(around, collider => collider is CharacterCapsule);
    }

    protected override void OnFrame()
    {
        if (IsStopped)
            return;
        var x = Transform.Position.X;
        PlaySpeed(MathF.Abs(x - _lastX) / MathF.Max(Time.UnscaledDelta, 0.001f));
        _lastX = x;
    }

    private void PlaySpeed(float speed)
    {
        _sound?.SetPosition(Transform.Position);
        _sound?.Set(SoundParameters.WallSpeed, speed);
    }

    private IEnumerator Follow()
    {
        var (start, began, duration) = (Transform.Position, Time.Now, -1f);
        while (true)
        {
            if (PlayerManager.Instance.LocalPlayer.IfAlive() is { } player && !_isPlayerInside && player.Transform.Position.Z >= start.Z)
            {
                var x = Math.Clamp(player.Transform.Position.X, _minXAnchor.Position.X, _maxXAnchor.Position.X);
                if (duration < 0)
                    duration = _targetReachDurationCurve.Evaluate(MathF.Abs(x - start.X));
                var share = duration > 0 ? _targetReachCurve.Evaluate((Time.Now - began) / duration) : 1;
                Transform.Position = start with { X = float.Lerp(start.X, x, Math.Clamp(share, 0, 1)) };
            }
            yield return null;
        }
    }
}
