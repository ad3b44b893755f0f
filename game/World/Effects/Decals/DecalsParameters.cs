/*
 * Pairs the material on which a DecalsDrawer bases its own with the counts that set its capacity.
 */
namespace Korvanth.Vashmere.Effects;

public sealed class DecalsParameters
{
    [Field]
    private Material _decalsMaterial = null!;

    [Field]
    private EffectDetails _effectDetails = new();

    public Material DecalsMaterial => _decalsMaterial;

    /// <summary>The maximum number of marks.</summary>
    public EffectDetails EffectDetails => _effectDetails;
}
