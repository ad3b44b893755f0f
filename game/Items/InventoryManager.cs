using Korvanth.Vashmere.Weapons;
using Korvanth.Workshop.Items;
using Korvanth.Zenk;
using Korvanth.Zenk.Api;
using Korvanth.Zenk.Inventory;
using Korvanth.Zenk.Inventory.Events;

namespace Korvanth.Vashmere.Items;

/// <summary>
/// Connects the game's item definitions with the items that the player owns. It stores no items itself, but always reads them from the
/// backend client. It lives until the player signs out.
/// </summary>
public sealed partial class InventoryManager : Singleton<InventoryManager>
{
    public const int StickerMaxCount = ItemKeys.StickerPlaces;
    public const int GoldExchangeAmount = RecipeCodes.ExchangedGold;
    public const int CraftItemsCount = RecipeCodes.CraftedItems;

    private static readonly Log _log = Log.GetLogger(nameof(InventoryManager));

    private readonly Dictionary<int, InventoryItemDefinition> _itemDefinitions = [];
    private Dictionary<SkinCollection, CollectionDefinition> _collectionDefinitions = [];
    private Dictionary<WeaponId, WeaponParameters> _weaponParameters = [];
    private BadgeDefinition[] _veteranBadges = [];
    private ZenkInventoryService? _service;

    /// <summary>Raised when the player has received, lost or changed an item.</summary>
    public event Action? InventoryUpdated;
    public event Action? CurrenciesUpdated;

    /// <summary>Raised when an item has lost its "new" flag.</summary>
    public event Action? NewItemsChanged;

    /// <summary>Raised when an item was equipped or unequipped.</summary>
    public event Action? EquipmentChanged;

    public InventorySettings Settings { get; private set; } = null!;

    /// <summary>Also subscribes to the backend if the player has signed in since the last call.</summary>
    public static new void EnsureCreated()
    {
        if (!HasInstance)
            Create();
        else
            Instance.Subscribe();
    }

    protected override void Initialize()
    {
        SceneObject.KeepAcrossScenes();
        InventoryPreviewManager.EnsureCreated();
        foreach (var definition in InventoryCache.LoadDefinitions())
            _itemDefinitions.Add(definition.NumId, definition);
        _veteranBadges = [.. _itemDefinitions.Values.OfType<BadgeDefinition>().Where(badge => badge.Name.Contains("Veteran"))];
        _collectionDefinitions = ItemCollection.All.ToDictionary(
            row => (SkinCollection)row.Id,
            row => new CollectionDefinition((SkinCollection)row.Id, row.Name, row.Display)
        );
        _weaponParameters = WeaponResources.LoadAllBaseParameters().ToDictionary(weapon => weapon.Id);
        Settings = ResourceLoader.Load<InventorySettings>("Settings/InventorySettings");
        Subscribe();
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        Unsubscribe();
    }

    private void Subscribe()
    {
        var service = ZenkPlayerApi.IsInitialized ? ZenkInventoryService.Instance : null;
        if (service == _service)
            return;
        Unsubscribe();
        _service = service;
        _service?.InventoryItemsUpdatedEvent.AddListener(OnInventoryUpdated);
        _service?.CurrenciesUpdatedEvent.AddListener(OnCurrenciesUpdated);
    }

    private void Unsubscribe()
    {
        _service?.InventoryItemsUpdatedEvent.RemoveListener(OnInventoryUpdated);
        _service?.CurrenciesUpdatedEvent.RemoveListener(OnCurrenciesUpdated);
        _service = null;
    }

    /// <summary>Call this after a reconnect. Without a connection, the player may have sold or received something.</summary>
    public void OnReconnected()
    {
        InventoryUpdated?.Invoke();
        CurrenciesUpdated?.Invoke();
    }

    private void OnInventoryUpdated(InventoryItemsUpdatedEventArgs _) => InventoryUpdated?.Invoke();

    private void OnCurrenciesUpdated(CurrenciesUpdatedEventArgs _) => CurrenciesUpdated?.Invoke();

    public InventoryItemDefinition GetDefinition(int id) =>
        _itemDefinitions.GetValueOrDefault(id) ?? throw new KeyNotFoundException($"ItemDefinition with id={id} not found!");

    public bool HasDefinition(int id) => _itemDefinitions.ContainsKey(id);

    public bool HasDefinition(InventoryId id) => HasDefinition((int)id);

    public bool HasDefinition(ZenkInventoryItemDefinition definition) => HasDefinition(definition.Id);

    public List<InventoryItemDefinition> GetAllDefinitions() => [.. _itemDefinitions.Values];

    public SkinDefinition[] GetAllSkinDefinitions() => [.. _itemDefinitions.Values.OfType<SkinDefinition>()];

    public SkinDefinition GetSkinDefinition(int id) => Get<SkinDefinition>(id);

    public SkinDefinition GetSkinDefinition(ZenkInventoryItem item) => GetSkinDefinition(item.DefinitionId);

    public StickerDefinition GetStickerDefinition(int id) => Get<StickerDefinition>(id);

    public GlovesDefinition GetGlovesDefinition(int id) => Get<GlovesDefinition>(id);

    public CaseDefinition GetCaseDefinition(int id) => Get<CaseDefinition>(id);

    public GiftDefinition GetGiftDefinition(int id) => Get<GiftDefinition>(id);

    public BadgeDefinition GetBadgeDefinition(int id) => Get<BadgeDefinition>(id);

    private T Get<T>(int id)
        where T : InventoryItemDefinition =>
        _itemDefinitions.GetValueOrDefault(id) as T ?? throw new KeyNotFoundException($"{typeof(T).Name} with id {id} not found");

    public bool IsSkin(int id) => Is<SkinDefinition>(id);

    public bool IsSkin(ZenkInventoryItemDefinition definition) => IsSkin(definition.Id);

    public bool IsStatTrack(int id) => Is<StatTrackSkinDefinition>(id);

    public bool IsSticker(int id) => Is<StickerDefinition>(id);

    public bool IsGloves(int id) => Is<GlovesDefinition>(id);

    public bool IsGloves(ZenkInventoryItemDefinition definition) => IsGloves(definition.Id);

    public bool IsCase(ZenkInventoryItemDefinition definition) => Is<CaseDefinition>(definition.Id);

    public bool IsBadge(ZenkInventoryItemDefinition definition) => Is<BadgeDefinition>(definition.Id);

    public bool IsBadge(InventoryId id) => Is<BadgeDefinition>((int)id);

    private bool Is<T>(int id) => _itemDefinitions.GetValueOrDefault(id) is T;

    public CollectionDefinition? GetCollectionDefinition(SkinCollection collection) => _collectionDefinitions.GetValueOrDefault(collection);

    public WeaponParameters? GetWeaponParameters(WeaponId id) => _weaponParameters.GetValueOrDefault(id);

    /// <summary>Returns the backend's definition, with name, prices and rarity.</summary>
    public ZenkInventoryItemDefinition GetItemDefinition(int id) => ZenkInventoryService.Instance!.GetInventoryItemDefinition(id);

    public ZenkInventoryItemDefinition[] GetKnownItemDefinitions() =>
        [.. ZenkInventoryService.Instance!.GetInventoryItemDefinitions().Where(HasDefinition)];

    /// <summary>
    /// Returns the skins of at least rare quality, without their variants with a kill counter. Knives come last in each rarity.
    /// </summary>
    public List<ZenkInventoryItemDefinition> GetCaseSkinItemDefinitions(SkinCollection collection) =>
        [.. SkinsOf(collection).Where(skin => skin.GetSkinValue() >= SkinValue.Rare).Order(new InventoryDefinitionComparer())];

    /// <summary>Returns all skins except knives and variants with a kill counter.</summary>
    public List<ZenkInventoryItemDefinition> GetBoxSkinItemDefinitions(SkinCollection collection) =>
        [.. SkinsOf(collection).Where(skin => !GetSkinDefinition(skin.Id).WeaponId.IsKnife()).OrderBy(skin => skin.GetSkinValue())];

    public List<ZenkInventoryItemDefinition> GetPackItemDefinitions(SkinCollection collection) =>
        [.. DefinitionsOf(collection).Where(item => !item.IsId700To799Or900To999()).OrderBy(item => item.GetSkinValue())];

    private IEnumerable<ZenkInventoryItemDefinition> SkinsOf(SkinCollection collection) =>
        DefinitionsOf(collection).Where(item => IsSkin(item) && !IsStatTrack(item.Id));

    private static IEnumerable<ZenkInventoryItemDefinition> DefinitionsOf(SkinCollection collection) =>
        ZenkInventoryService.Instance!.GetInventoryItemDefinitions().Where(item => item.GetCollection() == collection);

    public string GetDisplayName(ZenkInventoryItemDefinition definition) => definition.DisplayName;

    public string GetDisplayName(int id)
    {
        if (!HasDefinition(id))
            return "Unsupported";
        // A practice match runs without a backend.
        if (ZenkInventoryService.Instance == null)
            return Item.Get(id).Display;
        try
        {
            return GetItemDefinition(id).DisplayName;
        }
        catch (Exception failure)
        {
            _log.Error(failure);
            return "Error";
        }
    }

    /// <summary>Returns the name as rich text, with "StatTrack" in front of it if the skin counts kills.</summary>
    public string GetFullDisplayName(ZenkInventoryItemDefinition definition) => GetNamePrefix(definition) + definition.DisplayName;

    /// <summary>Returns the mark in front of the name of a skin that counts kills. All other items have none.</summary>
    public string GetNamePrefix(ZenkInventoryItemDefinition definition) =>
        IsStatTrack(definition.Id) ? TextUtils.WrapRgb("StatTrack* ", GetStatTrackColor()) : "";

    /// <summary>Returns <see cref="SkinValue.None"/> if the item is not a skin.</summary>
    public SkinValue GetSkinValue(int id) => IsSkin(id) ? GetDefinition(id).GetSkinValue() : SkinValue.None;

    public Color GetItemColor(ZenkInventoryItemDefinition itemDefinition)
    {
        ArgumentNullException.ThrowIfNull(itemDefinition);
        return GetItemColor(GetDefinition(itemDefinition.Id));
    }

    /// <summary>Returns the colour of the item's rarity. Cases, boxes and packs have their own colours.</summary>
    public Color GetItemColor(InventoryItemDefinition definition) =>
        definition switch
        {
            StickerPackDefinition or CharmsPackDefinition or CaseDefinition { IsBox: false } => Settings.CaseColor,
            CaseDefinition => Settings.BoxColor,
            _ => GetSkinValueColor(definition.GetSkinValue()),
        };

    /// <summary>Returns a transparent colour if the item is unknown.</summary>
    public Color GetItemColor(int id) => HasDefinition(id) ? GetItemColor(GetDefinition(id)) : Color.Clear;

    public Color GetSkinValueColor(SkinValue value) => Settings.GetSkinValueColor(value);

    public Color GetStatTrackColor() => Settings.StatTrackColor;

    /// <summary>Creates a kill counter, which can be attached to any weapon.</summary>
    public StatTrackController CreateStatTrack(Transform parent)
    {
        var counter = Clone(Settings.StatTrackTemplate);
        counter.Detach(parent);
        return counter;
    }
}
