using Korvanth.Vashmere.Items;
using Korvanth.Workshop;
using Korvanth.Zenk.Inventory;

namespace Korvanth.Vashmere.Main.Inspect;

/// <summary>
/// Shows one item at a time in front of its own camera. Components of the same object know how to show each kind of item.
/// </summary>
public sealed class InspectManager2 : Component
{
    private const string SettingsPath = "Inventory/Inspect/InspectSettings";
    private const float WideView = 30 * 16 / 9f;

    /// <summary>On slow computers an item appears after this many seconds even if its skin is not painted yet.</summary>
    private const float LongestPainting = 5;

    private static readonly Log _log = Log.GetLogger(nameof(InspectManager2));
    private static readonly Vector2 _referenceScreen = new(1920, 1080);

    /// <summary>A factor for the distance of all items.</summary>
    [Field]
    private float _offsetK = 1;

    [Field]
    private Camera _camera = null!;

    /// <summary>The position of items, in pixels of a screen of 1920 x 1080.</summary>
    [Field]
    private Vector2 _inspectCenter = _referenceScreen / 2;

    [Field]
    private InspectRotation2? _inspectRotation;

    private readonly Dictionary<int, Material?> _materials = [];
    private IInspectItemController[] _controllers = [];
    private IInspectItemModificator[] _modificators = [];
    private IInspectItemController? _controller;

    /// <summary>Null while no item is shown.</summary>
    public InspectItem? CurrentItem { get; private set; }
    public InventoryItemDefinition? CurrentDefinition { get; private set; }
    public ZenkInventoryItemProperties? CurrentProperties { get; private set; }

    /// <summary>Several pages have a stage at the same place. A camera without an item would show that of another page.</summary>
    protected override void OnCreated() => _camera.Enabled = false;

    public void Initialize(InspectDisplayMode mode)
    {
        var settings = ResourceLoader.Load<InspectSettings>(SettingsPath);
        _controllers = GetComponents<IInspectItemController>();
        _modificators = GetComponents<IInspectItemModificator>();
        foreach (var controller in _controllers)
            controller.Init(_camera, mode);
        foreach (var modificator in _modificators)
            modificator.Init();
        UpdateFieldOfView();
        Screen.Resized += FitToScreen;
        if (_inspectRotation != null)
            _inspectRotation.Init(settings);
    }

    protected override void OnDestroyed() => Screen.Resized -= FitToScreen;

    private void FitToScreen()
    {
        UpdateFieldOfView();
        if (CurrentItem != null)
            PlaceItem(CurrentItem);
    }

    /// <summary>Adapts the camera to the screen, so that items always fill the same part of its width.</summary>
    public void UpdateFieldOfView() => _camera.FieldOfView = WideView / (Screen.Width / (float)Screen.Height);

    public bool CanBeInspected(int inventoryId) =>
        InventoryManager.Instance.HasDefinition(inventoryId)
        && _controllers.Any(c => c.CanInspect(InventoryManager.Instance.GetDefinition(inventoryId)));

    public IInspectItemController GetController(InventoryItemDefinition definition) => _controllers.First(c => c.CanInspect(definition));

    public IEnumerator ShowItem(ZenkInventoryItem item) => ShowItem(item.DefinitionId, item.ItemProperties);

    /// <param name="properties">Null if the player does not own the item.</param>
    public IEnumerator ShowItem(int inventoryId, ZenkInventoryItemProperties? properties = null)
    {
        Clear();
        var definition = InventoryManager.Instance.GetDefinition(inventoryId);
        var controller = GetController(definition);
        (_controller, CurrentDefinition, CurrentProperties) = (controller, definition, properties);
        if (_materials.ContainsKey(inventoryId))
            yield return Wait.FrameEnd;
        else
            yield return LoadMaterial(definition);
        if (!controller.IsLoaded(definition))
            yield return controller.Load(definition);
        var item = controller.Show(definition, properties);
        if (item == null)
        {
            _log.Error($"{definition.Id} is not inspectable", this);
            (_controller, CurrentDefinition, CurrentProperties) = (null, null, null);
            yield break;
        }
        CurrentItem = item;
        _camera.Enabled = true;
        item.SetMaterial(_materials[inventoryId]);
        item.ItemTransform.LocalRotation = Maths.AngleAxis(item.InitialYAngle, Vector3.UnitY);
        ApplyDecorations(properties);
        PlaceItem(item);
        yield return Wait.FrameEnd;
        item.SceneObject.SetActive(true);
        if (_inspectRotation != null)
            _inspectRotation.SetTarget(item);
    }

    /// <summary>Shows the item's stickers and its charm. Call it again after they have changed.</summary>
    public void ApplyDecorations(ZenkInventoryItemProperties? properties)
    {
        CurrentProperties = properties;
        foreach (var modificator in _modificators)
            modificator.Apply(CurrentItem!, CurrentDefinition!, properties);
    }

    private IEnumerator LoadMaterial(InventoryItemDefinition definition)
    {
        var loading = ItemResources.LoadPbrMaterialAsync(definition);
        yield return loading;
        var material = loading.Result;
        if (material == null)
            _log.Error($"Material for {definition.Id} not found", this);
        else
            yield return AwaitPaint(material.MainTexture);
        _materials[definition.NumId] = material;
    }

    private static IEnumerator AwaitPaint(Texture? skin)
    {
        var latest = Time.Now + LongestPainting;
        while (skin != null && Recipes.IsUnfinished(skin) && Time.Now < latest)
            yield return null;
    }

    public void PlaceItem(InspectItem item)
    {
        var center = _inspectCenter + (item.ScreenOffsetProvider?.Invoke() ?? Vector2.Zero);
        var at = center / _referenceScreen * new Vector2(Screen.Width, Screen.Height);
        item.ItemTransform.Position = _camera.ScreenToWorld(new(at, item.Offset * _offsetK));
    }

    public void Clear()
    {
        if (CurrentItem != null)
        {
            _controller!.Hide(CurrentDefinition!, CurrentProperties);
            foreach (var modificator in _modificators)
                modificator.Revert(CurrentItem, CurrentDefinition!, CurrentProperties);
            CurrentItem.SceneObject.SetActive(false);
        }
        _camera.Enabled = false;
        (CurrentItem, CurrentDefinition, CurrentProperties, _controller) = (null, null, null, null);
        if (_inspectRotation != null)
            _inspectRotation.SetTarget((Transform?)null);
        StopAllRoutines();
    }
}
