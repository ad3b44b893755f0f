using Korvanth.Vashmere.Main.Inspect;
using Korvanth.Zenk.Actions;
using Korvanth.Zenk.Marketplace;

namespace Korvanth.Vashmere.Main.Market.Requests;

/// <summary>Shows the item of a request in 3D, with its stickers and kill counter.</summary>
public sealed class InspectRequestAction : IMarketplaceAction
{
    public MarketplaceActionId Id => MarketplaceActionId.Inspect;

    public string LocalizedText => Texts.Get("Inventory/Inspect");

    public bool IsAvailable(ZenkMarketplaceRequest? request) =>
        request != null && InspectController.Instance.IfAlive()?.CanBeInspected(request.ItemDefinitionId) == true;

    public void Execute(ZenkMarketplaceRequest request) => InspectController.Instance!.Open(request);
}
