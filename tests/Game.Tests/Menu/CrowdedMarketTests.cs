/*
 * Measures how the market page copes with a huge order book. Fill writes the offers straight into
 * the backend's database, Measure times how long the page takes to show rows again after an
 * action, and Names reads the visible rows for comparison. The test first times opening the page
 * and reloading its list, then adds cheaper offers while it steps frame by frame. During that
 * phase the rows must not change and a frame must stay cheap, and at the end the new price must
 * have reached the list.
 */
using Korvanth.Vashmere.Main.Market;
using Korvanth.Zenk.Protobuf;
using Korvanth.Zenk.Server.Market;

namespace Korvanth.Vashmere.Tests.Menu;

/// <summary>A market with fifty thousand offers.</summary>
public sealed class CrowdedMarketTests
{
    private const int Offers = 50_000;

    /// <summary>
    /// Each tradable kind gets Offers / kinds.Length + 1 rows, so rounding down never leaves the
    /// total short: 300 kinds would get 167 each, 50,100 in all. Prices start at 1010, above the
    /// offers that the test adds later. Returns the kinds, so that the test can add offers to them.
    /// </summary>
    private static int[] Fill(MarketPlace place) =>
        place.Bench.Backend.Do(backend =>
        {
            backend.Players.Create("crowd", []);
            var kinds = backend.Catalogue.All.Where(item => item.IsTradable).Select(item => item.Id).ToArray();
            foreach (var kind in kinds)
                backend.Db.Execute(
                    $"""
                    WITH RECURSIVE n(i) AS (SELECT 1 UNION ALL SELECT i + 1 FROM n WHERE i < {Offers / kinds.Length + 1})
                    INSERT INTO request SELECT 'crowd' || {kind} || '_' || i, 'crowd', {MarketRequestType.SaleRequest}, {kind}, 1000 + i * 10, i, 1, x'', {RequestState.Open}, '' FROM n
                    """
                );
            return kinds;
        });

    /// <summary>The texts of the visible rows, from top to bottom.</summary>
    private static string[] Names(MarketPlace place) =>
        place[0]
            .Do(() =>
                Scenes
                    .FindAll<TradeItemView>()
                    .OrderByDescending(row => row.Transform.Position.Y)
                    .Select(row => string.Join(' ', row.GetComponentsInChildren<Label>().Take(2).Select(label => label.Text)))
                    .ToArray()
            );

    /// <summary>
    /// Returns the milliseconds from an action until the list has rows: the frames that pass, or the processor time if that is longer. So it
    /// doesn't matter what else this machine does.
    /// </summary>
    private static double Measure(MarketPlace place, Action prepare, Action act)
    {
        // The preparation must leave no visible rows, or the wait below ends at once. It runs
        // before the clock is read, so its cost and the half second after it do not count.
        place[0].Do(prepare);
        place.Bench.Run(0.5);
        var (start, used) = (place.Bench.Clock.GetTimestamp(), Used());
        place[0].Do(act);
        place.Bench.Until(() => Names(place).Length > 0);
        return Math.Max(place.Bench.Clock.GetElapsedTime(start).TotalMilliseconds, (Used() - used).TotalMilliseconds);

        // The client's frames run on this thread.
        TimeSpan Used() => ProcessorTime.OfThisThread + place.Bench.Backend.Do(_ => ProcessorTime.OfThisThread);
    }

    [Fact]
    public void A_market_of_fifty_thousand_offers_opens_and_narrows_at_once_and_stands_still_while_prices_change()
    {
        using var place = new MarketPlace(players: 1);
        var kinds = Fill(place);
        var page = place[0].Do(() => TradesTabController.Instance!);

        var opening = Measure(place, () => page.Close(), () => page.Open());
        Assert.True(opening < 300, $"opened after {opening:0} ms");

        var list = place[0].Do(() => Scenes.FindFirst<TradesSliderView>()!);
        var filtering = Measure(place, () => list.Clear(), () => list.Reload());
        Assert.True(filtering < 100, $"filtered after {filtering:0} ms");

        var names = Names(place);
        var before = place[0].Busy;
        var frames = 0;
        for (var change = 0; change < 100; change++)
        {
            var kind = kinds[change % kinds.Length];
            place.Bench.Backend.Do(backend => backend.OrderBook.Add("crowd", MarketRequestType.SaleRequest, kind, 900 - change, 1));
            // The integer division gives 1, so even changes are followed by one frame and odd ones
            // by two: 150 frames for 100 changes.
            for (var i = 0; i < 60 / 50 + change % 2; i++, frames++)
            {
                place.Bench.Step();
                Assert.Equal(names, Names(place));
            }
        }
        // Busy is read before and after the loop, so this is the client's mean work per frame,
        // which has to fit into 1000 / 60 = 16.7 ms.
        var frame = (place[0].Busy - before).TotalMilliseconds / frames;
        Assert.True(frame < 1000 / 60.0, $"{frame} ms a frame while prices change");
        // The last change offers its kind at 900 - 99 = 801, which the list has to show as a price
        // below 9. This proves that the rows stood still although the new prices did arrive.
        place.Bench.Until(() =>
            place[0].Do(() => list.Items.Exists(trade => trade.ItemDefinitionId == kinds[99 % kinds.Length] && trade.SalePrice < 9))
        );
    }
}
