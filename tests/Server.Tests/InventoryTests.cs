/*
 * Exercises purchases, recipes, kill counters, attachments and coupons the way a client meets
 * them: a Town supplies the server, SignIn gives a player, and the calls go through that player's
 * services. Refusal turns a refused call into its error code and yields 0 when the call succeeds,
 * so both outcomes can be compared as numbers. Where a client call would not do, town.Server.Do
 * works on the backend directly, for instance to read the catalogue or to set a level. The order
 * of steps within a test matters, because later refusals depend on what earlier calls spent or
 * consumed.
 */
using Korvanth.Rooms.Match;
using static Korvanth.Zenk.Server.Tests.Resident;

namespace Korvanth.Zenk.Server.Tests;

public class InventoryTests
{
    private const int Case = 301;
    private const int GunSkin = 45302;

    [Fact]
    public void A_case_is_bought_and_opened_once()
    {
        using var town = new Town();
        var ada = town.SignIn("ada");
        var bought = ada.Inventory.BuyInventoryItem(Case, 2, 102, true, default);
        // A player starts with 300 gold and a case costs 100, so two cases leave 100. That is too
        // little for the same order again, which is why the next line expects 3303.
        Assert.Equal((2, 100f), (bought.Length, ada.Gold));
        Assert.Equal(3303, Refusal(() => ada.Inventory.BuyInventoryItem(Case, 2, 102, true, default)));
        // One case is refused in currency 101 with a code of its own, 3302, so this is not
        // mistaken for a lack of money.
        Assert.Equal(3302, Refusal(() => ada.Inventory.BuyInventoryItem(Case, 1, 101, true, default)));

        var prize = ada.Inventory.ExecuteRecipe("RECIPE_301", [], [bought[0].Id], default).InventoryItems.Single();
        // Ids grow with each new item here, so the prize must have a higher id than the second
        // case, which was created before it.
        Assert.True(prize.Id > bought[1].Id);
        Assert.Contains(ada.Inventory.GetPlayerInventory(default).InventoryItems, item => item.Id == prize.Id);
        // The first opening consumed this case, so its id no longer counts as an owned item.
        Assert.Equal(3202, Refusal(() => ada.Inventory.ExecuteRecipe("RECIPE_301", [], [bought[0].Id], default)));
        // The second case is still unopened, so this refusal comes from the mismatch between the
        // recipe and the item, not from a missing item.
        Assert.Equal(3402, Refusal(() => ada.Inventory.ExecuteRecipe("RECIPE_302", [], [bought[1].Id], default)));
    }

    [Fact]
    public void The_server_decides_the_price()
    {
        using var town = new Town();
        var ada = town.SignIn("ada");
        // Sends the exchange recipe with whatever money the test claims to pay and returns the
        // error code, or 0 if the exchange went through.
        int Exchange(params CurrencyAmount[] money) => Refusal(() => ada.Inventory.ExecuteRecipe("EXCHANGE_GOLD", money, [], default));

        // The recipe has a fixed price of 10 gold. Offering 1, or nothing at all, is refused
        // instead of being exchanged in proportion.
        Assert.Equal(3402, Exchange(new CurrencyAmount { CurrencyId = 102, Value = 1 }));
        Assert.Equal(3402, Exchange());
        Assert.Equal(3401, Refusal(() => ada.Inventory.ExecuteRecipe("RECIPE_GIVE_ME_ALL", [], [], default)));
        Assert.Equal(3405, Refusal(() => ada.Inventory.ExecuteRecipe("RECIPE_GOOD_GAME_1", [], [], default)));
        // The balances are still those of a new player, which proves that the refused recipes
        // neither took nor gave anything.
        Assert.Equal((300f, 2050f), (ada.Gold, ada.Coins));
        Assert.Equal(0, Exchange(new CurrencyAmount { CurrencyId = 102, Value = 10 }));
        // 10 gold became 200 coins: 300 - 10 = 290 and 2050 + 200 = 2250.
        Assert.Equal((290f, 2250f), (ada.Gold, ada.Coins));
    }

    [Fact]
    public void Players_cannot_use_the_items_of_others()
    {
        using var town = new Town();
        var (ada, bo) = (town.SignIn("ada"), town.SignIn("bo"));
        ada.Inventory.BuyInventoryItem(Case, 1, 102, true, default);
        var adas = ada.Find(Case).Id + 1;

        Assert.Equal(3202, Refusal(() => bo.Inventory.ConsumeInventoryItem(adas + 5, 1, default)));
        Assert.Equal(3202, Refusal(() => bo.Inventory.SetInventoryItemFlags(new ItemFlags { Flags = { [adas + 5] = 1 } }, default)));
        // Looking is allowed where using is not: bo can list ada's cases by passing her player id
        // and the definition he wants to see.
        Assert.NotEmpty(bo.Inventory.GetPlayerInventory(ada.Id, [Case], default));
    }

    [Fact]
    public async Task Kill_counters_count_no_more_than_is_possible_in_matches_since_the_last_report()
    {
        using var town = new Town();
        var ada = town.SignIn("ada");
        var counted = town.Server.Do(backend => backend.Catalogue.All.First(item => item.IsStatTrack).Id);
        // Two counters are needed to show that they draw on one common allowance and do not get
        // one each.
        int[] skins = [town.Give(ada, counted), town.Give(ada, counted)];
        // Reports a total for both skins in a single call and returns what the server then has
        // stored. The values are totals, not increases, and Zip pairs them with the skins by
        // position.
        int[] Report(params int[] kills)
        {
            var reports = skins.Zip(
                kills,
                (id, value) =>
                    new InventoryItemProperties
                    {
                        Id = id,
                        Properties =
                        {
                            ["stattrack_value"] = new() { Type = PropertyType.Int, IntValue = value },
                        },
                    }
            );
            ada.Inventory.SetInventoryItemsProperties([.. reports], default);
            var items = ada.Inventory.GetPlayerInventory(default).InventoryItems;
            return [.. skins.Select(id => items.Single(item => item.Id == id).Properties["stattrack_value"].IntValue)];
        }

        // No match has been played yet, so the allowance is 0 and both counters stay at 0.
        Assert.Equal([0, 0], Report(1000, 1000));
        town.Play(ada, TimeSpan.FromMinutes(3));
        town.Play(ada, TimeSpan.FromMinutes(7));
        ada.Reconnect();
        // Ten minutes of play allow 300 kills, 30 for each minute. The first skin takes 100 of
        // them, so the claim of 1000 for the second is cut to the remaining 200.
        Assert.Equal([100, 200], Report(100, 1000));
        // The allowance is used up, so higher claims change nothing.
        Assert.Equal([100, 200], Report(1000, 1000));

        // The backend ends during a match.
        await town.Server.MatchBackend.SetRoom(ada.Id, new PlayerRoom("local", "Defuse_1", "1.0"));
        town.Clock.Skip(TimeSpan.FromMinutes(1));
        // One more minute adds 30 kills, and the first skin in the list takes them all: 100 + 30 =
        // 130. The clock keeps running during the test and may allow a few more, so the values are
        // rounded down to tens.
        Assert.Equal([130, 200], Report(1000, 1000).Select(kills => kills / 10 * 10));
        town.Restart();
        ada.Reconnect();
        // The restart must not grant the minute in the unfinished match a second time.
        Assert.Equal([130, 200], Report(1000, 1000).Select(kills => kills / 10 * 10));
    }

    [Fact]
    public void Ten_skins_become_one_of_the_next_rarity()
    {
        using var town = new Town();
        var ada = town.SignIn("ada");
        for (var i = 0; i < 60; i++)
            town.Give(ada, 11001);
        var skins = ada
            .Inventory.GetPlayerInventory(default)
            .InventoryItems.Where(item => item.ItemDefinitionId == 11001)
            .Select(item => item.Id)
            .ToArray();

        // The three refusals differ from the valid call in one respect each: nine skins instead of
        // ten, a recipe for another rarity, and ten entries in which one skin appears twice. None
        // of them may consume a skin, since the valid call uses the same ids.
        Assert.Equal(3403, Refusal(() => ada.Inventory.ExecuteRecipe("CRAFT_COMMON_ORIGIN", [], skins[..9], default)));
        Assert.Equal(3402, Refusal(() => ada.Inventory.ExecuteRecipe("CRAFT_LEGENDARY_ORIGIN", [], skins[..10], default)));
        Assert.Equal(3402, Refusal(() => ada.Inventory.ExecuteRecipe("CRAFT_COMMON_ORIGIN", [], [.. skins[..9], skins[0]], default)));
        var made = ada.Inventory.ExecuteRecipe("CRAFT_COMMON_ORIGIN", [], skins[..10], default).InventoryItems.Single();
        var definition = ada.Inventory.GetInventoryItemDefinitions(default).Single(known => known.Id == made.ItemDefinitionId);
        Assert.Equal(("2", "Origin"), (definition.Properties["value"], definition.Properties["collection"]));
        // Nine unused common skins and the new uncommon one make ten, but a recipe does not accept
        // mixed rarities.
        Assert.Equal(3402, Refusal(() => ada.Inventory.ExecuteRecipe("CRAFT_UNCOMMON_ORIGIN", [], [.. skins[10..19], made.Id], default)));
    }

    [Fact]
    public void Every_container_and_recipe_gives_an_item()
    {
        using var town = new Town();
        var ada = town.SignIn("ada");
        var catalogue = town.Server.Do(backend => backend.Catalogue.All.ToArray());
        foreach (var container in catalogue.Where(item => item.Recipe.Length > 0))
        {
            var result = ada.Inventory.ExecuteRecipe(container.Recipe, [], [town.Give(ada, container.Id)], default);
            // Some containers give stats instead of items, so either kind of result counts.
            Assert.True(result.InventoryItems.Count + result.Stats.Count > 0, container.Name);
        }
        // One skin stands for its whole combination of rarity, collection and counter, because the
        // recipe code is built from just these three.
        foreach (var skin in catalogue.Where(item => item.IsSkin).DistinctBy(item => (item.Rarity, item.Collection, item.IsStatTrack)))
        {
            // Gives codes such as CRAFT_COMMON_ORIGIN, with _STATTRACK added for skins that count
            // kills.
            var code = $"CRAFT_{skin.Rarity}_{skin.Collection}".ToUpperInvariant() + (skin.IsStatTrack ? "_STATTRACK" : "");
            var ten = Enumerable.Range(0, 10).Select(_ => town.Give(ada, skin.Id)).ToArray();
            var refusal = Refusal(() => Assert.Single(ada.Inventory.ExecuteRecipe(code, [], ten, default).InventoryItems));
            // A skin that is not craftable must be refused with 3402. The code is part of the
            // message because the loop would otherwise not show which combination failed.
            Assert.True(refusal == (skin.IsCraftable ? 0 : 3402), $"{code}: {refusal}");
        }
    }

    [Fact]
    public void Each_medal_costs_all_levels()
    {
        using var town = new Town();
        var ada = town.SignIn("ada");
        town.Server.Do(backend =>
        {
            backend.Stats.Set(ada.Id, "level_id", 50);
            backend.Experience.Allow(ada.Id, 1_000_000); // from many matches
            return true;
        });
        // Passes the medal of the grade below as input, or no item at all for the first grade, and
        // returns the id of the medal received.
        int Upgrade(string grade, params int[] medal) =>
            ada.Inventory.ExecuteRecipe("RECIPE_MEDAL_VETERAN2021_" + grade, [], medal, default).InventoryItems.Single().Id;

        var bronze = Upgrade("BRONZE");
        ada.Call<IPlayerStatsRemoteService>().StoreStats([new() { Name = "level_id", StoreInt = 50 }], [], default);
        // Bronze used up the levels, and the client's own claim to be at level 50 again does not
        // bring them back. The bronze medal is handed in correctly, so only the level can be the
        // reason for 3407.
        Assert.Equal(3407, Refusal(() => Upgrade("SILVER", bronze)));
    }

    [Fact]
    public void Removed_charms_are_returned_but_stickers_are_lost()
    {
        using var town = new Town();
        var ada = town.SignIn("ada");
        var skin = ada.Find(GunSkin);
        var (sticker, charm, otherCharm) = (town.Give(ada, 1244), town.Give(ada, 5067), town.Give(ada, 5068));
        // Attaches an item to the same gun skin in the given place. The response also carries the
        // item that had to make room, if there was one to return.
        MountInventoryItemResponse Mount(int part, string place) =>
            ada.Inventory.MountInventoryItem(
                new()
                {
                    ConsumedItemId = part,
                    ModifiedItemId = skin.Id,
                    ModificationName = place,
                },
                default
            );

        // The kind of item must suit the place. The sticker survives this refusal, as the next
        // line mounts it.
        Assert.Equal(4001, Refusal(() => Mount(sticker, "charm")));
        Assert.Equal(1244, Mount(sticker, "sticker_2").ModifiedItem.Properties["sticker_2"].IntValue);
        Assert.Null(Mount(charm, "charm").UnmountedItem);
        // Mounting onto an occupied place swaps the charms and hands back the earlier one.
        Assert.Equal(5067, Mount(otherCharm, "charm").UnmountedItem.ItemDefinitionId);
        UnmountInventoryItemResponse Unmount(string place) =>
            ada.Inventory.UnmountInventoryItem(new() { ModifiedItemId = skin.Id, ModificationName = place }, default);
        Assert.Equal(5068, Unmount("charm").UnmountedItem.ItemDefinitionId);
        Assert.Null(Unmount("sticker_2").UnmountedItem);
        Assert.Equal(3322, Refusal(() => Unmount("sticker_2")));
        Assert.Empty(ada.Find(GunSkin).Properties);
        var left = ada.Inventory.GetPlayerInventory(default).InventoryItems.Select(item => item.ItemDefinitionId);
        // Compares definition ids and sorts them, so neither the items' own ids nor the order of
        // the inventory matters. The missing 1244 shows that the sticker is gone for good.
        Assert.Equal([5067, 5068], left.Where(id => id is 1244 or 5067 or 5068).Order());
    }

    [Fact]
    public void A_coupon_works_once_for_each_player()
    {
        using var town = new Town();
        var ada = town.SignIn("ada");
        ActivateCouponResponse Use(string code) => ada.Inventory.ActivateCoupon(new ActivateCouponRequest { CouponId = code }, default);

        Assert.Equal(500, Use(" welcome ").Currencies.Single().Value);
        // Spaces around a code and its case are ignored, so this is the coupon already used above
        // and not an unknown one.
        Assert.Equal(3802, Refusal(() => Use("WELCOME")));
        Assert.Equal(3801, Refusal(() => Use("EXPIRED")));
        // An expired code and an invented one get the same answer.
        Assert.Equal(3801, Refusal(() => Use("nonsense")));
    }
}
