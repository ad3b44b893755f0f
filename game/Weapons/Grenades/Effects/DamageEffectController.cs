/*
 * Fades a picture by moving _progress along a curve until it passes 1. Play sets the start and
 * shows the picture, OnFrame moves it on, and Stop returns the effect to its pool.
 */
using Korvanth.Vashmere.Player;

namespace Korvanth.Vashmere.Weapons;

/// <summary>Shows fire on the screen of a player who is damaged by an explosion.</summary>
public sealed class DamageEffectController : GrenadeEffectController
{
    private float _progress;

    public override void Init(GrenadeEffectEmitter emitter, WeaponId kind, GrenadeEffectParameters parameters)
    {
        base.Init(emitter, kind, parameters);
        Image.Texture = Parameters.DamageEffect.Texture;
    }

    public override void Play(Vector3 position, PlayerController? viewer)
    {
        // At 5 m with a radius of 20 m the effect starts at 0.25, so only three quarters of
        // Duration remain. Beyond the radius it starts above 1 and ends with its first frame.
        _progress = Vector3.Distance(PlayerMainCamera.Instance.CachedTransform.Position, position) / Parameters.Radius;
        SceneObject.SetActive(true);
        Fade();
    }

    protected override void OnFrame()
    {
        Fade();
        _progress += Time.Delta / Parameters.DamageEffect.Duration;
        if (_progress > 1)
            Stop();
    }

    private void Fade() => Image.Color = Image.Color.WithAlpha(Parameters.DamageEffect.DistanceCurve.Evaluate(_progress));
}
