using Korvanth.Zenk.Server.Tables;

namespace Korvanth.Zenk.Server.Market;

/// <summary>
/// Keep a small market alive: whoever plays alone finds something to buy and somebody who buys. They are players like others, with
/// requests like others, and come back every day.
/// </summary>
internal sealed class PracticeTraders(Backend backend) : Service(backend)
{
    private const int ChangedADay = 40;
    private static readonly TimeSpan _day = TimeSpan.FromDays(1);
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
    }

    private void Trade()
    {
        var last = Db.Long($"SELECT value FROM fact WHERE name = 'last trading day'");
        if (Now - last >= _day.TotalMilliseconds)
        {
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

    // One sale and one order of each kind, as far as they are missing.
    private void Offer(Definition item)
    {
        var traders = _names.Select(IdOf).ToArray();
        if (!HasRequest(MarketRequestType.SaleRequest))
            Add(MarketRequestType.SaleRequest, 0.9 + Dice.NextDouble() * 0.35);
        if (!HasRequest(MarketRequestType.PurchaseRequest))
            Add(MarketRequestType.PurchaseRequest, 0.6 + Dice.NextDouble() * 0.25);

        bool HasRequest(MarketRequestType type) =>
            Db.Any(
                $"SELECT 1 FROM request WHERE definition = {item.Id} AND type = {type} AND player IN {traders} AND state != {RequestState.Cancelling}"
            );

        void Add(MarketRequestType type, double share)
        {
            var trader = traders[Dice.Next(traders.Length)];
            var cents = Math.Max(2, (long)(item.Value * share * 100));
            if (type == MarketRequestType.PurchaseRequest)
                Backend.Belongings.Earn(trader, Catalogue.Gold, cents);
            Backend.OrderBook.Add(trader, type, item.Id, cents, 1);
        }
    }

    private static string IdOf(string name) =>
        "trader" + Convert.ToHexStringLower(System.Text.Encoding.UTF8.GetBytes(name)).PadRight(18, '0')[..18];
}
