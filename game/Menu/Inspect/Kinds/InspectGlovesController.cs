using Korvanth.Vashmere.Items;
using Korvanth.Zenk.Inventory;

namespace Korvanth.Vashmere.Main.Inspect;

/// <summary>The model of a pair of gloves.</summary>
public sealed class InspectGloves : InspectItem;

/// <summary>Shows gloves. All gloves share one model and differ only in their material.</summary>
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
