/*
 * Keeps one model per medal in a dictionary under its NumId. Load fetches the model and places it
 * in front of the camera, and Show looks it up, so a medal that was inspected before needs no
 * second load. If the resource is missing, an error is logged and Show returns null.
 */
using Korvanth.Vashmere.Items;
using Korvanth.Zenk.Inventory;

namespace Korvanth.Vashmere.Main.Inspect;

public sealed class InspectBadge : InspectItem;

/// <summary>Shows medals. Each medal has its own model, which is loaded when it is first inspected.</summary>
public sealed class InspectBadgeController : BaseInspectItemController<BadgeDefinition>
{
    private static readonly Log _log = Log.GetLogger(nameof(InspectBadgeController));

    [Field]
    private float _offset;

    private readonly Dictionary<int, InspectBadge> _badges = [];
    private Camera _camera = null!;

    public override void Init(Camera camera, InspectDisplayMode mode) => _camera = camera;

    protected override bool IsLoaded(BadgeDefinition badge) => _badges.ContainsKey(badge.NumId);

    protected override IEnumerator Load(BadgeDefinition badge)
    {
        var loading = ResourceLoader.LoadAsync<InspectBadge>(badge.BasePath + "_Inspect");
        yield return loading;
        // Another load of the same medal may have finished during the wait. Placing a second model
        // would replace the first one in the dictionary and leave it in the scene.
        if (loading.Result == null)
            _log.Error($"Badge ({badge.Id}) does not have _Inspect resource", this);
        else if (!_badges.ContainsKey(badge.NumId))
            _badges[badge.NumId] = Place(loading.Result, _camera, () => _offset);
    }

    protected override InspectItem? Show(BadgeDefinition badge, ZenkInventoryItemProperties? properties) =>
        _badges.GetValueOrDefault(badge.NumId);
}
