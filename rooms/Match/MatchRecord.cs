/*
 * Gathers a MatchReport from the room's properties, the participants' tables and the ratings,
 * without changing any of them. The public Of builds the frame and calls the private Of for each
 * participant, and Clans only for a clan battle. Missing values become defaults instead of errors,
 * so a match without outcome or ratings can also be recorded.
 */
namespace Korvanth.Rooms.Match;

/// <summary>Creates the permanent record of a match for the players' histories.</summary>
internal static class MatchRecord
{
    /// <summary>
    /// Copied in a loop from each player's table. A new pair here adds a property to every reported
    /// player.
    /// </summary>
    private static readonly (string Reported, string Property)[] _counters =
    [
        (MatchRecordKeys.Score, MatchKeys.Score),
        (MatchRecordKeys.Kills, MatchKeys.Kills),
        (MatchRecordKeys.Assists, MatchKeys.Assists),
        (MatchRecordKeys.Deaths, MatchKeys.Deaths),
        (MatchRecordKeys.Mvp, MatchKeys.Mvp),
        (MatchRecordKeys.Ping, MatchKeys.Ping),
    ];

    /// <summary>
    /// Without an outcome the winning team is 0. The cast to byte only accepts a boxed byte, which
    /// then becomes an int because reports hold int, bool or text.
    /// </summary>
    public static MatchReport Of(MatchRules match, MatchKind kind, Hashtable? outcome, Ratings? ratings)
    {
        var room = match.Room;
        var now = match.Server.Date;
        // The room's name serves as the id of the report. The start is calculated back from now by
        // the match's length in seconds.
        return new MatchReport(
            room.Name,
            kind,
            now.AddSeconds(-match.Length),
            now,
            new()
            {
                [MatchRecordKeys.LevelName] = MatchRules.TextOf(room.Table, MatchKeys.LevelName),
                [MatchRecordKeys.GameMode] = MatchRules.TextOf(room.Table, MatchKeys.GameMode),
                [MatchRecordKeys.WinTeam] = (int)(outcome?[MatchKeys.Team] as byte? ?? 0),
                [MatchRecordKeys.TrScore] = match.Int(MatchKeys.TrScore),
                [MatchRecordKeys.CtScore] = match.Int(MatchKeys.CtScore),
            },
            [.. match.Participants.Players.Select(player => Of(player, ratings?.Of(player.UserId)))],
            kind == MatchKind.ClanBattle ? Clans(match, ratings) : []
        );
    }

    /// <summary>
    /// Without a result the rank is -1 and the rating change 0, so -1 distinguishes a missing rank
    /// from a real 0.
    /// </summary>
    private static ReportedPlayer Of(Participant player, RankResult? result)
    {
        var table = player.Member.Table;
        var properties = new Dictionary<string, object>
        {
            [MatchRecordKeys.Team] = (int)player.Side,
            [MatchRecordKeys.Rank] = result?.RankNew ?? -1,
            [MatchRecordKeys.DeltaMmr] = result?.DeltaMmr ?? 0,
            [MatchRecordKeys.Status] = (int)player.Status,
            [MatchRecordKeys.LobbyId] = MatchRules.TextOf(table, MatchKeys.LobbyId),
        };
        foreach (var (reported, property) in _counters)
            properties[reported] = table[property] as int? ?? 0;
        return new ReportedPlayer(player.UserId, player.Member.Name, properties);
    }

    /// <summary>
    /// Empty if the match is not ranked or its teams are not known. Sides without a clan are left
    /// out.
    /// </summary>
    private static ReportedClan[] Clans(MatchRules match, Ratings? ratings) =>
        [
            .. (match.Ranked?.Found?.Sides ?? [])
                .Where(side => side.ClanId != null)
                .Select(side =>
                {
                    // The first participant from the side's user list stands for the whole clan:
                    // name, tag, team, rating change and clan rank come from this player. If none
                    // of them took part, the clan is still reported, with empty texts, Side.None,
                    // a change of 0 and rank -1.
                    var one = match.Participants.Players.FirstOrDefault(player => side.UserIds.Contains(player.UserId));
                    var result = one == null ? null : ratings?.Of(one.UserId);
                    // The filter above has removed sides without a clan id, so it is not null
                    // here.
                    return new ReportedClan(
                        side.ClanId!,
                        one?.Member.Table[MatchKeys.ClanName] as string ?? "",
                        one?.Member.Table[MatchKeys.ClanTag] as string ?? "",
                        new()
                        {
                            [MatchRecordKeys.Team] = (int)(one?.Side ?? Side.None),
                            [MatchRecordKeys.DeltaMmr] = result?.DeltaMmr ?? 0,
                            [MatchRecordKeys.Rank] = result?.PlayerClanRank ?? -1,
                        }
                    );
                }),
        ];
}
