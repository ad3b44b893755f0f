/*
 * Carries out a recipe code for the calling player and returns what it gained. Execute looks up
 * the chosen items and sends the code to one branch: gold exchange, crafting, medal, match reward
 * or, for any other code, opening the container that has this recipe. Every branch checks the
 * items before it takes or gives anything. Most end in Give, which hands over a Bundle and lists
 * its contents in the result.
 */
using Korvanth.Zenk.Server.Tables;

namespace Korvanth.Zenk.Server.Inventory;

/// <summary>
/// All recipes that exchange items and currencies. Prices and results are defined here; a call only contains the code and the chosen items.
/// </summary>
internal sealed class ExchangeRecipes(Backend backend) : Service(backend)
{
    private const int CraftedItems = 10;
    /// <summary>
    /// Ten hours. The recipe for it needs more than this, so exactly 36000 is still refused.
    /// </summary>
    private const int ProSeconds = 36000;

    private Catalogue Catalogue => Backend.Catalogue;
    private Random Dice => Backend.Options.Dice;

    public ExchangeResult Execute(string code, CurrencyAmount[] money, int[] itemIds)
    {
        // Otherwise one skin named ten times would pass as the ten that crafting needs.
        if (itemIds.Distinct().Count() != itemIds.Length)
            throw Refused.WrongComponents;
        var items = Array.ConvertAll(itemIds, id => Backend.Belongings.Get(Me, id));
        if (code == "EXCHANGE_GOLD")
            return ExchangeGold(money, items);
        // Only the gold exchange takes money, so it has to be handled above this check.
        if (money.Length > 0)
            throw Refused.TooManyComponents;

        if (code.StartsWith("CRAFT_"))
            return Craft(code, items);
        if (code.StartsWith("RECIPE_MEDAL_VETERAN2021_"))
            return GiveMedal(code, items);
        // The reward comes as a function, so that Require can refuse before Claim uses up a row of
        // match_reward. Claim takes the unexpired row that ends first and throws TooSoon if there
        // is none. Ranked rows also serve the unranked recipes, but not the other way round.
        if (GetMatchReward(code) is { } reward)
        {
            Require(items, 0);
            return Give(reward());
        }
        return Open(Catalogue.All.FirstOrDefault(item => item.Recipe == code) ?? throw Refused.UnknownRecipe, items);
    }

    /// <summary>A random box from one of the collections.</summary>
    public int DrawBox() => 401 + Dice.Next(5);

    private ExchangeResult ExchangeGold(CurrencyAmount[] money, PlayerInventoryItem[] items)
    {
        Require(items, 0);
        if (money is not [{ CurrencyId: Catalogue.Gold, Value: 10 }])
            throw Refused.WrongComponents;
        // The client names whole gold, while the balance is kept in hundredths: 10 gold are 1000.
        Backend.Belongings.Pay(Me, Catalogue.Gold, 1000);
        return Give(new Bundle(Coins: 200));
    }

    private ExchangeResult Open(Definition container, PlayerInventoryItem[] items)
    {
        Require(items, 1);
        if (items[0].ItemDefinitionId != container.Id)
            throw Refused.WrongComponents;
        Backend.Belongings.Take(Me, items[0]);
        // Contents and weights belong together by their position in the two lists.
        if (container.Kind != "XpItem")
            return Give(new Bundle(Items: Draw(container.Contains.Zip(container.Weights))));
        var experience = container.Name.Contains("1000") ? 1000 : 500;
        Backend.Experience.Add(Me, experience);
        return new ExchangeResult
        {
            Stats =
            {
                new StatAmount
                {
                    // Reports the experience gained, not the new total.
                    StatId = StatKeys.LevelXp,
                    PropertyType = PropertyType.Int,
                    IntValue = experience,
                },
            },
        };
    }

    /// <summary>
    /// Turns ten skins into one of the next rarity. The code names the rarity and collection of the
    /// result's predecessor, and at least one of the ten must match it.
    /// </summary>
    private ExchangeResult Craft(string code, PlayerInventoryItem[] items)
    {
        Require(items, CraftedItems);
        var skins = Array.ConvertAll(items, item => Catalogue.Get(item.ItemDefinitionId));
        var chosen = skins.FirstOrDefault(skin => CodeOf(skin) == code) ?? throw Refused.WrongComponents;
        // The collection is not compared here: the other nine may come from elsewhere, as long as
        // rarity and StatTrack agree.
        if (skins.Any(skin => !skin.IsSkin || !skin.IsCraftable || skin.Rarity != chosen.Rarity || skin.IsStatTrack != chosen.IsStatTrack))
            throw Refused.WrongComponents;
        var results = Catalogue.All.Where(item =>
            item.IsSkin
            && item.Collection == chosen.Collection
            && item.Rarity == chosen.Rarity + 1
            && item.IsStatTrack == chosen.IsStatTrack
        );

        foreach (var item in items)
            Backend.Belongings.Take(Me, item);
        // Equal weights give every possible result the same chance.
        return Give(new Bundle(Items: Draw(results.Select(item => (item.Id, 1)))));

        static string CodeOf(Definition skin) =>
            $"CRAFT_{skin.Rarity}_{skin.Collection}".ToUpperInvariant() + (skin.IsStatTrack ? "_STATTRACK" : "");
    }

    // Each medal requires the previous one, and the first requires the highest level.
    private ExchangeResult GiveMedal(string code, PlayerInventoryItem[] items)
    {
        // The order matters: the position is added to the id of the bronze medal, so these are the
        // ids 146 to 150.
        string[] grades = ["BRONZE", "SILVER", "GOLD", "PLATINUM", "DIAMOND"];
        const int bronze = 146;
        var grade = Array.IndexOf(grades, code["RECIPE_MEDAL_VETERAN2021_".Length..]);
        if (grade < 0)
            throw Refused.UnknownRecipe;
        Require(items, grade == 0 ? 0 : 1);
        // A better medal replaces the one before. Bronze is therefore refused to owners of any
        // medal, or they could start a second series after an upgrade.
        if (
            !Backend.Experience.IsAtTop(Me)
            || grade == 0 && Enumerable.Range(bronze, grades.Length).Any(medal => Backend.Belongings.Has(Me, medal))
        )
            throw Refused.NotEntitled;
        // For GOLD the grade is 2: it takes medal 147 and gives 148.
        if (grade > 0 && items[0].ItemDefinitionId != bronze + grade - 1)
            throw Refused.WrongComponents;

        foreach (var item in items)
            Backend.Belongings.Take(Me, item);
        return Give(new Bundle(Items: bronze + grade));
    }

    // Returns null for a recipe that does not belong to a match.
    private Func<Bundle>? GetMatchReward(string code) =>
        code switch
        {
            "RECIPE_DROP_ON_LVL" => () => Claim("level", new Bundle(300, 0, DrawBox())),
            "RECIPE_DROP_ON_BONUS" => () => Claim("bonus", new Bundle(60)),
            "RECIPE_GOOD_GAME_1" => () => Claim("place", new Bundle(150)),
            "RECIPE_GOOD_GAME_2" => () => Claim("place", new Bundle(100)),
            "RECIPE_GOOD_GAME_3" => () => Claim("place", new Bundle(60)),
            "RECIPE_GOOD_GAME_1_RANKED" => () => Claim("place", new Bundle(300), isRanked: true),
            "RECIPE_GOOD_GAME_2_RANKED" => () => Claim("place", new Bundle(200), isRanked: true),
            "RECIPE_GOOD_GAME_3_RANKED" => () => Claim("place", new Bundle(120), isRanked: true),
            "RECIPE_DROP_IN_GAME" => () => Claim("drop", DrawDrop(40)),
            "RECIPE_DROP_IN_GAME_PRO" when Backend.Players.Get(Me).TimeInGame <= ProSeconds => throw Refused.NotEntitled,
            "RECIPE_DROP_IN_GAME_PRO" => () => Claim("drop", DrawDrop(50)),
            "RECIPE_DROP_IN_GAME_RANKED" => () => Claim("drop", DrawDrop(80), isRanked: true),
            _ => null,
        };

    // The room server allows these rewards at the end of a match, each once.
    private Bundle Claim(string kind, Bundle reward, bool isRanked = false) =>
        Db.Execute(
            $"""
            DELETE FROM match_reward WHERE (player, match, kind) IN (
                SELECT player, match, kind FROM match_reward
                WHERE player = {Me} AND kind = {kind} AND until > {Now} AND ranked >= {(isRanked ? 1 : 0)} ORDER BY until LIMIT 1
            )
            """
        ) == 1
            ? reward
            : throw Refused.TooSoon;

    /// <summary>
    /// One drop in eight is a box, the others are coins.
    /// </summary>
    private Bundle DrawDrop(int coins) => Dice.Next(8) == 0 ? new Bundle(Items: DrawBox()) : new Bundle(coins);

    private ExchangeResult Give(Bundle bundle) =>
        new() { Currencies = { bundle.Money }, InventoryItems = { Backend.Belongings.Give(Me, bundle) } };

    /// <summary>
    /// Once this has passed with a count of 1, callers can rely on items[0].
    /// </summary>
    private static void Require(PlayerInventoryItem[] items, int count)
    {
        if (items.Length != count)
            throw items.Length < count ? Refused.TooFewComponents : Refused.TooManyComponents;
        if (items.Any(item => item.Properties.ContainsKey(ItemKeys.Charm)))
            throw Refused.ComponentHasCharm;
        // Clients remove the whole stack of a used item.
        if (items.Any(item => item.Quantity != 1))
            throw Refused.WrongComponents;
    }

    /// <summary>
    /// Picks by weight. With weights 3 and 1 the roll is 0 to 3: 0, 1 and 2 fall below zero at the
    /// first choice, 3 only at the second. A choice of weight 0 is never picked.
    /// </summary>
    private T Draw<T>(IEnumerable<(T Value, int Weight)> choices)
    {
        var all = choices.ToArray();
        var left = Dice.Next(all.Sum(choice => choice.Weight));
        foreach (var (value, weight) in all)
            if ((left -= weight) < 0)
                return value;
        // Reached when there are no choices or all weights are 0.
        throw new InvalidOperationException("There is nothing to draw from");
    }
}
