using System.Diagnostics;
using Korvanth.Vashmere.Main.Market;
using Korvanth.Zenk.Protobuf;
using Korvanth.Zenk.Server.Market;

namespace Korvanth.Vashmere.Tests.Menu;

/// <summary>A market with fifty thousand offers.</summary>
public sealed class CrowdedMarketTests
{
    private const int Offers = 50_000;

    /// <summary>One quick try is enough, because other programs may slow this machine down.</summary>
    private const int Tries = 30;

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

    /// <summary>Returns the milliseconds from an action until the list has rows.</summary>
    private static double Measure(MarketPlace place, Action prepare, Action act, double wanted)
    {
        var best = double.MaxValue;
        for (var i = 0; i < Tries && best >= wanted; i++)
        {
            place[0].Do(prepare);
            place.Bench.Run(0.5);
            var watch = Stopwatch.StartNew();
            place[0].Do(act);
            while (Names(place).Length == 0)
            {
                place.Bench.Step();
                Assert.True(watch.Elapsed.TotalSeconds < 20, "the list stays empty");
            }
            best = Math.Min(best, watch.Elapsed.TotalMilliseconds);
        }
        return best;
    }

    [Fact]
    public void A_market_of_fifty_thousand_offers_opens_and_narrows_at_once_and_stands_still_while_prices_change()
    {
        using var place = new MarketPlace(players: 1);
        var kinds = Fill(place);
        var page = place[0].Do(() => TradesTabController.Instance!);

        const double opened = 300;
        var opening = Measure(place, () => page.Close(), () => page.Open(), opened);
        Assert.True(opening < opened, $"opened after {opening:0} ms");

        var list = place[0].Do(() => Scenes.FindFirst<TradesSliderView>()!);
        const double filtered = 100;
        var filtering = Measure(place, () => list.Clear(), () => list.Reload(), filtered);
        Assert.True(filtering < filtered, $"filtered after {filtering:0} ms");

        var names = Names(place);
        var before = place[0].Busy;
        var frames = 0;
        for (var change = 0; change < 100; change++)
        {
            var kind = kinds[change % kinds.Length];
            place.Bench.Backend.Do(backend => backend.OrderBook.Add("crowd", MarketRequestType.SaleRequest, kind, 900 - change, 1));
            for (var i = 0; i < 60 / 50 + change % 2; i++, frames++)
            {
                place.Bench.Step();
                Assert.Equal(names, Names(place));
            }
        }
        var frame = (place[0].Busy - before).TotalMilliseconds / frames;
        Assert.True(frame < 1000 / 60.0, $"{frame} ms a frame while prices change");
        place.Bench.Until(() =>
            place[0].Do(() => list.Items.Exists(trade => trade.ItemDefinitionId == kinds[99 % kinds.Length] && trade.SalePrice < 9))
        );
    }
}
