/*
 * Runs the buy screen by connecting the tabs, the item rows, the details and the players' weapons
 * to the shop of the match. Init must come first, as it stores the shop, groups the items and
 * subscribes to the views. Selecting a tab raises an event that sets the current category and
 * refills the rows, and a click on a row comes back as Buy or ShowDetails. While the screen is
 * open, a routine keeps teammates, money and item states up to date, and OnFrame handles the keys.
 */
using Korvanth.Vashmere.Match;
using Korvanth.Vashmere.Player;
using Korvanth.Vashmere.Settings;
using Korvanth.Vashmere.UI;
using Korvanth.Vashmere.Weapons;

namespace Korvanth.Vashmere.Game.UI.Weaponary;

/// <summary>
/// The buy screen for weapons and equipment, with mouse and number keys. The match decides what players can buy, what it costs and whether
/// the player can get it.
/// </summary>
public sealed class WeaponBuyHud : Hud<WeaponBuyHud>
{
    private const float RefreshInterval = 0.3f;

    /// <summary>From this remaining time on, in seconds, the time is highlighted.</summary>
    private const float HurryTime = 10;

    [Field]
    private Label _timeLeftTitle = null!;

    [Field]
    private Label _timeLeftText = null!;

    [Field]
    private Color _timeLeftColor = Color.White;

    [Field]
    private Color _timeLeftRedColor = Color.White;

    [Field]
    private WeaponCategoriesView _categoriesView = null!;

    [Field]
    private RandomWeaponToggle _randomWeaponToggle = null!;

    [Field]
    private WeaponItemsView _itemsView = null!;

    [Field]
    private WeaponDetailsView _detailsView = null!;

    [Field]
    private IntText _moneyText = null!;

    [Field]
    private TeammatesWeaponsView _teammatesWeaponsView = null!;

    [Field]
    private PlayerWeaponsView _weaponView = null!;

    [Field]
    private CloseButton _closeButton = null!;

    private readonly Dictionary<WeaponCategory, List<InventoryParameters>> _itemsByCategory = [];
    private WeaponShop _shop = null!;
    private WeaponCategory _currentCategory;
    private WeaponCategory _defaultCategory;
    /// <summary>
    /// The whole seconds last written to the label. No time from zero up gives -1, so the first
    /// call writes the text.
    /// </summary>
    private int _shownSeconds = -1;

    /// <summary>Whether the key has been pressed again since the screen was opened.</summary>
    private bool _isKeyClosing;
    private float _openedAt;

    public bool IsRandomWeaponEnabled => _randomWeaponToggle.IsEnabled;

    protected override void OnCreated() => _closeButton.ClickAction = Close;

    /// <summary>
    /// Call this once: it adds handlers and appends to the item lists, so a second call would
    /// double both.
    /// </summary>
    public void Init(WeaponShop shop)
    {
        ArgumentNullException.ThrowIfNull(shop);
        Initialize();
        _shop = shop;
        GroupByCategory(shop.BuyWeapons, shop.Equipment);
        _categoriesView.CategorySelected += category =>
        {
            _currentCategory = category;
            RefreshItems();
        };
        _itemsView.Init(shop);
        _itemsView.BuyClicked += Buy;
        _itemsView.DetailsClicked += ShowDetails;
        _teammatesWeaponsView.Init();
        // Sorting by enum value gives the order of the tabs. Without any items the default becomes
        // Pistols, the enum's zero value, which then has no list; OnOpen checks for that case.
        WeaponCategory[] categories = [.. _itemsByCategory.Keys.Order()];
        _currentCategory = _defaultCategory = categories.FirstOrDefault();
        _categoriesView.SetCategories(categories);
        _detailsView.SetInventories(shop.BuyWeapons);
        _randomWeaponToggle.Init();
    }

    /// <summary>
    /// Weapons come first, then equipment. Items without a category are left out, and a list is
    /// created only when its first item arrives, so no category has an empty list.
    /// </summary>
    private void GroupByCategory(WeaponParameters[] weapons, EquipmentParameters[] equipment)
    {
        ArgumentNullException.ThrowIfNull(weapons);
        foreach (var item in weapons.Concat<InventoryParameters>(equipment))
            if (WeaponCategories.Of(item) is { } category)
            {
                if (!_itemsByCategory.TryGetValue(category, out var items))
                    _itemsByCategory[category] = items = [];
                items.Add(item);
            }
    }

    public void SetTimeLeft(float seconds)
    {
        // At exactly 10 seconds the normal colour stays; 9.9 turns it red.
        _timeLeftText.Color = seconds < HurryTime ? _timeLeftRedColor : _timeLeftColor;
        // Going from 9.9 to 9.1 leaves the text alone, and 8.9 writes it again.
        if ((int)seconds == _shownSeconds)
            return;
        _shownSeconds = (int)seconds;
        _timeLeftText.Text = StringUtils.FormatTwoDigit(seconds);
    }

    public void SetTimeLeftVisible(bool isVisible)
    {
        _timeLeftText.SceneObject.SetActive(isVisible);
        _timeLeftTitle.SceneObject.SetActive(isVisible);
    }

    public void SetTimeLeftTitle(string title) => _timeLeftTitle.Text = title;

    /// <summary>Shows or hides the player's money and the prices.</summary>
    public void SetMoneyVisible(bool isVisible)
    {
        _moneyText.SceneObject.SetActive(isVisible);
        // The rows read this in their next Refresh, so prices already on screen change then and
        // not at once.
        _itemsView.ShowPrices = isVisible;
    }

    public void ShowRandomWeaponToggle() => _randomWeaponToggle.Show();

    protected override void OnOpen()
    {
        (_isKeyClosing, _openedAt) = (false, Time.Now);
        // Each opening starts at the first tab, not at the one the player used last.
        _currentCategory = _defaultCategory;
        // Selecting the tab also fills the rows through the CategorySelected handler, even if that
        // tab was already selected. Without items there are no tabs, and looking one up would
        // throw.
        if (_itemsByCategory.Count > 0)
            _categoriesView.Select(_currentCategory);
        _detailsView.Clear();
        RefreshTeammates();
        RefreshPlayer();
        StartRoutine(KeepFresh());
    }

    /// <summary>
    /// The loop in KeepFresh has no end of its own, so closing the screen has to stop it.
    /// </summary>
    protected override void OnClose() => StopAllRoutines();

    private IEnumerator KeepFresh()
    {
        while (true)
        {
            // The wait comes first because OnOpen has just refreshed everything.
            yield return new WaitSeconds(RefreshInterval);
            RefreshTeammates();
            RefreshPlayer();
            // The room confirms the player's armour a moment later.
            _itemsView.Refresh();
        }
    }

    protected override void OnFrame()
    {
        if (!IsOpened)
            return;
        // A negative row is filtered out here because Click only checks the upper end. Rows past
        // the last shown item are ignored there.
        if (Keys.DownRow() is var row and >= 0)
            _itemsView.Click(row);
        if (Keys.Down(GameKey.PreviousKind))
            _categoriesView.SelectBeside(_currentCategory, -1);
        if (Keys.Down(GameKey.NextKind))
            _categoriesView.SelectBeside(_currentCategory, 1);
        // The screen opens while the key is held. So the key only closes it after it has been pressed again and released.
        _isKeyClosing |= Keys.Down(GameKey.Buy) && Time.Now > _openedAt;
        // Example: if the key is still held from opening, the flag is false and the release
        // returns here. The next press sets the flag, and the release after it closes the screen.
        if (!_isKeyClosing || !Keys.Up(GameKey.Buy))
            return;
        // On slow computers, a short press is over within a frame. The button would open the screen again.
        Keys.Use(GameKey.Buy);
        Close();
    }

    private void RefreshItems()
    {
        var items = _itemsByCategory[_currentCategory];
        if (_shop.SellsToBothTeams)
        {
            // With a shop for both teams, the team filter is skipped and every category is sorted
            // from cheap to expensive.
            _itemsView.SetItems([.. items.OrderBy(item => item.Cost)]);
            return;
        }
        var mine = items.Where(item => item.IsAvailableFor(PhotonNetwork.player.GetTeam()));
        // Equipment starts with the most expensive item and gets translated names, other
        // categories start with the cheapest. This order also decides which number key belongs to
        // which item.
        if (_currentCategory == WeaponCategory.Equipment)
            _itemsView.SetEquipmentItems([.. mine.OrderByDescending(item => item.Cost)]);
        else
            _itemsView.SetItems([.. mine.OrderBy(item => item.Cost)]);
    }

    private void RefreshPlayer()
    {
        _weaponView.SetPlayer(PlayerManager.Instance.LocalPlayer);
        _moneyText.SetValue(PhotonNetwork.player.GetMoney());
    }

    private void RefreshTeammates()
    {
        _teammatesWeaponsView.ResetCounter();
        // Teammates without a player object in the scene are skipped, so the list can be shorter
        // than the team.
        foreach (var player in PhotonNetwork.playerList.GetByTeamEnumerable(PhotonNetwork.player.GetTeam(), excludeLocal: true))
            if (PlayerManager.Instance.GetPlayerByActorId(player.actorID) is var body && body != null)
                _teammatesWeaponsView.AddPlayer(body);
        _teammatesWeaponsView.HideUnused();
    }

    private void ShowDetails(InventoryParameters item) => _detailsView.Show(item, hasPrice: _itemsView.ShowPrices);

    /// <summary>
    /// Called by the items view after it has checked that the player can take the item. The type of
    /// the item picks the shop method, and a type that is neither weapon nor equipment throws.
    /// </summary>
    private void Buy(InventoryParameters item)
    {
        ShowDetails(item);
        switch (item)
        {
            case WeaponParameters weapon:
                _shop.SelectWeapon(weapon);
                break;
            case EquipmentParameters equipment:
                _shop.SelectEquipment(equipment);
                SoundManager.Instance.PlayClick();
                break;
            default:
                throw new InvalidOperationException($"Unexpected type {item.GetType().Name}");
        }
        // Money and rows are read again right away, so the player does not wait for the next round
        // of KeepFresh.
        RefreshPlayer();
        RefreshItems();
    }
}
