/*
 * Checks that the stored data stay complete when the server is killed in the middle of its work.
 * In the first test, trader threads send random market operations while the test's own thread
 * restarts the server; they share the counter done and the flag isOver. The totals are read from
 * the database file once the traders have ended and the server is dead. The second test restarts
 * the server after each confirmed action and asks it for the result again.
 */
using Korvanth.Zenk.Accounts;
using Korvanth.Zenk.Server.Data;

namespace Korvanth.Zenk.Server.Tests;

public class ConservationTests
{
    private const int Players = 10;
    private const int Operations = 10_000;
    private const int Kills = 4;
    private const int Case = 301;
    /// <summary>
    /// In cents, like the money table: 100 gold.
    /// </summary>
    private const int CasePrice = 100_00;

    /// <summary>
    /// Ten players trade while the server is killed and restarted repeatedly. In the end, all gold and all cases must be where they belong.
    /// </summary>
    [Fact]
    public void Killing_the_server_neither_loses_nor_duplicates_items()
    {
        using var server = new DoomedServer();
        var done = 0;
        var isOver = false;
        var traders = Enumerable.Range(0, Players).Select(number => new Thread(() => Trade(number)) { IsBackground = true }).ToArray();
        foreach (var trader in traders)
            trader.Start();
        for (var kill = 1; kill <= Kills; kill++)
        {
            // With 10,000 operations and 4 kills, the restarts come after about 2,000, 4,000,
            // 6,000 and 8,000 operations, and the last fifth runs undisturbed.
            Await(kill * Operations / (Kills + 1));
            server.Restart();
        }
        Await(Operations);
        isOver = true;
        foreach (var trader in traders)
            trader.Join();
        // Nothing may write any more, because the queries below are separate and their results
        // must fit together.
        server.Kill();

        using var data = new Database(Path.Combine(server.Folder, "backend.db"));
        var gold = data.Long($"SELECT SUM(cents) FROM money WHERE currency = 102");
        // A case on offer has left the item table and exists as a request of type 1, so both
        // places are counted.
        var cases =
            data.Long($"SELECT COUNT(*) FROM item WHERE definition = {Case}") + data.Long($"SELECT COUNT(*) FROM request WHERE type = 1");
        var deals = data.All($"SELECT record FROM closed_request WHERE reason = 1", row => row.Message<ClosedRequest>(0));
        // Adds what buyers paid and subtracts what sellers received, in cents, which leaves the
        // commission. A deal with 1.10 paid and 1.00 received gives 110 - 100 = 10.
        var commission = deals.Sum(deal => (deal.Type == MarketRequestType.PurchaseRequest ? 1 : -1) * (long)Math.Round(deal.Price * 100));
        Assert.NotEmpty(deals);
        // Each trader starts with 300 gold and one case, and each further case cost 100 gold. With
        // 12 cases and 500 cents of commission, 279,500 cents must be left: 279,500 + 2 * 10,000 +
        // 500 = 300,000.
        Assert.Equal(Players * 300_00L, gold + (cases - Players) * CasePrice + commission);
        Assert.Equal(0, data.Long($"SELECT COUNT(*) FROM money WHERE cents < 0"));

        // Waits for progress one step at a time, so a slow run passes as long as the counter keeps
        // moving.
        void Await(int operations)
        {
            for (var seen = 0; seen < operations; seen = Volatile.Read(ref done))
                Patience.Until(() => Volatile.Read(ref done) > seen, () => { }, () => $"Only {done} operations were done.");
        }

        void Trade(int number)
        {
            // Each trader has a fixed sequence of random numbers, but the threads and the kills
            // still interleave differently in each run.
            var dice = new Random(number);
            using var player = new Resident(server, "trader" + number);
            while (!isOver)
                try
                {
                    // Without a ticket, no sign-in has succeeded yet. Otherwise the trader resumes
                    // as the same player after a restart.
                    if (player.Ticket.Length == 0)
                        player.SignIn();
                    else
                        player.ComeBack();
                    while (!isOver)
                    {
                        Do(player, dice);
                        // Refused operations count too. One that is cut off by a kill throws
                        // before this line and does not count.
                        Interlocked.Increment(ref done);
                    }
                }
                catch (Exception e) when (e is ConnectionFailedException or IOException or RequestTimeoutException)
                {
                    Thread.Sleep(20); // wait until the server is back
                }
        }
    }

    /// <summary>If the server has confirmed an action, it must be stored, even if the server is killed right after the answer.</summary>
    [Fact]
    public void Confirmed_changes_survive_a_killed_server()
    {
        using var server = new DoomedServer();
        using var key = AccountKey.Load(Path.Combine(server.Folder, "account.pem"));
        using var ada = new Resident(server, "", key);
        ada.SignIn();
        ada.Load();
        int[] Items() => [.. ada.Inventory.GetPlayerInventory(default).InventoryItems.Select(item => item.Id)];
        // The first case is opened below and the second is put up for sale.
        var cases = ada.Inventory.BuyInventoryItem(Case, 2, 102, true, default).Select(item => item.Id).ToArray();

        var prize = ada.Inventory.ExecuteRecipe("RECIPE_301", [], [cases[0]], default).InventoryItems.Single().Id;
        Restart();
        Assert.Contains(prize, Items());
        Assert.DoesNotContain(cases[0], Items());

        var sale = ada.Market.CreateSaleRequest(new() { ItemId = cases[1], Price = 5 }, default);
        Restart();
        Assert.Equal(sale, ada.Market.GetPlayerOpenRequests(default).Single().Id);
        Assert.DoesNotContain(cases[1], Items());

        var receipt = Resident.Receipt("gold_pack_500", "t1", ada.Id);
        CurrencyAmount[] Confirm() =>
            [.. ada.Call<IInAppPurchaseRemoteService>().ConfirmGooglePurchase(receipt, key.Sign(receipt), default).Currencies];
        Assert.Equal(500, Confirm().Single().Value);
        Restart();
        // The same receipt again, after a restart: the purchase must be remembered, so it yields
        // no second 500 gold.
        Assert.Empty(Confirm());
        // 300 at the start, minus 200 for two cases, plus 500 from the receipt.
        Assert.Equal(600, ada.Gold);

        // The old connection ends with the old server, so ada has to reconnect before the next
        // call.
        void Restart()
        {
            server.Restart();
            ada.Reconnect();
        }
    }

    /// <summary>
    /// Makes one random move. Refusals are expected, for example when money is short or another
    /// trader was faster, so their codes are dropped; lost connections reach the loop in Trade.
    /// </summary>
    private static void Do(Resident player, Random dice)
    {
        // From 0.01 to 19.99, as the upper bound of Next is exclusive.
        var price = dice.Next(1, 2000) / 100f;
        Resident.Refusal(() =>
        {
            // Yields 1 to 5, and 5 falls to the default branch, which only reads.
            switch (dice.Next(1, 6))
            {
                case 1 when dice.Next(100) == 0: // rarely, because the others would have no money left
                    player.Inventory.BuyInventoryItem(Case, 1, 102, true, default);
                    break;
                case 1:
                    var mine = player
                        .Inventory.GetPlayerInventory(default)
                        .InventoryItems.FirstOrDefault(item => item.ItemDefinitionId == Case);
                    if (mine != null)
                        player.Market.CreateSaleRequest(new() { ItemId = mine.Id, Price = price }, default);
                    break;
                case 2:
                    player.Market.CreatePurchaseRequest(
                        new()
                        {
                            ItemDefinitionId = Case,
                            Price = price,
                            Quantity = dice.Next(1, 4),
                        },
                        default
                    );
                    break;
                case 3:
                    // Between this query and the purchase, another trader can take or cancel the
                    // sale. Such races are part of what the test puts under load.
                    var sale = player.Market.GetTradeOpenSaleRequests(new() { Id = Case, Size = 1 }, default).FirstOrDefault();
                    if (sale != null)
                        player.Market.CreatePurchaseRequestBySale(new() { SaleId = sale.Id }, default);
                    break;
                case 4:
                    var open = player.Market.GetPlayerOpenRequests(default).FirstOrDefault();
                    if (open != null)
                        player.Market.CancelRequest(new() { Id = open.Id }, default);
                    break;
                default:
                    player.Market.GetPlayerProcessingRequests(default);
                    break;
            }
        });
    }
}
