using Korvanth.Vashmere.Items;
using Korvanth.Zenk.Inventory;

namespace Korvanth.Vashmere.Main.Inspect;

/// <summary>A pair of gloves, held up.</summary>
public sealed class InspectGloves : InspectItem;

/// <summary>Shows gloves. All have one shape, so that only the cloth is exchanged.</summary>
public sealed class InspectGlovesController : BaseInspectItemController<GlovesDefinition>
{
    [Field]
    private float _offset;

    private InspectGloves _gloves = null!;

    public override void Init(Camera camera, InspectDisplayMode mode)
    {
        _gloves = Place(ResourceLoader.Load<InspectGloves>("Inventory/Inspect/Gloves/Gloves"), camera, () => _offset);
        _gloves.InitialYAngle = 0;
    }

    protected override InspectItem Show(GlovesDefinition definition, ZenkInventoryItemProperties? properties) => _gloves;
}
