/*
 * Keeps the market busy with a fixed set of made-up players, whose requests go through the same
 * order book as everybody's. Start creates those that are missing and sets off two timers that
 * renew themselves, so it must run only once. Trade runs daily, withdraws old requests and fills
 * the gaps. DealLater makes a small random deal every few seconds while somebody is connected.
 * Prices are shares of an item's value, turned into hundredths of gold.
 */
using Korvanth.Zenk.Server.Players;
using Korvanth.Zenk.Server.Tables;

namespace Korvanth.Zenk.Server.Market;

/// <summary>
/// Practice players who trade on the market, so that a single player can always buy and sell. They use normal requests and return every
/// day.
/// </summary>
internal sealed class PracticeTraders(Backend backend) : Service(backend)
{
    /// <summary>
    /// Limits how many of the oldest requests one daily round withdraws.
    /// </summary>
    private const int ChangedADay = 40;

    // The lowest price that traders accept, as a share of an item's value.
    private const double LowestShare = 0.6;
    /// <summary>
    /// The highest share of the value that a trader pays for a player's offer. Sell stays just
    /// below it too.
    /// </summary>
    private const double HighestShare = 1.25;
    /// <summary>
    /// From this number on, Deal adds no further offers of an item.
    /// </summary>
    private const int MostOffers = 8;
    private static readonly TimeSpan _day = TimeSpan.FromDays(1);
    /// <summary>
    /// The id is made from the name. Renaming a trader creates a new player, and the old one's
    /// requests are no longer found by the queries here.
    /// </summary>
    private static readonly string[] _names =
    [
        "Nadia",
        "Old Tomas",
        "Kestrel",
        "Saltgate Bazaar",
        "Ines",
        "Uncle Bo",
        "Marrow",
        "Tin Whistle",
    ];

    private Random Dice => Backend.Options.Dice;

    public void Start()
    {
        foreach (var name in _names)
            if (!Db.Any($"SELECT 1 FROM player WHERE id = {IdOf(name)}"))
            {
                Backend.Players.Create(IdOf(name), []);
                Db.Execute($"UPDATE player SET name = {name} WHERE id = {IdOf(name)}");
            }
        Trade();
        DealLater();
    }

    private void Trade()
    {
        var last = Db.Long($"SELECT value FROM fact WHERE name = 'last trading day'");
        // The time of the last round is in the database, so a restart within a day does not trade
        // again.
        if (Now - last >= _day.TotalMilliseconds)
        {
            // Has to come before Offer, which counts what is left and does not count requests that
            // are being cancelled.
            Withdraw();
            foreach (var item in Backend.Catalogue.All.Where(item => item.IsTradable))
                Offer(item);
            Db.Execute($"INSERT OR REPLACE INTO fact VALUES ('last trading day', {Now})");
        }
        Backend.After(_day, Trade);
    }

    private void Withdraw()
    {
        var traders = _names.Select(IdOf);
        var tired = Db.All(
            $"SELECT {Request.Columns} FROM request r WHERE r.player IN {traders} AND r.state = {RequestState.Open} ORDER BY r.created LIMIT {ChangedADay}",
            Request.Read
        );
        foreach (var request in tired)
            Backend.OrderBook.Cancel(request);
    }

    // Creates missing requests: some offers for each kind of item, fewer for rare ones, and one order.
    private void Offer(Definition item)
    {
        // The division drops the remainder: 1 or 2 offers for Arcane and the rarity just below it,
        // 3 or 4 for one four steps below.
        var wanted = 1 + (Rarity.Arcane - item.Rarity) / 2 + Dice.Next(2);
        for (var sales = CountRequests(item, MarketRequestType.SaleRequest); sales < wanted; sales++)
            Sell(item);
        if (CountRequests(item, MarketRequestType.PurchaseRequest) == 0)
            Order(item);
    }

    private long CountRequests(Definition item, MarketRequestType type) =>
        Db.Long(
            $"SELECT COUNT(*) FROM request WHERE definition = {item.Id} AND type = {type} AND player IN {_names.Select(IdOf)} AND state != {RequestState.Cancelling}"
        );

    /// <summary>
    /// Asks 90 to just under 125 percent of the value. Orders pay less than 85, so apart from very
    /// cheap items the two do not meet by themselves.
    /// </summary>
    private void Sell(Definition item) => Add(MarketRequestType.SaleRequest, item, 0.9 + Dice.NextDouble() * 0.35);

    private void Order(Definition item) => Add(MarketRequestType.PurchaseRequest, item, 0.6 + Dice.NextDouble() * 0.25);

    private void Add(MarketRequestType type, Definition item, double share)
    {
        var trader = PickTrader();
        // A value of 2 and a share of 0.9 make 180. The minimum is 2 because the commission is at
        // least 1, which would leave the seller nothing of a price of 1.
        var cents = Math.Max(2, (long)(item.Value * share * 100));
        // An order needs money behind it, so the trader first receives exactly its price.
        if (type == MarketRequestType.PurchaseRequest)
            Backend.Belongings.Earn(trader, Catalogue.Gold, cents);
        Backend.OrderBook.Add(trader, type, item.Id, cents, 1);
    }

    private string PickTrader() => IdOf(_names[Dice.Next(_names.Length)]);

    // ---- all day long ----

    private void DealLater() =>
        Backend.After(
            TimeSpan.FromSeconds(3 + Dice.Next(8)),
            () =>
            {
                // With nobody connected the market rests, but the timer is still set again, for 3
                // to 10 seconds.
                if (Backend.Sessions.All.Any())
                    Deal();
                DealLater();
            }
        );

    /// <summary>
    /// Makes random deals, mostly for items that somebody is looking at. Sometimes a trader buys a player's offer at a fair price. Traders
    /// never buy from each other what a player could buy cheaply.
    /// </summary>
    private void Deal()
    {
        // The search only runs in one of six cases. If it finds nothing, an ordinary deal follows.
        if (Dice.Next(6) == 0 && PickOfferOfPlayers() is { } offer)
        {
            Buy(offer);
            return;
        }
        Definition[] choice =
        [
            .. Backend.Catalogue.All.Where(item => item.IsTradable && Backend.Sessions.Subscribers(Topics.Trade + item.Id).Any()),
        ];
        // A third of the time watched items get no preference, so that the others move as well.
        if (choice.Length == 0 || Dice.Next(3) == 0)
            choice = [.. Backend.Catalogue.All.Where(item => item.IsTradable)];
        var picked = choice[Dice.Next(choice.Length)];
        var sales = CountRequests(picked, MarketRequestType.SaleRequest);
        // With 5 offers, half the deals add one, a quarter take one back and a quarter fill an
        // order. With 8 none is added, and with 2 or fewer none is taken back.
        if (sales < MostOffers && Dice.Next(2) == 0)
            Sell(picked);
        else if (sales > 2 && Dice.Next(2) == 0)
            TakeBack(picked);
        else
            FillOrder(picked);
    }

    private void TakeBack(Definition item)
    {
        var dearest = Db.First(
            $"SELECT {Request.Columns} FROM request r WHERE r.definition = {item.Id} AND r.type = {MarketRequestType.SaleRequest} AND r.state = {RequestState.Open} AND r.player IN {_names.Select(IdOf)} ORDER BY r.cents DESC LIMIT 1",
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
        // For a value of 10, an order must pay at least 600. If none does, a trader places an
        // order instead.
        if (order == null || order.Cents < item.Value * LowestShare * 100)
        {
            Order(item);
            return;
        }
        var seller = PickTrader();
        // Traders do not sell to themselves. If the dice pick the one who ordered, nothing happens
        // this time.
        if (seller != order.Player)
            Backend.OrderBook.Add(seller, MarketRequestType.SaleRequest, item.Id, order.Cents, 1);
    }

    private Request? PickOfferOfPlayers() =>
        Db.All(
                $"SELECT {Request.Columns} FROM request r WHERE r.type = {MarketRequestType.SaleRequest} AND r.state = {RequestState.Open} AND r.player NOT IN {_names.Select(IdOf)}",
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

    /// <summary>
    /// For a value of 10 the limit is 1250. The offer must also share the lowest open price,
    /// traders' offers included, so a player cannot sell past a cheaper one.
    /// </summary>
    private bool IsFair(Request sale) =>
        sale.Cents <= Backend.Catalogue.Get(sale.Definition).Value * HighestShare * 100
        && PickCheapest(Backend.Catalogue.Get(sale.Definition))?.Cents >= sale.Cents;

    private void Buy(Request sale)
    {
        var buyer = PickTrader();
        Backend.Belongings.Earn(buyer, Catalogue.Gold, sale.Cents);
        // Several offers can have the same price, so the id says which one is meant.
        Backend.OrderBook.Add(buyer, MarketRequestType.PurchaseRequest, sale.Definition, sale.Cents, 1, saleId: sale.Id);
    }

    /// <summary>
    /// Always 24 characters: "Ines" becomes trader496e65730000000000. Only the first nine bytes of
    /// a name count, so names must differ within them.
    /// </summary>
    private static string IdOf(string name) =>
        "trader" + Convert.ToHexStringLower(System.Text.Encoding.UTF8.GetBytes(name)).PadRight(18, '0')[..18];
}
