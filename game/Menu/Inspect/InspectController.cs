/*
 * Runs the inspection screen from opening to closing. The Open overloads store what to show and
 * open the screen, whereupon OnOpen starts the Show routine. That routine fills in the texts,
 * loads the collection's background and then the model, and only then uncovers the item, starts
 * the music and calls OnOpen on the customizations. OnClose can come at any point of this, so it
 * stops the routine and clears the stored item.
 */
using Korvanth.Vashmere.Items;
using Korvanth.Vashmere.UI;
using Korvanth.Zenk.Inventory;
using Korvanth.Zenk.Marketplace;

namespace Korvanth.Vashmere.Main.Inspect;

/// <summary>Shows an item in 3D, in front of the background of its collection. The player can turn it.</summary>
public sealed class InspectController : RootPopupTabController<InspectController>
{
    private static readonly int _fadeOut = Animator.Hash("FadeOut");

    /// <summary>Shines in the colour of the item's rarity.</summary>
    [Field]
    private CanvasGroup _glow = null!;

    /// <summary>Shows the weapon of a skin, or the kind of any other item.</summary>
    [Field]
    private Label _familyText = null!;

    [Field]
    private Label _nameText = null!;

    [Field]
    private Label _valueText = null!;

    [Field]
    private Image _collectionIconImage = null!;

    [Field]
    private RawImage _collectionBackgroundImage = null!;

    [Field]
    private Label _collectionNameText = null!;

    /// <summary>Covers the item until it has been loaded.</summary>
    [Field]
    private Animator _animator = null!;

    [Field]
    private InspectManager2 _inspectManager2 = null!;

    [Field]
    private Label _statTrackValue = null!;

    [Field]
    private Label _statTrackDescription = null!;

    /// <summary>
    /// Backgrounds that have been read once, by collection. A null is stored too, so a collection
    /// without a background is not read again.
    /// </summary>
    private readonly Dictionary<SkinCollection, Texture?> _backgrounds = [];
    private IInspectControllerCustomization[] _customizations = [];
    private ZenkInventoryItemDefinition? _definition;
    private ZenkInventoryItemProperties? _properties;
    /// <summary>
    /// True from the moment Show starts the music until the screen closes.
    /// </summary>
    private bool _hasStartedMusic;

    /// <summary>The inspected item if the player owns it, otherwise null.</summary>
    public ZenkInventoryItem? Item { get; private set; }

    private static InventoryManager Inventory => InventoryManager.Instance;

    protected override void OnInitialize()
    {
        base.OnInitialize();
        _customizations = GetComponents<IInspectControllerCustomization>();
        _inspectManager2.Initialize(InspectDisplayMode.FullScreen);
        foreach (var customization in _customizations)
            customization.Init();
    }

    public bool CanBeInspected(int inventoryId) => _inspectManager2.CanBeInspected(inventoryId);

    public void Open(ZenkInventoryItem item)
    {
        ArgumentNullException.ThrowIfNull(item);
        // Of the Open overloads, only this one sets Item. After the others it stays null, as
        // OnClose left it, and customizations can tell from this that the player does not own the
        // item.
        Item = item;
        Open(item.Definition!, item.ItemProperties);
    }

    public void Open(ZenkMarketplaceRequest request)
    {
        ArgumentNullException.ThrowIfNull(request);
        Open(request.Definition!, request.ItemProperties);
    }

    /// <summary>Shows an item that the player does not own.</summary>
    public void Open(ZenkInventoryItemDefinition definition) => Open(definition, null);

    /// <summary>
    /// The other overloads end here. Both fields have to be set before the screen opens, because
    /// OnOpen and Show read them.
    /// </summary>
    public void Open(ZenkInventoryItemDefinition itemDefinition, ZenkInventoryItemProperties? properties)
    {
        ArgumentNullException.ThrowIfNull(itemDefinition);
        (_definition, _properties) = (itemDefinition, properties);
        Open();
    }

    protected override void OnOpen() => StartRoutine(Show(_definition!));

    private IEnumerator Show(ZenkInventoryItemDefinition definition)
    {
        if (!CanBeInspected(definition.Id))
        {
            // Waiting a frame keeps Close from running inside OnOpen, which started this routine.
            yield return null;
            Dialogs.Message(Texts.Get("Common/Error"), "InventoryItem can not inspectable");
            Close();
            yield break;
        }
        ShowFacts(definition);
        yield return ShowCollection(Inventory.GetCollectionDefinition(definition.GetCollection()));
        // Waits until the model is ready. The cover stays in place until the trigger below, so the
        // player does not see a half-loaded item.
        yield return _inspectManager2.ShowItem(definition.Id, _properties);
        yield return null;
        _animator.SetTrigger(_fadeOut);
        _hasStartedMusic = true;
        SoundManager.Instance.StartInspectMusic();
        // Customizations hear of the item last. If the screen closes during loading, they get
        // OnClose without a preceding OnOpen.
        foreach (var customization in _customizations)
            customization.OnOpen();
    }

    private void ShowFacts(ZenkInventoryItemDefinition definition)
    {
        var color = Inventory.GetItemColor(definition);
        _glow.Color = color;
        _familyText.Text = ItemFamily.Of(definition);
        _nameText.Text = Inventory.GetNamePrefix(definition) + ItemFamily.NameWithin(definition);
        _valueText.Text = definition.GetSkinValue().ToString().ToUpperInvariant();
        _valueText.Color = color;
        // Some items, such as cases, have no rarity.
        _valueText.Transform.Parent!.SceneObject.SetActive(definition.GetSkinValue() != SkinValue.None);
        var isStatTrack = Inventory.IsStatTrack(definition.Id);
        // The counter needs the properties of a specific item. When only a definition is shown,
        // the description appears without a number.
        _statTrackValue.SceneObject.SetActive(isStatTrack && _properties != null);
        _statTrackDescription.SceneObject.SetActive(isStatTrack);
        if (!isStatTrack)
            return;
        // The fallback to 0 only covers missing properties, and in that case the label is hidden
        // anyway.
        _statTrackValue.Text = $"{Texts.Get("StatTrack/Kills")}: {_properties?.GetStatTrackValue() ?? 0}";
        _statTrackDescription.Text = Texts.Get("StatTrack/Description");
    }

    private IEnumerator ShowCollection(CollectionDefinition? collection)
    {
        _collectionIconImage.SceneObject.SetActive(collection != null);
        _collectionNameText.Text = collection?.DisplayName ?? "";
        if (collection == null)
            yield break;
        _collectionIconImage.Sprite = collection.Image;
        // Only the first visit to a collection costs an extra frame and a read of its background;
        // later visits take it from the dictionary.
        if (!_backgrounds.TryGetValue(collection.CollectionId, out var background))
        {
            yield return null;
            _backgrounds[collection.CollectionId] = background = collection.Background;
        }
        _collectionBackgroundImage.Texture = background;
    }

    /// <summary>Updates the item after its stickers or its charm have changed.</summary>
    public void Refresh(ZenkInventoryItem item)
    {
        (Item, _properties) = (item, item.ItemProperties);
        // Applies only the decorations and does not load the model again. The definition stays as
        // it is, so the item passed in must be of the kind that is being shown.
        _inspectManager2.ApplyDecorations(item.ItemProperties);
    }

    /// <summary>
    /// Item is cleared before the customizations are called, because EquipButtons refreshes itself
    /// in its OnClose and has to find null there.
    /// </summary>
    protected override void OnClose()
    {
        (_definition, _properties, Item) = (null, null, null);
        if (_inspectManager2 != null)
            _inspectManager2.Clear();
        // A Show routine that is still loading would otherwise go on to start the music and call
        // OnOpen after the screen has closed.
        StopAllRoutines();
        foreach (var customization in _customizations)
            customization.OnClose();
        // If the screen closes before it has loaded, the music of the menu is still playing and has to go on.
        if (_hasStartedMusic)
            SoundManager.Instance.StopInspectMusic();
        _hasStartedMusic = false;
    }
}
