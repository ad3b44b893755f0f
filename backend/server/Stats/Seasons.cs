using Korvanth.Zenk.Server.Inventory;

namespace Korvanth.Zenk.Server.Stats;

/// <summary>
/// Ranked seasons, counted from the backend's first start. A player's next season begins at sign-in, because a running client would
/// overwrite the new values.
/// </summary>
internal sealed class Seasons(Backend backend) : Service(backend)
{
    private const long Length = 90L * 24 * 60 * 60 * 1000;

    public int Current => (int)Math.Clamp(1 + (Now - Backend.FirstStart) / Length, 1, RankedSeasons.Last);

    /// <summary>0 for an invalid id.</summary>
    public static int Parse(string id) =>
        Enumerable.Range(1, RankedSeasons.Last).FirstOrDefault(season => RankedSeasons.GetId(season) == id);

    public int GetSeasonOf(string player) => (int)Db.Long($"SELECT season FROM player WHERE id = {player}");

    /// <summary>
    /// Stores the player's result, gives the reward for their rank, and moves their rating half-way to the starting value.
    /// </summary>
    public void Advance(string player)
    {
        var (before, now) = (GetSeasonOf(player), Current);
        if (before >= now)
            return;
        var rank = Backend.Stats.Get(player, before, StatKeys.BestRank);
        var rating = Backend.Stats.Get(player, before, StatKeys.CurrentMmr);
        // The rows of the old season remain as its record.
        Db.Execute(
            $"""
            INSERT INTO stat SELECT player, {now}, name, value FROM stat
            WHERE player = {player} AND season = {before} AND name NOT LIKE '%ranked%'
            """
        );
        Db.Execute($"UPDATE player SET season = {now} WHERE id = {player}");
        Backend.Stats.Set(player, StatKeys.PreviousSeasonBestRank, rank);
        Backend.Stats.Set(player, StatKeys.CurrentMmr, (rating + StatKeys.FirstMmr) / 2);
        foreach (var kept in (string[])[StatKeys.BannedUntil, StatKeys.BanReason])
            Backend.Stats.Set(player, kept, Backend.Stats.Get(player, before, kept));
        GiveReward(player, before, rank);
    }

    // The client shows the reward until the player has seen it.
    private void GiveReward(string player, int season, int rank)
    {
        var charms = Backend
            .Catalogue.All.Where(item => item.Kind == InventoryKind.Charm && item.Season == season.ToString())
            .OrderBy(item => item.Id)
            .ToArray();
        if (rank >= 0 && charms.Length > 0)
            Backend.Belongings.Give(player, new Bundle(Items: charms[Math.Min(charms.Length - 1, rank * charms.Length / 10)].Id));
    }
}
