/*
 * Answers what a clan and its members have achieved, and takes in new values after clan matches.
 * Both requests go through Describe, which first lets Advance move the clan into the current
 * season, then reads the clan_stat rows and fills the gaps with the initial values from StatNames.
 * Store goes the other way: it filters the values, writes them with Set, raises the clan's version
 * and tells the members. Clan and member values share one table, where an empty player marks the
 * clan's own rows.
 */
namespace Korvanth.Zenk.Server.Stats;

/// <summary>
/// The statistics of clans and their members, which change in matches between clans. A player without a clan gets an empty answer.
/// </summary>
internal sealed class ClanStatsService(Backend backend) : Service(backend), IClanStatsRemoteService
{
    public GetCurrentClanStatsResponse GetCurrentClanStats(GetCurrentClanStatsRequest request, CancellationToken ct)
    {
        // Having no clan is not an error here, whereas an unknown clan id makes Advance throw
        // UnknownClan.
        if (Backend.Clans.GetClanId(Me) is not { } clan)
            return new GetCurrentClanStatsResponse();
        var (own, members) = Describe(clan);
        return new GetCurrentClanStatsResponse { ClanStats = own, ClanMemberStats = { members } };
    }

    public GetClanStatsResponse GetClanStats(GetClanStatsRequest request, CancellationToken ct)
    {
        var (own, members) = Describe(request.ClanId);
        return new GetClanStatsResponse { ClanStats = own, ClanMemberStats = { members } };
    }

    public (ClanStats Clan, ClanMemberStats[] Members) Describe(string clan)
    {
        // This must come before the query, because it may rewrite or delete the rows read next. A
        // mere read can therefore change the database.
        Advance(clan);
        // The key is the pair of player and name, so a clan's value and a member's value can't
        // collide.
        var values = Db.All(
                $"SELECT player, name, value FROM clan_stat WHERE clan = {clan}",
                row => ((row.Text(0), row.Text(1)), row.Int(2))
            )
            .ToDictionary();
        // The answer follows this list, not the statistics: a member without rows still appears
        // with initial values, and rows of players who have left are ignored. The player id
        // settles the order of equal join times.
        var members = Db.All($"SELECT player FROM clan_member WHERE clan = {clan} ORDER BY joined, player", row => row.Text(0));
        return (
            new ClanStats
            {
                ClanId = clan,
                Stats = { StatNames.OfClan.Select(stat => Of(stat.Key, values.GetValueOrDefault(("", stat.Key), stat.Value))) },
            },
            [
                .. members.Select(member => new ClanMemberStats
                {
                    PlayerId = member,
                    Stats =
                    {
                        StatNames.OfClanMember.Select(stat => OfMember(stat.Key, values.GetValueOrDefault((member, stat.Key), stat.Value))),
                    },
                }),
            ]
        );
    }

    /// <summary>Stores only known statistics, and notifies the members.</summary>
    public void Store(
        string clan,
        IReadOnlyDictionary<string, int> own,
        IReadOnlyDictionary<string, IReadOnlyDictionary<string, int>> members
    )
    {
        // Unknown names are dropped silently, unlike in StatsService.Store, which throws for them.
        foreach (var (name, value) in own.Where(stat => StatNames.OfClan.ContainsKey(stat.Key)))
            Set(clan, "", name, value);
        var stored = new List<ClanMemberStats>();
        // Values of a player who is no longer in this clan are neither stored nor sent.
        foreach (var (member, values) in members.Where(member => Backend.Clans.GetClanId(member.Key) == clan))
        {
            // The array is used twice, for the rows and for the event. If nothing is known, the
            // member is still sent, with an empty list.
            var known = values.Where(stat => StatNames.OfClanMember.ContainsKey(stat.Key)).ToArray();
            foreach (var (name, value) in known)
                Set(clan, member, name, value);
            stored.Add(new ClanMemberStats { PlayerId = member, Stats = { known.Select(stat => OfMember(stat.Key, stat.Value)) } });
        }
        // Members play one match at a time, so only the clan's own values can be overwritten by an older match.
        if (own.Count > 0)
            Db.Execute($"UPDATE clan SET version = version + 1 WHERE id = {clan}");
        // The event carries only the values handed in, not the full set that Describe gives.
        To<IClanStatsRemoteEventListener>(Backend.Clans.GetMembers(clan))
            .OnClanStatsUpdated(
                new OnClanStatsUpdatedEvent
                {
                    ClanStats = new ClanStats
                    {
                        ClanId = clan,
                        Stats = { own.Where(stat => StatNames.OfClan.ContainsKey(stat.Key)).Select(stat => Of(stat.Key, stat.Value)) },
                    },
                    ClanMemberStats = { stored },
                }
            );
    }

    /// <summary>
    /// The number grows by one with each Store that brings values of the clan itself, so a caller
    /// can tell whether they changed since it last looked.
    /// </summary>
    public long GetVersion(string clan) => Db.Long($"SELECT version FROM clan WHERE id = {clan}");

    // A new season of a clan begins when its statistics are first read.
    private void Advance(string clan)
    {
        // The cast to a nullable int makes a missing clan null rather than season 0, so it is
        // refused instead of advanced.
        var season = Db.First($"SELECT season FROM clan WHERE id = {clan}", row => (int?)row.Int(0)) ?? throw Refused.UnknownClan;
        var now = Backend.Seasons.Current;
        // It is earlier if the computer's clock is wrong.
        if (season >= now)
            return;
        // The rating moves half-way to FirstMmr: a clan 300 above it ends 150 above. Without a row
        // nothing is updated, which is right because the initial value is FirstMmr already.
        Db.Execute(
            $"""
            UPDATE clan_stat SET value = (value + {StatKeys.FirstMmr}) / 2
            WHERE clan = {clan} AND player = '' AND name = 'clan_ranked_current_mmr'
            """
        );
        // Deleted rows read as initial values again in Describe. Experience and the members' rows
        // aren't listed, so they carry over.
        Db.Execute(
            $"""
            DELETE FROM clan_stat WHERE clan = {clan} AND player = '' AND name IN (
                'clan_ranked_rank', 'clan_ranked_best_rank', 'clan_ranked_calibration_match_count',
                'clan_ranked_played_matches', 'clan_ranked_won_match_count'
            )
            """
        );
        // The season jumps straight to the current one, so a clan last read in season 2 and next
        // in season 5 has its rating halved towards the start once, not three times.
        Db.Execute($"UPDATE clan SET season = {now} WHERE id = {clan}");
    }

    /// <summary>
    /// An empty member stores the clan's own value. The values must keep the column order of
    /// clan_stat, since no columns are named.
    /// </summary>
    private void Set(string clan, string member, string name, int value) =>
        Db.Execute($"INSERT OR REPLACE INTO clan_stat VALUES ({clan}, {member}, {name}, {value})");

    private static ClanStat Of(string name, int value) => new() { StatId = name, IntValue = value };

    private static ClanMemberStat OfMember(string name, int value) => new() { StatId = name, IntValue = value };
}
