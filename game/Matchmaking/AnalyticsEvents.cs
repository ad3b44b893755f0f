/*
 * Turns failures and received items into pairs of a category and a name, and adds 1 for such a
 * pair in ZenkAnalytics. The public methods choose the category, the NameOf overloads and SendDrop
 * build names, and Count sends the pair, or does nothing while ZenkAnalytics has no instance. The
 * two methods for room and connection failures go through TrySend, which logs exceptions; in the
 * others, an exception reaches the caller.
 */
using Korvanth.Vashmere.Items;
using Korvanth.Vashmere.Matchmaking;
using Korvanth.Zenk.Analytics;
using Korvanth.Zenk.Api;
using Korvanth.Zenk.Inventory;

namespace Korvanth.Vashmere.Analytics;

/// <summary>Reports errors and received items to the analytics.</summary>
public static class AnalyticsEvents
{
    private static readonly Log _log = Log.GetLogger(nameof(AnalyticsEvents));

    public static void SendMainError(string failure) => Count("main", failure);

    public static void SendAuthError(string failure) => Count("zenk_auth", failure);

    /// <summary>Reports why the player could not join a room. This method never throws.</summary>
    public static void SendRoomServiceError(Exception? failure)
    {
        // A cancelled search, including a TaskCanceledException, is not counted as a failure.
        if (failure is null or OperationCanceledException)
            return;
        // The lambda also builds the strings, so an exception while reading the region or the
        // failure's details is caught too.
        TrySend(() =>
            Count(
                "photon_" + RegionLocation,
                failure switch
                {
                    PhotonCreateRoomException e => $"PhotonCreateRoomException({NameOf(e.Code)})",
                    PhotonJoinRoomException e => $"PhotonJoinRoomException({NameOf(e.Code)})",
                    PhotonConnectionFailedException e => $"PhotonConnectionFailedException({e.ServerConnection})({e.DisconnectCause})",
                    PhotonStateException e => $"PhotonStateException({e.Operation},{e.ConnectionState})",
                    _ => failure.GetType().Name,
                }
            )
        );
    }

    /// <summary>Reports a lost connection to a match. This method never throws.</summary>
    public static void SendGameDisconnect(DisconnectCause cause) =>
        TrySend(() => Count("game_disconnects_" + RegionLocation, cause.ToString()));

    public static void SendCaseOpened(ZenkInventoryItemDefinition container, ZenkInventoryItemDefinition item)
    {
        // IDs 401 to 499, both included, are counted as boxes: 401 gives open_box_ and 500 gives
        // open_case_, followed by the collection.
        var kind = container.Id is >= 401 and <= 499 ? "open_box" : "open_case";
        Count($"{kind}_{container.GetCollection()}", NameOf(item));
    }

    public static void SendGiftOpened(ZenkInventoryItemDefinition gift, ZenkInventoryItemDefinition item) =>
        Count($"RECIPE_GIFT_{gift.Id}", NameOf(item));

    /// <summary>Items are crafted from items that are one step less rare.</summary>
    public static void SendItemCrafted(ZenkInventoryItemDefinition item) =>
        Count($"craft_{item.GetSkinValue() - 1}{CounterSuffix(item)}", NameOf(item));

    public static void SendBonusDrop(ZenkInventoryResult result) => SendDrop("drop_on_bonus", result);

    public static void SendInGameDrop(ZenkInventoryResult result) => SendDrop("drop_in_game", result);

    public static void SendRankedInGameDrop(ZenkInventoryResult result) => SendDrop("drop_in_game_ranked", result);

    public static void SendLevelUpDrop(ZenkInventoryResult result) => SendDrop("drop_on_levelup", result);

    public static void SendGoodGameDrop(ZenkInventoryResult result) => SendDrop("drop_on_goodgame", result);

    public static void SendRankedGoodGameDrop(ZenkInventoryResult result) => SendDrop("drop_on_goodgame_ranked", result);

    /// <param name="reason">The store's reason for the failure.</param>
    public static void SendGoldPurchaseError(Enum reason) => Count("gold_in_app_errors", reason.ToString());

    /// <inheritdoc cref="SendGoldPurchaseError"/>
    public static void SendSpecialOfferPurchaseError(Enum reason) => Count("special_offer_errors", reason.ToString());

    /// <inheritdoc cref="SendGoldPurchaseError"/>
    public static void SendPassLevelsPurchaseError(Enum reason) => Count("project_z9_get_levels_error", reason.ToString());

    /// <inheritdoc cref="SendGoldPurchaseError"/>
    public static void SendCompetitivePurchaseError(Enum reason) => Count("competitive_in_app_errors", reason.ToString());

    /// <summary>
    /// MatchmakingController reports from a catch block before it rethrows. An exception from here
    /// would replace the failure that its caller has to see.
    /// </summary>
    private static void TrySend(Action send)
    {
        try
        {
            send();
        }
        catch (Exception failure)
        {
            _log.Error(failure);
        }
    }

    /// <summary>
    /// Without a selected region this is empty, and the category ends with its underscore, as in
    /// photon_.
    /// </summary>
    private static string RegionLocation => Regions.TryGetSelectedRegion()?.Location ?? "";

    private static void SendDrop(string category, ZenkInventoryResult result)
    {
        // Only the first item is counted, even if there are more. Coins count only if there is no
        // first item with a definition: 50 coins become C50, and a result with neither sends
        // nothing.
        if (result.InventoryItems is [{ Definition: { } definition }, ..])
            Count(category, NameOf(definition));
        else if (result.Currencies.GetValueOrDefault(CurrencyIds.Coins) is > 0 and var coins)
            Count(category, $"C{coins}");
    }

    private static string NameOf(ZenkInventoryItemDefinition item) => item.DisplayName + CounterSuffix(item);

    /// <summary>
    /// Keeps items with the suffix apart from plain ones of the same display name. For crafted
    /// items the category gets it too.
    /// </summary>
    private static string CounterSuffix(ZenkInventoryItemDefinition item) => InventoryManager.Instance.IsStatTrack(item.Id) ? "_ST" : "";

    /// <summary>
    /// A code without a member in RefusalCode comes out as its number.
    /// </summary>
    private static string NameOf(short code) => ((RefusalCode)code).ToString();

    private static void Count(string category, string name) => ZenkAnalytics.Instance?.SendEventInc(category, name, 1);
}
