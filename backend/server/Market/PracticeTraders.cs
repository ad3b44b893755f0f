using Korvanth.Zenk.Server.Players;
using Korvanth.Zenk.Server.Tables;

namespace Korvanth.Zenk.Server.Market;

/// <summary>
/// Some bots trade on the market, so that a single player can always buy and sell. They use normal requests and return every
/// day.
/// </summary>
internal sealed class PracticeTraders(Backend backend) : Service(backend)
{
    private const int ChangedADay = 40;

    // The lowest price that traders accept, as a share of an item's value.
    private const double LowestShare = 0.6;
    private const double HighestShare = 1.25;
    private const int FewestOffers = 3;
    private const int MostOffers = 8;
    private static readonly TimeSpan _day = TimeSpan.FromDays(1);

    /// <summary>One of three, so that they come from all clans.</summary>
    private static readonly string[] _traders =
    [
        .. Table.Read("people").Lines.Where((_, place) => place % 3 == 0).Select(line => PracticePeople.IdOf(line["name"])),
    ];

    private Random Dice => Backend.Options.Dice;

    public void Start()
    {
        if (Db.Any($"SELECT 1 FROM player WHERE id LIKE 'trader%'"))
            Replace();
        Trade();
        DealLater();
    }

    /// <summary>Earlier versions had traders who did nothing else. The bots take over their market.</summary>
    private void Replace()
    {
        Db.Execute($"DELETE FROM request WHERE player LIKE 'trader%'");
        Db.Execute($"DELETE FROM player WHERE id LIKE 'trader%'");
        Db.Execute($"DELETE FROM fact WHERE name = 'last trading day'");
    }

    private void Trade()
    {
        var now = Now;
        // Scheduled first, so that it goes on after a failure.
        Backend.After(_day, Trade);
        var last = Db.Long($"SELECT value FROM fact WHERE name = 'last trading day'");
        if (now - last >= _day.TotalMilliseconds)
        {
            Withdraw();
            foreach (var item in Backend.Catalogue.All.Where(item => item.IsTradable))
                Offer(item);
            Db.Execute($"INSERT OR REPLACE INTO fact VALUES ('last trading day', {now})");
        }
    }

    private void Withdraw()
    {
        var tired = Db.All(
            $"SELECT {Request.Columns} FROM request r WHERE r.player IN {_traders} AND r.state = {RequestState.Open} ORDER BY r.created LIMIT {ChangedADay}",
            Request.Read
        );
        foreach (var request in tired)
            Backend.OrderBook.Cancel(request);
    }

    // Creates missing requests: some offers for each kind of item, fewer for rare ones, and one order.
    private void Offer(Definition item)
    {
        var wanted = Math.Clamp(MostOffers - (int)item.Rarity + Dice.Next(3), FewestOffers, MostOffers);
        for (var sales = CountRequests(item, MarketRequestType.SaleRequest); sales < wanted; sales++)
            Sell(item, sales);
        if (CountRequests(item, MarketRequestType.PurchaseRequest) == 0)
            Order(item);
    }

    private long CountRequests(Definition item, MarketRequestType type) =>
        Db.Long(
            $"SELECT COUNT(*) FROM request WHERE definition = {item.Id} AND type = {type} AND player IN {_traders} AND state != {RequestState.Cancelling}"
        );

    /// <param name="others">Offers of other traders: each asks a little more than the one before.</param>
    private void Sell(Definition item, long others) =>
        Add(MarketRequestType.SaleRequest, item, 0.9 + (others + Dice.NextDouble()) * 0.045, Dice.Next(10) == 0 ? Use(item) : null);

    /// <summary>Somebody has played with it: it has counted kills, and there are stickers on it.</summary>
    private PlayerInventoryItem? Use(Definition item)
    {
        if (!item.IsGunSkin)
            return null;
        var used = new PlayerInventoryItem();
        if (item.IsStatTrack)
            Set(ItemKeys.StatTrackValue, Dice.Next(20, 900));
        var stickers = Backend.Catalogue.All.Where(other => other.Kind == InventoryKind.Sticker).ToArray();
        var count = Dice.Next(1, 4);
        for (var place = 1; place <= count; place++)
            Set(ItemKeys.Sticker(place), stickers[Dice.Next(stickers.Length)].Id);
        return used;

        void Set(string name, int value) => used.Properties[name] = new InventoryItemProperty { Type = PropertyType.Int, IntValue = value };
    }

    private void Order(Definition item) => Add(MarketRequestType.PurchaseRequest, item, 0.6 + Dice.NextDouble() * 0.25);

    private void Add(MarketRequestType type, Definition item, double share, PlayerInventoryItem? used = null)
    {
        var trader = PickTrader();
        var cents = Math.Max(2, (long)(item.Value * share * 100));
        if (type == MarketRequestType.PurchaseRequest)
            Backend.Belongings.Earn(trader, CurrencyIds.Gold, cents);
        Backend.OrderBook.Add(trader, type, item.Id, cents, 1, used);
    }

    private string PickTrader() => _traders[Dice.Next(_traders.Length)];

    private void DealLater() =>
        Backend.After(
            TimeSpan.FromSeconds(3 + Dice.Next(8)),
            () =>
            {
                DealLater();
                if (Backend.Sessions.All.Any())
                    Deal();
            }
        );

    /// <summary>
    /// Makes random deals, mostly for items that somebody is looking at. Sometimes a trader buys a player's offer at a fair price. Traders
    /// never buy from each other what a player could buy cheaply.
    /// </summary>
    private void Deal()
    {
        if (Dice.Next(6) == 0 && PickOfferOfPlayers() is { } offer)
        {
            Buy(offer);
            return;
        }
        Definition[] choice =
        [
            .. Backend.Catalogue.All.Where(item => item.IsTradable && Backend.Sessions.Subscribers(Topics.Trade + item.Id).Any()),
        ];
        if (choice.Length == 0 || Dice.Next(3) == 0)
            choice = [.. Backend.Catalogue.All.Where(item => item.IsTradable)];
        var picked = PickEmptyShelf() ?? choice[Dice.Next(choice.Length)];
        var sales = CountRequests(picked, MarketRequestType.SaleRequest);
        if (sales < MostOffers && Dice.Next(2) == 0)
            Sell(picked, sales);
        else if (sales > FewestOffers && Dice.Next(2) == 0)
            TakeBack(picked);
        else
            FillOrder(picked);
    }

    /// <summary>What players have bought up comes back within minutes.</summary>
    private Definition? PickEmptyShelf()
    {
        var offers = Db.All(
                $"SELECT definition, COUNT(*) FROM request WHERE type = {MarketRequestType.SaleRequest} AND player IN {_traders} GROUP BY definition",
                row => (Definition: row.Int(0), Count: row.Int(1))
            )
            .ToDictionary(row => row.Definition, row => row.Count);
        var empty = Backend.Catalogue.All.Where(item => item.IsTradable && offers.GetValueOrDefault(item.Id) < FewestOffers).ToArray();
        return empty.Length == 0 ? null : empty[Dice.Next(empty.Length)];
    }

    private void TakeBack(Definition item)
    {
        var dearest = Db.First(
            $"SELECT {Request.Columns} FROM request r WHERE r.definition = {item.Id} AND r.type = {MarketRequestType.SaleRequest} AND r.state = {RequestState.Open} AND r.player IN {_traders} ORDER BY r.cents DESC LIMIT 1",
            Request.Read
        );
        if (dearest != null)
            Backend.OrderBook.Cancel(dearest);
    }

    // Sells to the highest order if its price is high enough.
    private void FillOrder(Definition item)
    {
        var order = Db.First(
            $"SELECT {Request.Columns} FROM request r WHERE r.definition = {item.Id} AND r.type = {MarketRequestType.PurchaseRequest} AND r.state = {RequestState.Open} ORDER BY r.cents DESC LIMIT 1",
            Request.Read
        );
        if (order == null || order.Cents < item.Value * LowestShare * 100)
        {
            Order(item);
            return;
        }
        var seller = PickTrader();
        if (seller != order.Player)
            Backend.OrderBook.Add(seller, MarketRequestType.SaleRequest, item.Id, order.Cents, 1);
    }

    private Request? PickOfferOfPlayers() =>
        Db.All(
                $"SELECT {Request.Columns} FROM request r WHERE r.type = {MarketRequestType.SaleRequest} AND r.state = {RequestState.Open} AND r.player NOT IN {_traders}",
                Request.Read
            )
            .Where(IsFair)
            .OrderBy(_ => Dice.Next())
            .FirstOrDefault();

    private Request? PickCheapest(Definition item) =>
        Db.First(
            $"SELECT {Request.Columns} FROM request r WHERE r.definition = {item.Id} AND r.type = {MarketRequestType.SaleRequest} AND r.state = {RequestState.Open} ORDER BY r.cents, r.created LIMIT 1",
            Request.Read
        );

    private bool IsFair(Request sale) =>
        sale.Cents <= Backend.Catalogue.Get(sale.Definition).Value * HighestShare * 100
        && PickCheapest(Backend.Catalogue.Get(sale.Definition))?.Cents >= sale.Cents;

    private void Buy(Request sale)
    {
        var buyer = PickTrader();
        Backend.Belongings.Earn(buyer, CurrencyIds.Gold, sale.Cents);
        Backend.OrderBook.Add(buyer, MarketRequestType.PurchaseRequest, sale.Definition, sale.Cents, 1, saleId: sale.Id);
    }
}
