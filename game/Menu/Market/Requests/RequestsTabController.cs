using Korvanth.Vashmere.UI;
using Korvanth.Zenk.Marketplace;

namespace Korvanth.Vashmere.Main.Market.Requests;

/// <summary>The base of the pages with the player's requests. They show either sales or purchases.</summary>
/// <typeparam name="T">The concrete class itself.</typeparam>
public abstract class RequestsTabController<T> : TabController<T>
    where T : RequestsTabController<T>
{
    /// <summary>In the content it has the colour of the selected button.</summary>
    [Field]
    private Panel _salesButton = null!;

    /// <summary>In the content it has the colour of the other button.</summary>
    [Field]
    private Panel _purchasesButton = null!;

    private Color _activeColor;
    private Color _inactiveColor;

    protected ZenkMarketplaceRequestType RequestType { get; private set; }

    protected override void OnInitialize()
    {
        base.OnInitialize();
        (_activeColor, _inactiveColor) = (_salesButton.Color, _purchasesButton.Color);
        ButtonOf(_salesButton).Clicked += () => Show(ZenkMarketplaceRequestType.Sale);
        ButtonOf(_purchasesButton).Clicked += () => Show(ZenkMarketplaceRequestType.Purchase);
    }

    private static Button ButtonOf(Panel ground) => ground.GetComponentInParents<Button>(inactive: true)!;

    protected override void OnOpen() => Show(ZenkMarketplaceRequestType.Sale);

    protected override void OnClose() { }

    private void Show(ZenkMarketplaceRequestType type)
    {
        RequestType = type;
        var areSales = type == ZenkMarketplaceRequestType.Sale;
        _salesButton.Color = areSales ? _activeColor : _inactiveColor;
        _purchasesButton.Color = areSales ? _inactiveColor : _activeColor;
        Refresh();
    }

    protected abstract void Refresh();
}
