/*
 * Plays or stops the particle effect on its own object according to the effects setting, once on
 * creation and again at each change until it is destroyed.
 */
using Korvanth.Vashmere.Settings;

namespace Korvanth.Vashmere.Effects;

/// <summary>Leaves that fall from a tree. They are shown only if the graphics settings allow it.</summary>
public sealed class FallingLeavesEmmiter : Component
{
    private ParticleEffect _particles = null!;

    protected override void OnCreated()
    {
        _particles = this.GetRequireComponent<ParticleEffect>();
        // Comes before the first use of VideoSettingsManager below.
        SettingsManager.EnsureCreated();
        VideoSettingsManager.Instance.EffectDetailChanged += UpdatePlayState;
        UpdatePlayState();
    }

    private void UpdatePlayState()
    {
        // Low and VeryLow stop the leaves. A change from Medium to High leaves a running effect
        // alone.
        if (VideoSettingsManager.Instance.EffectDetail is QualityLvl.Low or QualityLvl.VeryLow)
            _particles.Stop();
        else if (!_particles.IsPlaying)
            _particles.Play();
    }

    protected override void OnDestroyed()
    {
        if (VideoSettingsManager.HasInstance)
            VideoSettingsManager.Instance.EffectDetailChanged -= UpdatePlayState;
    }
}
