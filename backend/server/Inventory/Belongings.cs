/*
 * Keeps money, items and the unclaimed starting reward in the database, always for a given player.
 * Create opens the accounts and leaves a match_reward row, which WaitsForStart finds and GiveStart
 * turns into the first belongings. Payments go through TryPay, gifts through Earn and the two Give
 * methods. Items are read as copies, so a change only lasts once Save is called.
 */
namespace Korvanth.Zenk.Server.Inventory;

/// <summary>
/// The currencies and items of all players. All changes go through this class. Amounts are stored in hundredths and never negative.
/// </summary>
internal sealed class Belongings(Backend backend) : Service(backend)
{
    /// <summary>
    /// 2000 coins, 300 gold and four items. 401 is listed twice and becomes two separate items.
    /// </summary>
    private static readonly Bundle _start = new(2000, 300, 301, 401, 401, 45302);

    /// <summary>Called once for a new player, who then waits for their first belongings.</summary>
    public void Create(string player)
    {
        // Earning 0 creates the rows, so GetMoney lists both currencies from the beginning.
        Earn(player, CurrencyIds.Coins, 0);
        Earn(player, CurrencyIds.Gold, 0);
        Backend.Recipes.Allow(player, MatchRewards.Start, "");
    }

    public bool WaitsForStart(string player) =>
        Db.Any($"SELECT 1 FROM match_reward WHERE player = {player} AND kind = {MatchRewards.Start}");

    /// <summary>
    /// Call this only while WaitsForStart is true. It does not check, and a second call would give
    /// everything again.
    /// </summary>
    public void GiveStart(string player)
    {
        Db.Execute($"DELETE FROM match_reward WHERE player = {player} AND kind = {MatchRewards.Start}");
        Give(player, _start);
    }

    public CurrencyAmount[] GetMoney(string player) =>
        [
            .. Db.All(
                $"SELECT currency, cents FROM money WHERE player = {player}",
                row => new CurrencyAmount { CurrencyId = row.Int(0), Value = (float)(row.Long(1) / 100m) }
            ),
        ];

    /// <summary>
    /// Creates the row or adds to it. The amount is in hundredths, unlike the one for Pay.
    /// </summary>
    public void Earn(string player, int currency, long cents) =>
        Db.Execute($"INSERT INTO money VALUES ({player}, {currency}, {cents}) ON CONFLICT DO UPDATE SET cents = cents + {cents}");

    /// <summary>
    /// The check and the subtraction are one statement, so the balance cannot fall below zero: 150
    /// from a balance of 100 changes no row and returns false. A negative amount is refused because
    /// subtracting it would add money.
    /// </summary>
    public bool TryPay(string player, int currency, long cents) =>
        cents >= 0
        && Db.Execute($"UPDATE money SET cents = cents - {cents} WHERE player = {player} AND currency = {currency} AND cents >= {cents}")
            == 1;

    /// <param name="amount">In whole coins.</param>
    public void Pay(string player, int currency, long amount)
    {
        if (!TryPay(player, currency, amount * 100))
            throw Refused.NotEnoughFunds;
    }

    /// <summary>Returns the new items with their ids.</summary>
    public List<PlayerInventoryItem> Give(string player, Bundle bundle)
    {
        // The amounts of a bundle come from whole numbers, so the cast loses nothing: 300 becomes
        // 30000 hundredths.
        foreach (var amount in bundle.Money)
            Earn(player, amount.CurrencyId, (long)amount.Value * 100);
        return [.. bundle.Items.Select(definition => Give(player, definition))];
    }

    /// <param name="like">The new item gets the properties of this one.</param>
    public PlayerInventoryItem Give(string player, int definition, int quantity = 1, PlayerInventoryItem? like = null)
    {
        // Each player has a counter of their own, which is raised and read in one statement. Ids
        // are therefore unique only per player, and the id of a deleted item is not used again.
        var item = new PlayerInventoryItem
        {
            Id = (int)Db.Long($"UPDATE player SET last_item = last_item + 1 WHERE id = {player} RETURNING last_item"),
            ItemDefinitionId = Backend.Catalogue.Get(definition).Id,
            Quantity = quantity,
            Date = Now,
        };
        // Cloned, so that the two items do not share property objects.
        if (like != null)
            item.Properties.Add(like.Clone().Properties);
        Db.Execute($"INSERT INTO item VALUES ({player}, {item.Id}, {definition}, {quantity}, 0, {Now}, {PropertiesOf(item)})");
        return item;
    }

    public List<PlayerInventoryItem> GetItems(string player) =>
        Db.All($"SELECT id, definition, quantity, flags, date, properties FROM item WHERE player = {player}", Read);

    public List<PlayerInventoryItem> GetItems(string player, int[] definitions) =>
        Db.All(
            $"SELECT id, definition, quantity, flags, date, properties FROM item WHERE player = {player} AND definition IN {definitions}",
            Read
        );

    /// <summary>Another player's item counts as missing.</summary>
    public PlayerInventoryItem Get(string player, int id) =>
        Db.First($"SELECT id, definition, quantity, flags, date, properties FROM item WHERE player = {player} AND id = {id}", Read)
        ?? throw Refused.UnknownItem;

    public bool Has(string player, int definition) => Db.Any($"SELECT 1 FROM item WHERE player = {player} AND definition = {definition}");

    /// <summary>
    /// Removes the whole row, whatever its quantity.
    /// </summary>
    public void Take(string player, PlayerInventoryItem item) => Db.Execute($"DELETE FROM item WHERE player = {player} AND id = {item.Id}");

    /// <summary>Stores a changed item. Deletes it if its quantity is 0.</summary>
    public void Save(string player, PlayerInventoryItem item)
    {
        // The definition and date are not written, so changes to them are lost.
        if (item.Quantity <= 0)
            Take(player, item);
        else
            Db.Execute(
                $"""
                UPDATE item SET quantity = {item.Quantity}, flags = {item.Flags}, properties = {PropertiesOf(item)}
                WHERE player = {player} AND id = {item.Id}
                """
            );
    }

    /// <summary>
    /// The column order must match the SELECTs above. The stored message comes first and only
    /// carries properties; the rest is filled in from the other columns.
    /// </summary>
    private static PlayerInventoryItem Read(Row row)
    {
        var item = row.Message<PlayerInventoryItem>(5);
        item.Id = row.Int(0);
        item.ItemDefinitionId = row.Int(1);
        item.Quantity = row.Int(2);
        item.Flags = row.Int(3);
        item.Date = row.Long(4);
        return item;
    }

    /// <summary>
    /// Leaves out all other fields, so they are stored only in their own columns.
    /// </summary>
    private static PlayerInventoryItem PropertiesOf(PlayerInventoryItem item) => new() { Properties = { item.Properties } };
}
