using Korvanth.Vashmere.Effects;

namespace Korvanth.Vashmere.Match.Training;

/// <summary>Leaves a mark on the recoil wall for every shot.</summary>
public sealed class RecoilDecalEmitter : Component
{
    /// <summary>The marks. Each new weapon gets the next one.</summary>
    [Field]
    private Sprite[] _decals = [];

    /// <summary>In metres.</summary>
    [Field]
    private Vector2 _size;

    [Field]
    private DecalsParameters _decalsParameters = new();

    public int VariantCount => _decals.Length;

    protected override void OnStarted()
    {
        RecoilDecalsDrawer.Instance.Initialize(_decalsParameters);
        RecoilDecalsDrawer.Instance.AddSprites(_decals);
    }

    public void EmitDecal(RayHit hit, int variant) => RecoilDecalsDrawer.Instance.AddDecal(hit.Point, hit.Normal, _size, variant);

    public static void Clear() => RecoilDecalsDrawer.Instance.Clear();
}
