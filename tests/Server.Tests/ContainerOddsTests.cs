/*
 * Opens a thousand containers of one kind and compares how often each rarity was won with the
 * weights in the container's own definition.
 */
namespace Korvanth.Zenk.Server.Tests;

public class ContainerOddsTests
{
    private const int Opened = 1000;

    [Theory]
    [InlineData(301)]
    [InlineData(401)]
    public void The_contents_of_a_thousand_containers_match_their_odds(int container)
    {
        using var town = new Town();
        var ada = town.SignIn("ada");
        var definitions = ada.Inventory.GetInventoryItemDefinitions(default).ToDictionary(d => d.Id);
        // The two lists run in parallel: the weight at a position belongs to the item id at the
        // same position.
        var (ids, weights) = (Numbers("contains"), Numbers("values"));
        var before = ada.Inventory.GetPlayerInventory(default).InventoryItems.Count;
        var (coins, gold) = (ada.Coins, ada.Gold);

        var won = new int[Opened];
        for (var i = 0; i < Opened; i++)
            won[i] = ada
                .Inventory.ExecuteRecipe($"RECIPE_{container}", [], [town.Give(ada, container)], default)
                .InventoryItems.Single()
                .ItemDefinitionId;

        // Each round adds a container and swaps it for one prize, so the inventory grows by one
        // per round.
        Assert.Equal(before + Opened, ada.Inventory.GetPlayerInventory(default).InventoryItems.Count);
        Assert.Equal((coins, gold), (ada.Coins, ada.Gold));
        Assert.Subset(ids.ToHashSet(), won.ToHashSet());
        foreach (var rarity in ids.Zip(weights).GroupBy(odds => definitions[odds.First].Properties["value"]))
        {
            // The weights need not add up to a fixed total. A share of 0.2 gives 200 expected wins
            // and limits of 200 ± 4 * 14.1, or about 143 to 257.
            var share = rarity.Sum(odds => (double)odds.Second) / weights.Sum();
            var count = won.Count(id => definitions[id].Properties["value"] == rarity.Key);
            // The limits are four standard deviations.
            Assert.InRange(count, share * Opened - 4 * Math.Sqrt(share * Opened), share * Opened + 4 * Math.Sqrt(share * Opened));
        }

        int[] Numbers(string property) => [.. definitions[container].Properties[property].Split(',').Select(int.Parse)];
    }
}
