/*
 * Covers the view with a white image and a frozen picture, which fade together. Play asks Begin
 * whether the viewer sees the flash and how strongly, then CaptureScreen takes the picture. From
 * then on OnFrame advances _progress and Fade derives both opacities from it. Stop hides both
 * images, forgets the curve and returns the effect to its pool.
 */
using Korvanth.Vashmere.Player;

namespace Korvanth.Vashmere.Weapons;

/// <summary>Blinds a player who has seen a flash. The screen turns white, then shows a frozen picture, then the game again.</summary>
public sealed class FlashbangEffectController : GrenadeEffectController
{
    /// <summary>The afterimage is smaller than the screen by this factor.</summary>
    private const int Reduction = 4;

    /// <summary>
    /// Chosen by Begin and cleared by Stop. OnFrame and Fade rely on it, so it must be set while
    /// the effect is active.
    /// </summary>
    private CurveByAngle? _activeCurve;
    private float _distanceFactor;
    private float _progress;
    private Texture _screenShotTexture = null!;
    private RawImage _screenShotImage = null!;

    private FlashbangEffect Flash => Parameters.FlashbangEffect;

    public override void Init(GrenadeEffectEmitter emitter, WeaponId kind, GrenadeEffectParameters parameters)
    {
        base.Init(emitter, kind, parameters);
        Image.Texture = Flash.Texture;
        CreateScreenShotImage();
    }

    private void CreateScreenShotImage()
    {
        var o = new SceneObject("ScreenShot");
        // A sibling of this object, not a child, so it is not hidden along with it. CaptureScreen
        // shows it and Stop hides it.
        o.Transform.SetParent(Transform.Parent, keepWorld: false);
        o.Transform.SetFirst();
        _screenShotImage = AddFullScreenImage(o);
        _screenShotTexture = new Texture(Screen.Width / Reduction, Screen.Height / Reduction) { HasMipmaps = false };
        _screenShotImage.Texture = _screenShotTexture;
        o.SetActive(false);
    }

    public override void Play(Vector3 position, PlayerController? viewer)
    {
        if (viewer == null || viewer.MainCamera == null || !Begin(position, viewer, viewer.MainCamera))
        {
            // The effect was still waiting and shows nothing, so return it to the pool.
            if (!IsVisible)
                Stop();
            // An effect that was already running, reused because the pool was empty, goes on
            // fading from its earlier flash.
            return;
        }
        _progress = 0;
        Image.Texture = Flash.Texture;
        SceneObject.SetActive(true);
        CaptureScreen(viewer.MainCamera.Camera);
        Fade();
    }

    /// <summary>Returns false if the player does not see the flash.</summary>
    private bool Begin(Vector3 position, PlayerController viewer, PlayerMainCamera eye)
    {
        var way = position - eye.CachedTransform.Position;
        if (way.Length() > Parameters.Radius || !HasLineOfSight(position, viewer))
            return false;
        var angle = Maths.Angle(eye.CachedTransform.Forward, way);
        // The bands are sorted, so the first match is the narrowest. With bands of 30, 90 and 180
        // degrees, an angle of 50 takes the 90 band. If none is wide enough, a running effect
        // keeps its curve, while a waiting one has null and shows nothing.
        _activeCurve = Array.Find(Flash.CurvesByAngle, band => band.Angle >= angle) ?? _activeCurve;
        _distanceFactor = Flash.DistanceMultiplierCurve.Evaluate(way.Length() / Parameters.Radius);
        return _activeCurve != null;
    }

    private static bool HasLineOfSight(Vector3 position, PlayerController viewer)
    {
        // One unobstructed point on the player is enough to be blinded.
        foreach (var point in viewer.Occlusion.GetTestPoints(position))
            if (!Physics.LineCast(position, point, out _, Layers.BulletLayerMask))
                return true;
        return false;
    }

    private void CaptureScreen(Camera camera)
    {
        var target = RenderTarget.Get(_screenShotTexture.Width, _screenShotTexture.Height, depth: true);
        var before = camera.Target;
        // Render one extra picture into the small target. The old target must be put back, or the
        // camera would go on drawing into this one.
        camera.Target = target;
        camera.Render();
        camera.Target = before;
        target.ReadPixels(_screenShotTexture);
        target.Release();
        _screenShotTexture.Apply();
        _screenShotImage.SceneObject.SetActive(true);
    }

    protected override void OnFrame()
    {
        Fade();
        _progress += Time.Delta / _activeCurve!.Duration;
        if (_progress > 1)
            Stop();
    }

    private void Fade()
    {
        // A curve value of 0.8 and a distance factor of 0.5 give a white of 0.4. With a multiplier
        // of 3 the afterimage would be 1.2, so it is capped at 1.
        var strength = _activeCurve!.Curve.Evaluate(_progress) * _distanceFactor;
        Image.Color = Image.Color.WithAlpha(strength);
        _screenShotImage.Color = Image.Color.WithAlpha(Math.Min(strength * Flash.ScreenShotMultiplier, 1));
    }

    /// <summary>
    /// Clearing the curve matters for the next use: otherwise Begin could fall back on the band of
    /// an earlier flash.
    /// </summary>
    public override void Stop()
    {
        base.Stop();
        (_activeCurve, _distanceFactor) = (null, 0);
        _screenShotImage.SceneObject.SetActive(false);
    }
}
