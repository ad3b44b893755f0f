using Korvanth.Vashmere.Player;

namespace Korvanth.Vashmere.Cameras;

/// <summary>The camera after the player's death: it shows the falling body and then turns to the killer.</summary>
public sealed class KillCamera : Component
{
    public PlayerDieEffect DieEffect { get; private set; } = null!;
    public PlayerFocusEffect FocusEffect { get; private set; } = null!;

    protected override void OnCreated() => (DieEffect, FocusEffect) = (AddComponent<PlayerDieEffect>(), AddComponent<PlayerFocusEffect>());
}

/// <summary>Moves the match's camera for some time. Meanwhile the camera is attached to the effect's own object.</summary>
public abstract class CameraEffect : Component
{
    /// <summary>The distance of the camera from walls, in metres. The flowers below windows fit into it.</summary>
    private const float WallGap = 0.5f;

    protected Transform Carrier { get; private set; } = null!;

    protected override void OnCreated() => Carrier = new SceneObject($"{GetType().Name}Helper").Transform;

    /// <summary>Attaches the camera to this effect. If another effect has it, that one returns it first.</summary>
    protected void TakeCamera(bool keepWorld)
    {
        Transform.SetParent(Carrier, keepWorld);
        if (!keepWorld)
            Transform.SetLocal(Vector3.Zero, Quaternion.Identity);
    }

    /// <summary>Returns the place at this distance, or the one in front of the first wall on the way.</summary>
    /// <param name="least">The smallest distance, even if a wall is nearer.</param>
    protected static Vector3 KeepInSight(Vector3 from, Vector3 way, float distance, float least = 0) =>
        Physics.RayCast(from, way, out var wall, distance + WallGap, Layers.DefaultLayerMask)
            ? from + way * Math.Max(least, wall.Distance - WallGap)
            : from + way * distance;
}

public sealed class PlayerDieEffectParameters : DataAsset
{
    /// <summary>The camera's first position relative to the hip. z points to the killer.</summary>
    [Field]
    private Vector3 _initialOffset;

    /// <summary>The height above the hip, in metres. This and the next two curves depend on the progress of the effect.</summary>
    [Field]
    private Curve _yAxisProjectionCurve = Curve.One;

    /// <summary>The distance by which the camera moves away from the killer, in metres.</summary>
    [Field]
    private Curve _distancingCurve = Curve.One;

    /// <summary>The downward tilt in degrees.</summary>
    [Field]
    private Curve _xAxisRotationCurve = Curve.One;

    /// <summary>In seconds.</summary>
    [Field]
    private float _effectDuration = 1;

    public Vector3 InitialOffset => _initialOffset;
    public Curve Height => _yAxisProjectionCurve;
    public Curve Distance => _distancingCurve;
    public Curve Pitch => _xAxisRotationCurve;
    public float Duration => _effectDuration;
}

/// <summary>Jolts the camera, and moves it out of the falling body and away from the killer.</summary>
public sealed class PlayerDieEffect : CameraEffect
{
    /// <summary>The speed with which the camera follows the body.</summary>
    private const float FollowSpeed = 20;

    private PlayerDieEffectParameters _parameters = null!;
    private CameraAnimationController _animation = null!;

    protected override void OnCreated()
    {
        base.OnCreated();
        _parameters = ResourceLoader.Load<PlayerDieEffectParameters>("Camera/PlayerDieEffectParameters");
        _animation = this.GetRequireComponent<CameraAnimationController>();
    }

    public IEnumerator Play(BipedMap character, Transform killerTransform)
    {
        ArgumentNullException.ThrowIfNull(character);
        ArgumentNullException.ThrowIfNull(killerTransform);
        var hip = character.Hip!;
        var away = hip.Position - killerTransform.Position;
        away = away with { Y = 0 };
        away = away.Length() > 0 ? Vector3.Normalize(away) : hip.Forward;
        TakeCamera(keepWorld: false);
        var ahead = Carrier.Rotation = Maths.LookRotation(-away);
        _animation.EnableAnimator();
        _animation.PlayDieEffect();
        var followed = hip.Position;
        Carrier.Position = followed + Vector3.Transform(_parameters.InitialOffset, Carrier.Rotation);
        var (start, last) = (Time.Now, Time.Now);
        while (Time.Now - start is var elapsed && elapsed < _parameters.Duration)
        {
            yield return Wait.Step;
            followed = Vector3.Lerp(followed, hip.Position, Math.Min(1, FollowSpeed * (Time.Now - last)));
            last = Time.Now;
            var share = elapsed / _parameters.Duration;
            Carrier.Rotation = ahead * Maths.Euler(_parameters.Pitch.Evaluate(share), 0, 0);
            // Move up first and then back, so that the camera stays above the body if there is a wall behind it.
            var above = KeepInSight(followed, Vector3.UnitY, _parameters.Height.Evaluate(share));
            Carrier.Position = KeepInSight(above, away, _parameters.Distance.Evaluate(share));
        }
        // The next life may have begun, and its hits must shake the camera.
        if (Transform.Parent == Carrier)
            _animation.DisableAnimator();
    }
}

public sealed class PlayerFocusEffectParameters : DataAsset
{
    /// <summary>The distance from the killer's face at which the camera stops, in metres.</summary>
    [Field]
    private float _characterForwardOffset;

    /// <summary>The height above the killer's feet at which the camera looks, in metres.</summary>
    [Field]
    private float _characterHeightOffset;

    /// <summary>The progress of the movement over time, both from 0 to 1.</summary>
    [Field]
    private Curve _distancingCurve = Curve.One;

    /// <summary>The duration in seconds by the distance in metres.</summary>
    [Field]
    private Curve _durationCurve = Curve.One;

    /// <summary>How far the camera has turned to the killer over time, both from 0 to 1.</summary>
    [Field]
    private Curve _cameraLocalAnglesCorrectingCurve = Curve.One;

    [Field]
    private string _soundEvent = "";

    public float StopDistance => _characterForwardOffset;
    public float Height => _characterHeightOffset;
    public Curve Way => _distancingCurve;
    public Curve Duration => _durationCurve;
    public Curve Turning => _cameraLocalAnglesCorrectingCurve;
    public string SoundEvent => _soundEvent;
}

/// <summary>Moves the camera to the killer. At the end it stands still.</summary>
public sealed class PlayerFocusEffect : CameraEffect
{
    private const float TurnSpeed = 15;

    /// <summary>The smallest distance from the killer's face, in metres.</summary>
    private const float LeastDistance = 1.1f;

    /// <summary>Other players who are nearer to the camera, in metres, are not in the killer's picture.</summary>
    private const float Elbowroom = 1;

    private PlayerFocusEffectParameters _parameters = null!;
    private Camera _camera = null!;
    private Texture _screenshot = null!;

    protected override void OnCreated()
    {
        base.OnCreated();
        _parameters = ResourceLoader.Load<PlayerFocusEffectParameters>("Camera/PlayerFocusEffectParameters");
        _camera = this.GetRequireComponent<Camera>();
        _screenshot = CreateScreenshot();
    }

    private static Texture CreateScreenshot() => new(Screen.Width, Screen.Height) { HasMipmaps = false, Repeats = false };

    protected override void OnDestroyed() => Destroy(_screenshot);

    public IEnumerator Play(Transform characterTransform, RawImage screenshotBackground)
    {
        ArgumentNullException.ThrowIfNull(characterTransform);
        ArgumentNullException.ThrowIfNull(screenshotBackground);
        var from = Transform.Position;
        Carrier.Position = from;
        Carrier.LookAt(characterTransform.Position);
        TakeCamera(keepWorld: true);
        var angles = Transform.LocalEulerAngles;
        var duration = _parameters.Duration.Evaluate(Vector3.Distance(from, characterTransform.Position));
        SoundManager.Instance.PlayOneShot(_parameters.SoundEvent);
        var start = Time.Now;
        while (Time.Now - start is var elapsed && elapsed <= duration && characterTransform != null)
        {
            Fly(from, characterTransform.Position + Vector3.UnitY * _parameters.Height, elapsed / duration);
            Transform.LocalEulerAngles = MathUtils.LerpAngles(angles, Vector3.Zero, _parameters.Turning.Evaluate(elapsed / duration));
            yield return null;
        }
        if (characterTransform != null)
            Fly(from, characterTransform.Position + Vector3.UnitY * _parameters.Height, share: 1);
        var hidden = GetPlayersAtCamera(characterTransform);
        foreach (var part in hidden)
            part.Enabled = false;
        TakePicture();
        foreach (var part in hidden)
            part.Enabled = true;
        screenshotBackground.Texture = _screenshot;
        screenshotBackground.SceneObject.SetActive(true);
        screenshotBackground.Enabled = true;
    }

    private void Fly(Vector3 from, Vector3 face, float share)
    {
        var stop = KeepInSight(face, Vector3.Normalize(Carrier.Position - face), _parameters.StopDistance, LeastDistance);
        Carrier.Position = Vector3.Lerp(from, stop, _parameters.Way.Evaluate(share));
        var look = Maths.LookRotation(face - Carrier.Position);
        // At the end the camera looks straight at the killer, however fast they move.
        Carrier.Rotation = Quaternion.Lerp(Carrier.Rotation, look, Math.Clamp(TurnSpeed * Time.Delta, MathF.Pow(share, 4), 1));
    }

    /// <summary>Others who stand so near that the camera would look into them. That happens in fights with knives.</summary>
    private Renderer[] GetPlayersAtCamera(Transform? killer) =>
        [
            .. PlayerManager
                .Instance.Players.Where(player => player.Transform != killer && IsAtCamera(player.Transform.Position))
                .SelectMany(player => player.GetComponentsInChildren<Renderer>())
                .Where(part => part.Enabled),
        ];

    private bool IsAtCamera(Vector3 feet) => Vector3.Distance(feet with { Y = 0 }, Transform.Position with { Y = 0 }) < Elbowroom;

    private void TakePicture()
    {
        if ((_screenshot.Width, _screenshot.Height) != (Screen.Width, Screen.Height))
        {
            Destroy(_screenshot);
            _screenshot = CreateScreenshot();
        }
        var picture = RenderTarget.Get(_screenshot.Width, _screenshot.Height, depth: true);
        _camera.Target = picture;
        _camera.Render();
        _camera.Target = null;
        picture.ReadPixels(_screenshot);
        picture.Release();
    }
}
