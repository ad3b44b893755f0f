/*
 * Chooses on each UpdateView call which sight to show, from the current weapon's sight type and
 * aiming state. ShowCrosshair, ShowScope and ShowDot each call ShowOnly first, which sets the
 * opacity of the three sight groups so that at most one is visible, and then adjust their own
 * graphics. The crosshair and the scope follow the weapon's accuracy angle, while the dot follows
 * the progress of aiming.
 */
using Korvanth.Vashmere.Player;
using Korvanth.Vashmere.Weapons;

namespace Korvanth.Vashmere.Controls;

/// <summary>Shows what the player aims with: a crosshair that shows the weapon's spread, a red dot or a scope.</summary>
public sealed class AimView : HudComponentView
{
    private const float BlurLength = 1080;
    private const float FullAlpha = 255;

    /// <summary>An area as high as the screen.</summary>
    [Field]
    private CanvasRect _interactiveArea = null!;

    [Field]
    private Crosshair _crosshair = null!;

    [Field]
    private CanvasGroup _defaultSight = null!;

    [Field]
    private CanvasGroup _sniperSight = null!;

    [Field]
    private CanvasGroup _collimatorSight = null!;

    [Field]
    private CollimatorSightViewParams _collimatorSightViewParams = new();

    [Field]
    private Graphic[] _collimatorBackgrounds = [];

    [Field]
    private Graphic _collimatorSightPoint = null!;

    [Field]
    private Graphic _sniperCrossLineHor = null!;

    [Field]
    private Graphic _sniperCrossLineVer = null!;

    [Field]
    private CanvasRect _sniperCrossBlurHor = null!;

    [Field]
    private CanvasRect _sniperCrossBlurVer = null!;

    /// <summary>The sharpness of a scope's lines by the spread in degrees. The next curve is the width of their blur.</summary>
    [Field]
    private Curve _sniperCrossLineFadeCurve = new();

    [Field]
    private Curve _sniperCrossBlupShrinkCurve = new();

    [Field]
    private float _sniperCrossBlurWidth;

    private Camera? _camera;

    public void ApplyCrosshairSettings(CrosshairSettings settings) => _crosshair.ApplySettings(settings);

    public override void SetPlayer(PlayerController? player) { }

    public override void UpdateView(PlayerController player)
    {
        var weapon = player.Weaponry.CurrentWeapon;
        // Without a weapon, the sight that was shown last stays as it is.
        if (weapon == null)
            return;
        var accuracy = weapon.CreateAccuracyData().AccuracyAngle;
        // Weapons that are not guns get the crosshair too. A scope appears only once the state is
        // Aiming, but the red dot takes over from the crosshair as soon as the state leaves
        // NotAiming.
        if (weapon is not GunController gun || gun.Parameters.SightType == SightType.Default)
            ShowCrosshair(accuracy);
        else if (gun.Parameters.SightType == SightType.SniperScope)
            ShowScope(gun.Aim.curState == AimState.Aiming, accuracy);
        else if (gun.Aim.curState == AimState.NotAiming)
            ShowCrosshair(accuracy);
        else
            ShowDot(gun.Aim.curState, gun.Nearing.Progress);
    }

    /// <summary>
    /// Null hides all three sights.
    /// </summary>
    private void ShowOnly(CanvasGroup? sight)
    {
        _defaultSight.Alpha = sight == _defaultSight ? 1 : 0;
        _sniperSight.Alpha = sight == _sniperSight ? 1 : 0;
        _collimatorSight.Alpha = sight == _collimatorSight ? 1 : 0;
    }

    private void ShowCrosshair(float accuracy)
    {
        ShowOnly(_defaultSight);
        // A static crosshair is already visible here, and its arms stay where they were last
        // placed.
        if (!_crosshair.Settings.LineEnabled || !_crosshair.Settings.IsDynamic)
            return;
        if (_camera == null)
            _camera = Camera.Main;
        if (_camera == null)
            return;
        var eye = _camera.Transform;
        // Tilting the view direction by the accuracy angle gives the edge of the cone of fire.
        // Projecting a point in that direction takes the camera's field of view into account, and
        // subtracting 0.5, the centre of the viewport, leaves a fraction of the screen's height.
        var edge = Vector3.Transform(eye.Forward, Maths.AngleAxis(-accuracy, eye.Right));
        var height = _camera.WorldToViewport(eye.Position + edge).Y - 0.5f;
        // The crosshair may be scaled down on narrow screens.
        var shrunk = _crosshair.Transform.LocalScale.Y;
        // Dividing cancels the crosshair's own scale, so the arms still mark the true spread. With
        // an area 1080 high, a fraction of 0.05 and a scale of 0.5, the arms move 108 units, which
        // appear as 54.
        _crosshair.Spread(_interactiveArea.Rect.Height * height / shrunk);
    }

    private void ShowScope(bool isAiming, float accuracy)
    {
        // Until the aim is complete, a sniper rifle has no sight at all, not even the crosshair.
        ShowOnly(isAiming ? _sniperSight : null);
        if (!isAiming)
            return;
        var width = _sniperCrossBlurWidth * _sniperCrossBlupShrinkCurve.Evaluate(accuracy);
        _sniperCrossBlurHor.SizeDelta = _sniperCrossBlurVer.SizeDelta = new(width, BlurLength);
        // The horizontal line supplies the colour for both lines, so a different colour on the
        // vertical one would be overwritten.
        var color = _sniperCrossLineHor.Color.WithAlpha(_sniperCrossLineFadeCurve.Evaluate(accuracy));
        _sniperCrossLineHor.Color = _sniperCrossLineVer.Color = color;
    }

    private void ShowDot(AimState state, float progress)
    {
        ShowOnly(_collimatorSight);
        var view = _collimatorSightViewParams;
        switch (state)
        {
            case AimState.StartingAiming:
                Fade(view.BackgroundFadeInCurve.Evaluate(progress), view.SightPointFadeInCurve.Evaluate(progress));
                break;
            case AimState.FinishingAiming:
                Fade(view.BackgroundFadeOutCurve.Evaluate(progress), view.SightPointFadeInCurve.Evaluate(progress));
                break;
            // Full strength no longer depends on the progress or the curves.
            case AimState.Aiming:
                Fade(1, 1);
                break;
        }
    }

    private void Fade(float darkness, float dot)
    {
        // The configured opacity goes up to 255 but colours take 0 to 1. A darkness of 0.5 with a
        // setting of 102 gives 0.5 * 102 / 255 = 0.2.
        foreach (var background in _collimatorBackgrounds)
            background.Color = background.Color.WithAlpha(darkness * _collimatorSightViewParams.BackgroundAlpha / FullAlpha);
        _collimatorSightPoint.Color = _collimatorSightPoint.Color.WithAlpha(dot);
    }
}
