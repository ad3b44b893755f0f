/*
 * Sets the camera's field of view every frame from the sight type and aim state of the player's
 * current gun. Sniper scopes and collimator sights zoom gradually through Approach, while every
 * other combination goes to Reset, which restores the normal view at once. SetPlayer also resets,
 * so no zoom carries over from the previous player.
 */
using Korvanth.Vashmere.Player;
using Korvanth.Vashmere.Weapons;

namespace Korvanth.Vashmere.Cameras;

/// <summary>Zooms the camera in while its player aims through a sight.</summary>
public sealed class CameraScopeZoomer : Component
{
    private const float ZoomedFov = 20;

    /// <summary>The speed of the zoom per second, as a fraction of the remaining difference.</summary>
    private const float ScopeSpeed = 20;
    private const float CollimatorSpeed = 17;

    /// <summary>The field of view while not aiming, in degrees.</summary>
    [Field]
    private float _fov = 60;

    private Camera _camera = null!;
    private PlayerController? _player;

    protected override void OnCreated()
    {
        _camera = this.GetRequireComponent<Camera>();
        Reset();
    }

    public void SetPlayer(PlayerController? player)
    {
        _player = player;
        Reset();
    }

    protected override void OnFrame()
    {
        var gun = _player != null ? _player.Weaponry.CurrentWeapon as GunController : null;
        switch (gun == null ? default : (gun.Parameters.SightType, gun.Aim.curState))
        {
            // A scope zooms only once aiming is complete, and the view jumps back as soon as that
            // state ends.
            case (SightType.SniperScope, AimState.Aiming):
                ZoomIn(ScopeSpeed);
                break;
            case (SightType.CollimatorSight, AimState.Aiming or AimState.StartingAiming):
                ZoomIn(CollimatorSpeed);
                break;
            case (SightType.CollimatorSight, AimState.FinishingAiming):
                ZoomOut();
                break;
            default:
                Reset();
                break;
        }
    }

    private void ZoomIn(float speed) => Approach(ZoomedFov, speed);

    private void ZoomOut() => Approach(_fov, ScopeSpeed);

    private void Approach(float fov, float speed)
    {
        // Each frame covers a share of the remaining difference: from 60 towards 20 at speed 20
        // and a 0.01 s frame, the share is 0.2, giving 52, then 45.6.
        if (Math.Abs(_camera.FieldOfView - fov) > 0.01f)
            _camera.FieldOfView = Maths.Lerp(_camera.FieldOfView, fov, Time.Delta * speed);
    }

    public void Reset()
    {
        // The tolerance is tighter than in Approach, so this also removes the remainder of up to
        // 0.01 degrees that a zoom out leaves.
        if (Math.Abs(_camera.FieldOfView - _fov) > 0.001f)
            _camera.FieldOfView = _fov;
    }
}
