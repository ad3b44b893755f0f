namespace Korvanth.Rooms.Match;

/// <summary>Creates the permanent record of a match for the players' histories.</summary>
internal static class MatchRecord
{
    private static readonly (string Reported, string Property)[] _counters =
    [
        ("Score", MatchKeys.Score),
        ("Kills", MatchKeys.Kills),
        ("Assists", MatchKeys.Assists),
        ("Death", MatchKeys.Deaths),
        ("Mvp", MatchKeys.Mvp),
        ("Ping", MatchKeys.Ping),
    ];

    public static MatchReport Of(MatchRules match, MatchKind kind, Ratings? ratings)
    {
        var room = match.Room;
        var outcome = room.Table[MatchKeys.FinalWinTeam] as Hashtable;
        var now = match.Server.Date;
        return new MatchReport(
            room.Name,
            kind,
            now.AddSeconds(room.CreatedAt - match.Server.Now),
            now,
            new()
            {
                ["LevelName"] = room.Table[MatchKeys.LevelName] as string ?? "",
                ["GameMode"] = match.Mode,
                ["WinTeam"] = (int)(outcome?[MatchKeys.Team] as byte? ?? 0),
                ["ScoreTr"] = match.Int(MatchKeys.TrScore),
                ["ScoreCt"] = match.Int(MatchKeys.CtScore),
            },
            [.. match.Participants.Players.Select(player => Of(player, ratings?.Of(player.UserId)))],
            kind == MatchKind.ClanBattle ? Clans(match, ratings) : []
        );
    }

    private static ReportedPlayer Of(Participant player, RankResult? result)
    {
        var table = player.Member.Table;
        var properties = new Dictionary<string, object>
        {
            ["Team"] = (int)player.Side,
            ["Rank"] = result?.RankNew ?? -1,
            ["DeltaMmr"] = result?.DeltaMmr ?? 0,
            ["Status"] = (int)player.Status,
            ["LobbyId"] = table[MatchKeys.LobbyId] as string ?? "",
        };
        foreach (var (reported, property) in _counters)
            properties[reported] = table[property] as int? ?? 0;
        return new ReportedPlayer(player.UserId, player.Member.Name, properties);
    }

    private static ReportedClan[] Clans(MatchRules match, Ratings? ratings) =>
        [
            .. (match.Ranked?.Found?.Sides ?? [])
                .Where(side => side.ClanId != null)
                .Select(side =>
                {
                    var one = match.Participants.Players.FirstOrDefault(player => side.UserIds.Contains(player.UserId));
                    var result = one == null ? null : ratings?.Of(one.UserId);
                    return new ReportedClan(
                        side.ClanId!,
                        one?.Member.Table[MatchKeys.ClanName] as string ?? "",
                        one?.Member.Table[MatchKeys.ClanTag] as string ?? "",
                        new()
                        {
                            ["Team"] = (int)(one?.Side ?? Side.None),
                            ["DeltaMmr"] = result?.DeltaMmr ?? 0,
                            ["Rank"] = result?.PlayerClanRank ?? -1,
                        }
                    );
                }),
        ];
}
