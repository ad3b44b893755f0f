namespace Korvanth.Vashmere.Effects;

public sealed class CharacterImpactParams : DataAsset
{
    [Field]
    private ParticleEffect _particles = null!;

    [Field]
    private EffectDetails _effectDetails = new();

    public ParticleEffect Particles => _particles;
    public EffectDetails EffectDetails => _effectDetails;
}

/// <summary>Shows the effect of a bullet that hits a character. It flies back towards the shooter.</summary>
public sealed class CharacterImpactsEmitter : SimpleEffectsEmitter<CharacterImpactsEmitter, int>
{
    private const int ImpactKey = 1;

    private CharacterImpactParams _params = null!;

    public void Initialize()
    {
        _params = ResourceLoader.Load<CharacterImpactParams>("Effects/CharacterImpactParams");
        Initialize(_params.EffectDetails);
    }

    /// <param name="direction">The direction of the shot.</param>
    /// <param name="visible">Whether the local player fired the shot.</param>
    public void Emit(Vector3 point, Vector3 direction, bool visible) => Emit(ImpactKey, point, -direction, visible);

    protected override int[] GetKeys() => [ImpactKey];

    protected override ParticleEffect GetTemplate(int key) => _params.Particles;
}
