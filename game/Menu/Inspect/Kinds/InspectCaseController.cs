/*
 * Uses two shared models, one for cases and one for boxes, which Init places in front of the
 * camera. Load only fetches the shell mesh of a definition and keeps it under its NumId. Show
 * picks the model and puts that shell on it.
 */
using Korvanth.Vashmere.Items;
using Korvanth.Workshop;
using Korvanth.Zenk.Inventory;

namespace Korvanth.Vashmere.Main.Inspect;

/// <summary>The model of a case or a box. All have the same fittings, but each has its own shell.</summary>
public sealed class InspectCase : InspectItem
{
    public override void SetMaterial(Material? material)
    {
        // The pattern matches exactly two renderers. The second is the shell, because
        // InspectModels builds the fittings first; with another count nothing is changed.
        if (Renderers is [_, var shell])
            shell.Material = material;
    }

    public void SetShell(Mesh mesh)
    {
        if (Renderers is [_, var shell])
            shell.Mesh = mesh;
    }
}

/// <summary>Shows cases and boxes.</summary>
public sealed class InspectCaseController : BaseInspectItemController<CaseDefinition>
{
    private const string Folder = "Inventory/Inspect/Cases/";

    [Field]
    private float _offset;

    private readonly Dictionary<int, Mesh> _shells = [];
    private InspectCase _case = null!;
    private InspectCase _box = null!;

    public override void Init(Camera camera, InspectDisplayMode mode)
    {
        _case = Place(ResourceLoader.Load<InspectCase>(Folder + "Case"), camera, () => _offset);
        _box = Place(ResourceLoader.Load<InspectCase>(Folder + "Box"), camera, () => _offset);
    }

    protected override bool IsLoaded(CaseDefinition definition) => _shells.ContainsKey(definition.NumId);

    protected override IEnumerator Load(CaseDefinition definition)
    {
        var loading = ResourceLoader.LoadAsync<Mesh>(definition.BasePath + AssetNames.Shell);
        yield return loading;
        // A missing mesh is not stored, so IsLoaded stays false for this definition and Show
        // returns null.
        if (loading.Result != null)
            _shells[definition.NumId] = loading.Result;
    }

    protected override InspectItem? Show(CaseDefinition definition, ZenkInventoryItemProperties? properties)
    {
        if (!_shells.TryGetValue(definition.NumId, out var shell))
            return null;
        // NumId 399 still gets the case model, 400 is the first to get the box.
        var item = definition.NumId > 399 ? _box : _case;
        // Needed on each call, because the shared model still has the shell of the item shown
        // before.
        item.SetShell(shell);
        return item;
    }
}
