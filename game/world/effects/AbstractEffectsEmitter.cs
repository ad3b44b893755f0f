using Korvanth.Vashmere.Settings;

namespace Korvanth.Vashmere.Effects;

/// <summary>Plays one kind of short effect for a whole scene. Whatever it needs is built before, as much as the detail of effects allows.</summary>
public abstract class AbstractEffectsEmitter<T> : LazySingleton<T>
    where T : AbstractEffectsEmitter<T>
{
    private EffectDetails? _effectDetails;

    public virtual void Initialize(EffectDetails effectDetails)
    {
        ArgumentNullException.ThrowIfNull(effectDetails);
        var isFirst = _effectDetails == null;
        _effectDetails = effectDetails;
        ApplyEffectDetail(VideoSettingsManager.Instance.EffectDetail);
        if (isFirst)
            VideoSettingsManager.Instance.EffectDetailChanged += OnEffectDetailChanged;
    }

    protected virtual void ApplyEffectDetail(QualityLvl level) => SetPoolSize(_effectDetails!.GetCountForLevel(level));

    /// <summary>Builds everything for so many.</summary>
    protected abstract void SetPoolSize(int count);

    protected abstract void DestroyAll();

    private void OnEffectDetailChanged()
    {
        DestroyAll();
        ApplyEffectDetail(VideoSettingsManager.Instance.EffectDetail);
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        if (_effectDetails != null && VideoSettingsManager.HasInstance)
            VideoSettingsManager.Instance.EffectDetailChanged -= OnEffectDetailChanged;
    }
}
