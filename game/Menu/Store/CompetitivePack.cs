/*
 * Groups items under one title and draws the pack as bought, available or locked. It doesn't work
 * out its state: the controller passes in two facts through SetState, and flags, lock image and
 * colors follow from them. Initialize connects the items, and the product id has to be set before
 * a price is requested.
 */
namespace Korvanth.Vashmere.Main.Store;

/// <summary>A pack for ranked players. The player has to buy all packs before it first.</summary>
public sealed class CompetitivePack : Component
{
    [Field]
    private Label _packNameText = null!;

    [Field]
    private Image _lockImage = null!;

    [Field]
    private Panel _backgroundImage = null!;

    [Field]
    private Color _boughtNameColor = Color.White;

    [Field]
    private Color _availableNameColor = Color.White;

    [Field]
    private Color _normalNameColor = Color.White;

    [Field]
    private Color _unlockedBackgroundColor = Color.White;

    [Field]
    private Color _lockedBackgroundColor = Color.White;

    [Field]
    private CompetitivePackItem[] _items = [];

    public CompetitivePackItem[] Items => _items;
    public string Title => _packNameText.Text;
    public bool IsBought { get; private set; }
    public bool IsAvailable { get; private set; }
    public string ProductId { get; set; } = "";

    /// <summary>Empty for the first pack.</summary>
    public string PreviousPackName { get; set; } = "";

    public void Initialize(Action<CompetitivePack, CompetitivePackItem> itemClicked)
    {
        foreach (var item in _items)
        {
            // The color of an available pack's name doubles as the color of a selected item's
            // name.
            item.Initialize(_availableNameColor, _normalNameColor);
            // The pack adds itself to the click, so the listener learns which pack the item
            // belongs to.
            item.Clicked = clicked => itemClicked(this, clicked);
        }
    }

    /// <param name="previousBought">True if the player has bought all packs before this one.</param>
    public void SetState(bool bought, bool previousBought)
    {
        (IsBought, IsAvailable) = (bought, previousBought && !bought);
        // Not bought with an unbought predecessor means locked; not bought with all predecessors
        // bought means available. A bought pack is neither, whatever the second argument says.
        _lockImage.SceneObject.SetActive(!bought && !previousBought);
        _backgroundImage.Color = bought || previousBought ? _unlockedBackgroundColor : _lockedBackgroundColor;
        _packNameText.Color =
            bought ? _boughtNameColor
            : previousBought ? _availableNameColor
            : _normalNameColor;
    }

    public string GetStringItems() => string.Join('\n', _items.Select(item => item.FullName));

    /// <summary>Returns the store's text for the price.</summary>
    public string GetPrice() => InAppManager.Instance.GetLocalizedPrice(ProductId);
}
