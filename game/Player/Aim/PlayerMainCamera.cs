using Korvanth.Vashmere.Cameras;

namespace Korvanth.Vashmere.Player;

/// <summary>The main camera while it shows a player's view.</summary>
[Needs(typeof(CameraAnimationController))]
public sealed class PlayerMainCamera : Component
{
    private static readonly PerApp<PlayerMainCamera?> _instance = new();

    private CameraAnimationController _animation = null!;
    private CameraScopeZoomer? _zoomer;
    private PlayerController? _player;
    private Transform? _transform;

    /// <summary>Whether there is a main camera. Bots have none.</summary>
    public static bool HasInstance => _instance.Value != null;

    public static PlayerMainCamera Instance
    {
        get
        {
            if (_instance.Value == null)
                _instance.Value = Scenes.FindFirst<PlayerMainCamera>();
            return _instance.Value != null ? _instance.Value : throw new InvalidOperationException("PlayerMainCamera not found");
        }
    }

    public Camera Camera { get; private set; } = null!;
    public PlayerController? Player => _player;
    public bool HasPlayer => _player != null;
    public Transform CachedTransform => _transform != null ? _transform : _transform = Transform;

    protected override void OnCreated()
    {
        _instance.Value = this;
        _animation = this.GetRequireComponent<CameraAnimationController>();
        _zoomer = GetComponent<CameraScopeZoomer>();
        Camera = this.GetRequireComponent<Camera>();
        _animation.DisableAnimator();
    }

    protected override void OnDestroyed() => _instance.Value = null;

    public void Attach(PlayerController player, Transform holder)
    {
        if (_player != null)
            Detach();
        _player = player;
        Transform.SetParent(holder, keepWorld: false);
        Transform.SetLocal(Vector3.Zero, Quaternion.Identity);
        _animation.EnableAnimator();
        Follow(player);
    }

    /// <summary>Detaches the camera from the player. It stays where it is.</summary>
    public void Detach()
    {
        Transform.SetParent(null, keepWorld: true);
        if (_player != null)
            _player.ClearMainCamera();
        _player = null;
        _animation.DisableAnimator();
        Follow(null);
    }

    /// <summary>Follows a player, including the zoom of their scope.</summary>
    private void Follow(PlayerController? player)
    {
        if (_zoomer != null)
            _zoomer.SetPlayer(player);
    }

    public bool IsWatching(int actorId) => _player != null && _player.OwnerActorId == actorId;

    public bool IsWithin(Vector3 position, float distance) =>
        Vector3.DistanceSquared(CachedTransform.Position, position) < distance * distance;

    /// <summary>Whether the player can hear a sound. A camera without a player hears everything.</summary>
    public bool CanHear(Vector3 position) => _player == null || _player.GetController<PlayerSoundController>().CanHear(position);

    /// <param name="direction">The direction of the shot in the world.</param>
    public void PlayHitShake(Vector3 direction)
    {
        if (_player == null)
            return;
        _animation.PlayHitShake(Side(direction, _player.Transform.Forward));
    }

    /// <summary>Returns where a shot came from: 0 is the front, 1 the right, 2 the back, 3 the left.</summary>
    internal static int Side(Vector3 shot, Vector3 ahead) =>
        MathUtils.SignedAngle(-shot with { Y = 0 }, ahead with { Y = 0 }, Vector3.UnitY) switch
        {
            > -45 and <= 45 => 0,
            > 45 and <= 135 => 1,
            < -135 or > 135 => 2,
            _ => 3,
        };

    public void PlayGrenadeExplosionShake()
    {
        if (_player != null)
            _animation.PlayGrenadeExplosion();
    }

    public void PlayBombExplosionShake()
    {
        if (_player != null)
            _animation.PlayBombExplosion();
    }
}
