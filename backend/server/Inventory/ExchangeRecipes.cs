/*
 * Turns a recipe code and the caller's chosen items into a result. Execute loads the items and
 * picks the branch: gold exchange, crafting, medal, match reward or opening a container. Each
 * branch checks with Require and its own conditions, takes the payment, and then gives a bundle.
 * Match rewards depend on rows that Allow writes beforehand: Claim uses up one of them, and
 * Withdraw deletes the leftovers of earlier matches.
 */
using Korvanth.Zenk.Server.Tables;

namespace Korvanth.Zenk.Server.Inventory;

/// <summary>
/// All recipes that exchange items and currencies. Prices and results are defined here; a call only contains the code and the chosen items.
/// </summary>
internal sealed class ExchangeRecipes(Backend backend) : Service(backend)
{
    /// <summary>The coins for the first three places of a match.</summary>
    private static readonly Dictionary<string, (int Coins, bool IsRanked)> _places = new()
    {
        [RecipeCodes.GoodGame(1)] = (150, false),
        [RecipeCodes.GoodGame(2)] = (100, false),
        [RecipeCodes.GoodGame(3)] = (60, false),
        [RecipeCodes.GoodGameRanked(1)] = (300, true),
        [RecipeCodes.GoodGameRanked(2)] = (200, true),
        [RecipeCodes.GoodGameRanked(3)] = (120, true),
    };

    private Catalogue Catalogue => Backend.Catalogue;
    private Random Dice => Backend.Options.Dice;

    public ExchangeResult Execute(string code, CurrencyAmount[] money, int[] itemIds)
    {
        // Otherwise one item could fill several places of a recipe.
        if (itemIds.Distinct().Count() != itemIds.Length)
            throw Refused.WrongComponents;
        // Get refuses ids that do not belong to the caller, so the branches only see the caller's
        // own items.
        var items = Array.ConvertAll(itemIds, id => Backend.Belongings.Get(Me, id));
        if (code == RecipeCodes.ExchangeGold)
            return ExchangeGold(money, items);
        if (money.Length > 0)
            throw Refused.TooManyComponents;

        if (code.StartsWith(RecipeCodes.CraftPrefix))
            return Craft(code, items);
        // IndexOf returns -1 for other codes, which fails the pattern. The first medal has grade
        // 0.
        if (RecipeCodes.VeteranMedals.IndexOf(code) is >= 0 and var grade)
            return GiveMedal(grade, items);
        // Only a function is returned here, so the reward is not claimed until Require has
        // accepted the call.
        if (GetMatchReward(code) is { } reward)
        {
            Require(items, 0);
            return Give(reward());
        }
        // What remains has to be the recipe of a container in the catalogue.
        return Open(Catalogue.All.FirstOrDefault(item => item.Recipe == code) ?? throw Refused.UnknownRecipe, items);
    }

    /// <summary>A random box from one of the collections.</summary>
    public int DrawBox() => 401 + Dice.Next(5);

    private ExchangeResult ExchangeGold(CurrencyAmount[] money, PlayerInventoryItem[] items)
    {
        Require(items, 0);
        // Exactly one entry with exactly this amount of gold is accepted. The payment below uses
        // the constant, not the client's number.
        if (money is not [{ CurrencyId: CurrencyIds.Gold, Value: RecipeCodes.ExchangedGold }])
            throw Refused.WrongComponents;
        Backend.Belongings.Pay(Me, CurrencyIds.Gold, RecipeCodes.ExchangedGold);
        return Give(new Bundle(Coins: 200));
    }

    private ExchangeResult Open(Definition container, PlayerInventoryItem[] items)
    {
        Require(items, 1);
        if (items[0].ItemDefinitionId != container.Id)
            throw Refused.WrongComponents;
        Backend.Belongings.Take(Me, items[0]);
        // Contents and weights belong together by position, and one item is drawn. Experience
        // items skip this and only return a stat.
        if (container.Kind != InventoryKind.XpItem)
            return Give(new Bundle(Items: Draw(container.Contains.Zip(container.Weights))));
        // The amount depends on the name: 1000 if that number is in it, otherwise 500.
        var experience = container.Name.Contains("1000") ? 1000 : 500;
        Backend.Experience.Add(Me, experience);
        return new ExchangeResult
        {
            Stats =
            {
                new StatAmount
                {
                    StatId = StatKeys.LevelXp,
                    PropertyType = PropertyType.Int,
                    IntValue = experience,
                },
            },
        };
    }

    private ExchangeResult Craft(string code, PlayerInventoryItem[] items)
    {
        Require(items, RecipeCodes.CraftedItems);
        var skins = Array.ConvertAll(items, item => Catalogue.Get(item.ItemDefinitionId));
        // The code names a rarity, a collection and whether it is StatTrack. At least one of the
        // items must match it, and that one decides the collection of the result.
        var chosen = skins.FirstOrDefault(skin => CodeOf(skin) == code) ?? throw Refused.WrongComponents;
        // The items may come from different collections, but must agree in rarity and StatTrack.
        // Ten of rarity 3, say, would give one of rarity 4.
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
        // With weight 1 for each, all possible results are equally likely.
        return Give(new Bundle(Items: Draw(results.Select(item => (item.Id, 1)))));

        static string CodeOf(Definition skin) => RecipeCodes.Craft(skin.Rarity, skin.Collection, skin.IsStatTrack);
    }

    // Each medal takes all levels and the previous medal.
    private ExchangeResult GiveMedal(int grade, PlayerInventoryItem[] items)
    {
        // The medals have consecutive definition ids in the order of VeteranMedals, so the grade
        // can simply be added.
        const int bronze = RecipeCodes.FirstVeteranMedal;
        Require(items, grade == 0 ? 0 : 1);
        // The first medal is also refused to anyone who already has one of any grade, since it
        // asks for no previous medal.
        if (
            !Backend.Experience.IsAtTop(Me)
            || grade == 0 && Enumerable.Range(bronze, RecipeCodes.VeteranMedals.Length).Any(medal => Backend.Belongings.Has(Me, medal))
        )
            throw Refused.NotEntitled;
        // For grade 2 the item must be bronze + 1, and the player gets bronze + 2.
        if (grade > 0 && items[0].ItemDefinitionId != bronze + grade - 1)
            throw Refused.WrongComponents;

        foreach (var item in items)
            Backend.Belongings.Take(Me, item);
        // Without this the player would still be at the top and could get the next medal at once.
        Backend.Experience.Reset(Me);
        return Give(new Bundle(Items: bronze + grade));
    }

    // Returns null for a recipe that does not belong to a match.
    private Func<Bundle>? GetMatchReward(string code) =>
        code switch
        {
            RecipeCodes.DropOnLevel => () => Claim(MatchRewards.Level, new Bundle(300, 0, DrawBox())),
            RecipeCodes.DropOnBonus => () => Claim(MatchRewards.Bonus, new Bundle(60)),
            RecipeCodes.DropInGame => () => Claim(MatchRewards.Drop, DrawDrop(40)),
            RecipeCodes.DropInGamePro when Backend.Players.Get(Me).TimeInGame <= RecipeCodes.SecondsForPro => throw Refused.NotEntitled,
            RecipeCodes.DropInGamePro => () => Claim(MatchRewards.Drop, DrawDrop(50)),
            RecipeCodes.DropInGameRanked => () => Claim(MatchRewards.Drop, DrawDrop(80), isRanked: true),
            _ when _places.TryGetValue(code, out var place) => () => Claim(MatchRewards.Place, new Bundle(place.Coins), place.IsRanked),
            _ => null,
        };

    /// <summary>The player can claim this reward once.</summary>
    /// <param name="source">The match or the level that it is for.</param>
    public void Allow(string player, string kind, string source, long until = long.MaxValue, bool isRanked = false) =>
        Db.Execute($"INSERT INTO match_reward VALUES ({player}, {source}, {kind}, {until}, {isRanked})");

    /// <summary>The player can no longer claim rewards of earlier matches. Those for new levels remain.</summary>
    public void Withdraw(string player)
    {
        foreach (var kind in MatchRewards.OfEveryMatch)
            Db.Execute($"DELETE FROM match_reward WHERE player = {player} AND kind = {kind}");
    }

    /// <summary>
    /// Deletes one unexpired row, the one that expires first, and only then hands over the reward,
    /// so each row pays once. Ranked recipes need a row with ranked = 1, while the others accept
    /// both kinds.
    /// </summary>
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
    /// One time in eight it is a box instead of the coins.
    /// </summary>
    private Bundle DrawDrop(int coins) => Dice.Next(8) == 0 ? new Bundle(Items: DrawBox()) : new Bundle(coins);

    private ExchangeResult Give(Bundle bundle) =>
        new() { Currencies = { bundle.Money }, InventoryItems = { Backend.Belongings.Give(Me, bundle) } };

    private static void Require(PlayerInventoryItem[] items, int count)
    {
        if (items.Length != count)
            throw items.Length < count ? Refused.TooFewComponents : Refused.TooManyComponents;
        // An item that carries a charm is refused, as the charm would vanish with it.
        if (items.Any(item => item.Properties.ContainsKey(ItemKeys.Charm)))
            throw Refused.ComponentHasCharm;
        // Clients remove the whole stack of a used item.
        if (items.Any(item => item.Quantity != 1))
            throw Refused.WrongComponents;
    }

    /// <summary>
    /// Picks by weight. With weights 70 and 30 the number is 0 to 99: 69 falls below zero at the
    /// first choice, while 70 becomes 0 there and falls below zero at the second.
    /// </summary>
    private T Draw<T>(IEnumerable<(T Value, int Weight)> choices)
    {
        var all = choices.ToArray();
        var left = Dice.Next(all.Sum(choice => choice.Weight));
        foreach (var (value, weight) in all)
            if ((left -= weight) < 0)
                return value;
        // Reached if there are no choices or all weights are 0, because Next(0) returns 0 and
        // nothing takes it below zero.
        throw new InvalidOperationException("There is nothing to draw from");
    }
}

/// <summary>What players get once, most of it after a match.</summary>
internal static class MatchRewards
{
    /// <summary>The first belongings of a new player.</summary>
    public const string Start = "start";

    /// <summary>Only for a new level.</summary>
    public const string Level = "level";
    public const string Bonus = "bonus";
    public const string Place = "place";
    public const string Drop = "drop";

    /// <summary>
    /// Start and Level are missing here on purpose of Withdraw, which goes through this list and
    /// must leave them claimable.
    /// </summary>
    public static readonly string[] OfEveryMatch = [Bonus, Place, Drop];
}
