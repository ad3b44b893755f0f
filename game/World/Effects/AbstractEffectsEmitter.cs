using Korvanth.Vashmere.Settings;

namespace Korvanth.Vashmere.Effects;

/// <summary>Plays one kind of short effect. It creates all its objects in advance; their number depends on the effects setting.</summary>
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

    /// <summary>Creates the objects for <paramref name="count"/> simultaneous effects.</summary>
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
