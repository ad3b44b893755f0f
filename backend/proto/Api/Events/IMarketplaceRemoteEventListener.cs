/*
 * Declares events for two scopes of the market. The first two concern the player's requests, the
 * others concern trades and arrive only after a subscription to their topic.
 */
using Korvanth.RpcSupport;
using Korvanth.Zenk.Protobuf;

namespace Korvanth.Zenk.Api;

/// <summary>Events about requests on the market. Trade events require a subscription.</summary>
[EventListener("MarketplaceRemoteEventListener")]
public interface IMarketplaceRemoteEventListener
{
    [Event("onPlayerRequestOpened")]
    void OnPlayerRequestOpened(OnPlayerRequestOpenedEvent openRequestEvent);

    [Event("onPlayerRequestClosed")]
    void OnPlayerRequestClosed(OnPlayerRequestClosedEvent closedRequestEvent);

    /// <summary>
    /// Without a subscription through IZenkRemoteService, this and the two trade request events
    /// below do not arrive.
    /// </summary>
    [Event("onTradeUpdated")]
    void OnTradeUpdated(OnTradeUpdatedEvent tradeUpdatedEvent);

    [Event("onTradeRequestOpened")]
    void OnTradeRequestOpened(OnTradeRequestOpenedEvent openedEvent);

    [Event("onTradeRequestClosed")]
    void OnTradeRequestClosed(OnTradeRequestClosedEvent closedEvent);
}
