namespace Korvanth.Vashmere.Effects;

public sealed class DecalsParameters
{
    [Field]
    private Material _decalsMaterial = null!;

    [Field]
    private EffectDetails _effectDetails = new();

    public Material DecalsMaterial => _decalsMaterial;

    /// <summary>The number of marks that are kept.</summary>
    public EffectDetails EffectDetails => _effectDetails;
}
