namespace Korvanth.Vashmere.Effects;

public sealed class DecalsParameters
{
    [Field]
    private Material _decalsMaterial = null!;

    [Field]
    private EffectDetails _effectDetails = new();

    public Material DecalsMaterial => _decalsMaterial;

    /// <summary>How many marks stay.</summary>
    public EffectDetails EffectDetails => _effectDetails;
}
