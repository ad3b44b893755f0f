/*
 * Places the camera that shows the first-person arms and weapon, one instance per app. Attach
 * hangs it under a player's holder and Detach releases it. In between, OnFrame sets its local
 * position and field of view from the arms' offset, or blends towards the sight's view if the
 * weapon has a collimator sight. The field of view type is cached and follows the settings through
 * an event.
 */
using Korvanth.Vashmere.Settings;
using Korvanth.Vashmere.Weapons;

namespace Korvanth.Vashmere.Player;

/// <summary>Draws the first-person arms and the weapon. This camera moves in front of them, which makes the arms seem to sway.</summary>
public sealed class PlayerFPSCamera : Component
{
    public const int StandardFov = 45;
    public const int ClassicFov = 36;

    private const float NearWithWeapon = 0.01f;

    /// <summary>A near plane so far away that neither the arms nor the weapon are drawn.</summary>
    private const float NearWithoutWeapon = 10;

    private static readonly PerApp<PlayerFPSCamera?> _instance = new();

    private readonly SightShake _shake = new();
    private PlayerController? _player;

    public static PlayerFPSCamera Instance
    {
        get
        {
            // The search includes inactive objects because Detach and HideWeaponView disable this
            // component. After OnDestroyed has cleared the value, the next access searches again.
            if (_instance.Value == null)
                _instance.Value = Scenes.FindFirst<PlayerFPSCamera>(inactive: true);
            return _instance.Value != null ? _instance.Value : throw new InvalidOperationException("PlayerFPSCamera not found");
        }
    }

    /// <summary>The field of view in the player's settings, or the standard one if there are no settings.</summary>
    public static FieldOfViewType CurrentFovType =>
        GameSettingsManager.HasInstance ? GameSettingsManager.Instance.Settings.FieldOfViewType : FieldOfViewType.Standard;

    public Camera Camera { get; private set; } = null!;

    /// <summary>Null while no first-person arms are shown.</summary>
    public PlayerController? Player => _player;
    public FieldOfViewType FovType { get; private set; }

    /// <summary>The field of view while not aiming, in degrees.</summary>
    private int BaseFov => FovType == FieldOfViewType.Standard ? StandardFov : ClassicFov;

    protected override void OnCreated()
    {
        Camera = this.GetRequireComponent<Camera>();
        _instance.Value = this;
    }

    protected override void OnStarted()
    {
        FovType = CurrentFovType;
        if (GameSettingsManager.HasInstance)
            GameSettingsManager.Instance.SettingsChanged += OnSettingsChanged;
    }

    protected override void OnDestroyed()
    {
        _instance.Value = null;
        if (GameSettingsManager.HasInstance)
            GameSettingsManager.Instance.SettingsChanged -= OnSettingsChanged;
    }

    private void OnSettingsChanged(GameSettings settings)
    {
        // The event passes the whole settings object, so changes to other settings must not make
        // the player retake the weapon.
        if (settings.FieldOfViewType == FovType)
            return;
        FovType = settings.FieldOfViewType;
        if (_player != null && _player.IsMine)
            _player.Weaponry.RetakeCurrent(); // its position depends on the field of view
    }

    public void Attach(PlayerController player, Transform holder)
    {
        // Detaching first lets the previous player drop its reference to this camera. It must
        // happen before the new player is stored, because Detach sets the field to null and
        // disables the component.
        if (_player != null)
            Detach();
        _player = player;
        Transform.SetParent(holder, keepWorld: false);
        Transform.SetLocal(Vector3.Zero, Quaternion.Identity);
        // The shake starts from the angles under the new holder, so the parent and local pose have
        // to be set first.
        _shake.Begin(Transform.EulerAngles);
        Enabled = true;
    }

    /// <summary>
    /// Works without a player too: the camera is still unparented and disabled.
    /// </summary>
    public void Detach()
    {
        Transform.SetParent(null, keepWorld: true);
        Enabled = false;
        if (_player != null)
            _player.ClearFpsCamera();
        _player = null;
    }

    /// <summary>
    /// Attach enables the component but leaves the near plane alone, so this call is what restores
    /// it after HideWeaponView.
    /// </summary>
    public void ShowWeaponView()
    {
        Camera.Near = NearWithWeapon;
        Enabled = true;
    }

    public void HideWeaponView()
    {
        Camera.Near = NearWithoutWeapon;
        Enabled = false;
    }

    protected override void OnFrame()
    {
        var weapon = _player != null ? _player.Weaponry.CurrentWeapon : null;
        if (weapon == null || weapon.GetWeaponType() is WeaponType.None or WeaponType.DefuseKit)
        {
            // Without a drawable weapon the camera returns to the holder's origin, which clears
            // any offset left by the last one.
            Transform.SetLocal(Vector3.Zero, Quaternion.Identity);
            Camera.FieldOfView = BaseFov;
            return;
        }
        // A weapon was found, so the player cannot be null here.
        var arms = _player!.ArmsAnimation.ArmsOffset;
        if (weapon is ISightedGun { HasCollimatorSight: true } gun)
            LookThroughSight(gun, arms);
        else
        {
            Transform.SetLocal(arms.pos, Maths.Euler(arms.rot));
            Camera.FieldOfView = BaseFov;
        }
    }

    private void LookThroughSight(ISightedGun gun, TransformTR arms)
    {
        var speed = _player!.Movement.TranslationData.HorizontalSpeed();
        // Runs before SetLocal, so the angles still include the local rotation set earlier.
        var shake = _shake.Next(gun, speed, Transform.EulerAngles, Time.Delta);
        var (view, nearing) = (gun.SightView, gun.Nearing);
        var isLeaving = nearing.State == SightNearingState.Default;
        var near = Read(view.CameraTRNearingCurve);
        var place = FovType == FieldOfViewType.Classic ? view.CameraNrearedTRClassic : view.CameraNrearedTR;
        // At near 0 the camera sits at the arms' offset, at 1 at the sight's place. The shake is
        // inside the blend, so it fades in along with the sight.
        Transform.SetLocal(Maths.Lerp(arms.pos, place.pos + shake, near), Maths.Euler(Maths.Lerp(arms.rot, place.rot, near)));
        Camera.FieldOfView = Maths.Lerp(BaseFov, view.AimingFov, Read(view.CameraFovNearingCurve));

        // Leaving plays the curve mirrored. For a curve that squares its input, progress 0.25
        // gives 0.0625 on the way in, but 1 - 0.75² = 0.4375 on the way out.
        float Read(Curve curve) => isLeaving ? 1 - curve.Evaluate(1 - nearing.Progress) : curve.Evaluate(nearing.Progress);
    }
}
