/*
 * Gives the bots a believable past by writing invented players, clans and finished matches to the
 * database. PracticePeople.Start calls Create when the first bot has no player row, and then calls
 * Continue in either case. Create fills players before clans, drawing statistics from each bot's
 * level and rating. Continue then runs once a day: it moves the bots' rows into the current season
 * and, when no invented match lies in the last three weeks, replaces the whole set. Randomness
 * comes from the shared Dice, and times are milliseconds counted back from Now.
 */
using Korvanth.Rooms.Match;
using Korvanth.Zenk.Server.Clans;
using Korvanth.Zenk.Server.Tables;
using MatchType = Korvanth.Zenk.Protobuf.MatchType;

namespace Korvanth.Zenk.Server.Players;

/// <summary>The past of the bots: made-up statistics, clans and matches.</summary>
internal sealed class PracticeHistory(Backend backend, PracticePerson[] people) : Service(backend)
{
    /// <summary>
    /// The numbers run from 0 to 95 and every third match is ranked, which gives 32 ranked matches
    /// and 64 normal ones.
    /// </summary>
    private const int Matches = 96;
    private const int Battles = 18;
    private const int TeamSize = 5;
    /// <summary>
    /// In milliseconds. It has to be long: registering a bot of level 9 multiplies 9 * 72 * Hour =
    /// 2,332,800,000, which no longer fits in an int.
    /// </summary>
    private const long Hour = 60 * 60 * 1000;

    /// <summary>The time in which the matches took place.</summary>
    private const long Period = 21 * 24 * Hour;
    /// <summary>
    /// Continue deletes every match whose id starts with this, so ids of real matches must not
    /// begin with it.
    /// </summary>
    private const string IdPrefix = "practice";

    private static readonly string[] _levels = ["Saltgate", "Candlemere", "LanternHall", "VesperHill"];
    /// <summary>
    /// The number of guns affects the shares in Play: six guns together receive 63/64 of the kills
    /// and shots.
    /// </summary>
    private static readonly string[] _guns = ["akr", "m4", "awm", "deagle", "p90", "usp"];

    private Random Dice => Backend.Options.Dice;

    /// <summary>Creates the bots when the backend starts for the first time.</summary>
    public void Create()
    {
        foreach (var person in people)
            CreatePlayer(person);
        // Clans come after players because their member rows, leader and news refer to the bots
        // just created.
        foreach (var clan in Table.Read("clans").Lines)
            CreateClan(clan);
    }

    /// <summary>The bots play on every day. Their clans would otherwise look abandoned after some months.</summary>
    public void Continue()
    {
        // Scheduled before the work, because the early return below or an exception would
        // otherwise end the daily cycle.
        Backend.After(TimeSpan.FromDays(1), Continue);
        var season = Backend.Seasons.Current;
        var ids = people.Select(person => person.Id).ToArray();
        // A moved row can collide with one that the bot already has in the current season. OR
        // REPLACE then drops the existing row instead of failing the whole update. The condition
        // on the season leaves rows alone that are already current.
        Db.Execute($"UPDATE OR REPLACE stat SET season = {season} WHERE player IN {ids} AND season < {season}");
        Db.Execute($"UPDATE player SET season = {season} WHERE id IN {ids} AND season < {season}");
        var clans = Table.Read("clans").Lines.Select(clan => PracticePeople.ClanIdOf(clan["tag"]));
        Db.Execute($"UPDATE clan SET season = {season} WHERE id IN {clans} AND season < {season}");

        // One match inside the period is enough to keep the set. The upper bound ignores matches
        // dated in the future, so a clock that was set back also leads to a new set.
        if (Db.Any($"SELECT 1 FROM match WHERE id GLOB {IdPrefix + "*"} AND finished BETWEEN {Now - Period} AND {Now}"))
            return;
        // The new matches reuse the same ids, so the old rows have to go first. The pattern also
        // covers clan battles, as "practicebattle000" starts with the prefix.
        Db.Execute($"DELETE FROM match_of WHERE match GLOB {IdPrefix + "*"}");
        Db.Execute($"DELETE FROM match WHERE id GLOB {IdPrefix + "*"}");
        for (var i = 0; i < Matches; i++)
            Backend.Matches.Add(CreateMatch(i));
        for (var i = 0; i < Battles; i++)
            Backend.Matches.Add(CreateBattle(i));
    }

    private void CreatePlayer(PracticePerson person)
    {
        // The player row must exist before the UPDATE below, which only fills in its name, playing
        // time and registration.
        Backend.Players.Create(person.Id, []);
        Backend.Belongings.GiveStart(person.Id);
        // Level 20 gives 186 games and, at 600 seconds each, 111,600 seconds of playing time. Play
        // then receives 74, 65 and 46 matches, since each share is rounded down.
        var games = 6 + person.Level * 9;
        Db.Execute(
            $"UPDATE player SET name = {person.Name}, seconds = {games * 600}, registered = {Now - person.Level * 72 * Hour} WHERE id = {person.Id}"
        );
        Set(StatKeys.LevelId, person.Level);
        Set(StatKeys.LevelXp, Dice.Next(3000));
        // A rating of 1100 counts as average and gives 1.0, which means about as many kills as
        // deaths.
        var skill = person.Rating / 1100.0;
        foreach (
            var (mode, share) in (ReadOnlySpan<(string, double)>)
                [(ModeNames.Defuse, 0.4), (ModeNames.DeathMatch, 0.35), (ModeNames.RankedDefuse, 0.25)]
        )
            Play(mode, (int)(games * share), skill);

        // Equals the quarter of games that Play books for ranked defuse, so both counts agree.
        var ranked = games / 4;
        // Reached from level 4, where 42 games give 10 ranked ones; level 3 has only 8. The same
        // 10 is sent to clients by SettingsService as CalibrationMatchesCount, so change them
        // together.
        var isCalibrated = ranked >= 10;
        Set(StatKeys.CalibrationMatches, Math.Min(10, ranked));
        Set(StatKeys.PlayedMatches, ranked);
        // Half of the matches are won at a rating of 1100. The limits are reached at 660 and 1540,
        // so even extreme ratings win between 30% and 70%.
        Set(StatKeys.WonMatches, (int)(ranked * Math.Clamp(skill * 0.5, 0.3, 0.7)));
        Set(StatKeys.CurrentMmr, person.Rating);
        if (isCalibrated)
        {
            Set(StatKeys.Rank, person.Rank);
            // The best rank is the current one or the next, but never beyond the last rank of the
            // table.
            Set(StatKeys.BestRank, Math.Min(PracticePerson.BestRank, person.Rank + Dice.Next(2)));
        }
        // Draws different badges by shuffling, one for every 12 full levels: none below 12, two at
        // level 30.
        foreach (
            var badge in Backend
                .Catalogue.All.Where(item => item.Kind == InventoryKind.Badge)
                .OrderBy(_ => Dice.Next())
                .Take(person.Level / 12)
                .ToArray()
        )
            Backend.Belongings.Give(person.Id, badge.Id);

        void Set(string name, int value) => Backend.Stats.Set(person.Id, name, value);

        // Derives all figures from the matches so that they fit together. Ten matches at skill 1.0
        // give 130 kills and deaths, 2470 shots, 494 hits and 39 headshots.
        void Play(string mode, int matches, double skilled)
        {
            var kills = (int)(matches * 13 * skilled);
            var shots = kills * 19;
            Set(StatKeys.OfMode(StatKeys.GamesPlayed, mode), matches);
            Set(StatKeys.OfMode(StatKeys.Kills, mode), kills);
            Set(StatKeys.OfMode(StatKeys.Deaths, mode), matches * 13);
            Set(StatKeys.OfMode(StatKeys.Assists, mode), matches * 3);
            Set(StatKeys.OfMode(StatKeys.Shots, mode), shots);
            Set(StatKeys.OfMode(StatKeys.Hits, mode), shots / 5);
            Set(StatKeys.OfMode(StatKeys.Headshots, mode), (int)(kills * 0.3 * skilled));
            Set(StatKeys.OfMode(StatKeys.Damage, mode), kills * 104);
            // Every bot has different favourite weapons.
            foreach (var (place, gun) in _guns.OrderBy(_ => Dice.Next()).Index())
            {
                // Halves with each place: 1/2, 1/4, down to 1/64 for the sixth gun. Of 130 kills
                // the guns get 65, 32, 16, 8, 4 and 2, so their sum stays within the mode's total.
                var part = 1.0 / (2 << place);
                Set(StatKeys.OfGun(StatKeys.Kills, mode, gun), (int)(kills * part));
                Set(StatKeys.OfGun(StatKeys.Shots, mode, gun), (int)(shots * part));
                Set(StatKeys.OfGun(StatKeys.Hits, mode, gun), (int)(shots * part / 5));
                Set(StatKeys.OfGun(StatKeys.Headshots, mode, gun), (int)(kills * part * 0.3));
            }
        }
    }

    private void CreateClan(Table.Line clan)
    {
        var (id, tag) = (PracticePeople.ClanIdOf(clan["tag"]), clan["tag"]);
        // The highest level comes first and becomes leader. Every clan in the table needs at least
        // one bot, because members[0] is read without a check.
        var members = people.Where(person => person.Clan == tag).OrderByDescending(person => person.Level).ToArray();
        var type = Enum.Parse<ClanType>(clan["type"]);
        Db.Execute(
            $"INSERT INTO clan VALUES ({id}, {clan["name"]}, {tag}, {type}, '', {Now - members[0].Level * 48 * Hour}, 20, {clan["description"]}, {Backend.Seasons.Current}, 0)"
        );
        foreach (var (place, member) in members.Index())
        {
            // AcceptClanRequest in PracticePeople finds a clan through its leader, so each clan
            // needs one. Places 2 and 3 become elders.
            int role =
                place == 0 ? ClanKeys.Leader
                : place == 1 ? ClanKeys.CoLeader
                : place < 4 ? ClanKeys.Elder
                : ClanKeys.Member;
            // With 40 hours per level against 48 for the clan and 72 for the account, nobody joins
            // before the clan or the own account exists.
            Db.Execute($"INSERT INTO clan_member VALUES ({member.Id}, {id}, {role}, {Now - member.Level * 40 * Hour}, 0, 0)");
            Backend.ActAs(member.Id, () => Backend.ClanMessages.Log(id, ClanNews.Joined, new ClanLogMessage { PrimaryMember = member.Id }));
        }
        var rating = (int)members.Average(member => member.Rating);
        var own = new Dictionary<string, int>
        {
            [StatKeys.ClanCurrentMmr] = rating,
            [StatKeys.ClanRank] = PracticePerson.RankOf(rating),
            [StatKeys.ClanPlayedMatches] = 20 + members.Length * 4,
            [StatKeys.ClanWonMatches] = 8 + members.Length * 2,
            [StatKeys.ClanCalibrationMatches] = 10,
        };
        Backend.ClanStats.Store(id, own, new Dictionary<string, IReadOnlyDictionary<string, int>>());
    }

    private FinishedMatch CreateMatch(int number)
    {
        // Shuffling before taking ten keeps a bot from appearing twice in one match.
        var players = people.OrderBy(_ => Dice.Next()).Take(2 * TeamSize).ToArray();
        var isRanked = number % 3 == 0;
        var match = CreateResult($"{IdPrefix}{number:000}", isRanked ? ModeNames.RankedDefuse : ModeNames.Defuse, out var winner);
        foreach (var (place, player) in players.Index())
        {
            // Alternating places give 1, 2, 1, 2 and so on, hence five players per team when ten
            // bots are available.
            var team = 1 + place % 2;
            match.Players.Add(Describe(player, team, isRanked ? (team == winner ? 1 : -1) * Dice.Next(12, 30) : 0, isRanked));
        }
        return match;
    }

    private FinishedMatch CreateBattle(int number)
    {
        var clans = Table.Read("clans").Lines.OrderBy(_ => Dice.Next()).Take(2).ToArray();
        var match = CreateResult($"{IdPrefix}battle{number:000}", ModeNames.ClanRankedDefuse, out var winner);
        match.MatchType = MatchType.ClanBattle;
        foreach (var (place, clan) in clans.Index())
        {
            var team = 1 + place;
            // Drawn once per clan, so the clan and its players all show the same gain or loss of
            // 12 to 29.
            var change = (team == winner ? 1 : -1) * Dice.Next(12, 30);
            var members = people.Where(person => person.Clan == clan["tag"]).Take(TeamSize);
            match.Clans.Add(
                new MatchClan
                {
                    ClanId = PracticePeople.ClanIdOf(clan["tag"]),
                    ClanName = clan["name"],
                    ClanTag = clan["tag"],
                    Properties =
                    {
                        Number(MatchRecordKeys.Team, team),
                        Number(MatchRecordKeys.Rank, 4),
                        Number(MatchRecordKeys.DeltaMmr, change),
                    },
                    Players = { members.Select(member => Describe(member, team, change, isRanked: true)) },
                }
            );
        }
        return match;
    }

    /// <summary>The match took place at a random time in the last weeks.</summary>
    private FinishedMatch CreateResult(string id, string mode, out int winner)
    {
        // Between half an hour and three weeks plus half an hour ago, so that no match ends in the
        // future.
        var finished = Now - Hour / 2 - (long)(Dice.NextDouble() * Period);
        // The upper bound is exclusive: the winner is team 1 or 2, and the losers score 2 to 8
        // against 10.
        winner = Dice.Next(1, 3);
        var lost = Dice.Next(2, 9);
        return new FinishedMatch
        {
            MatchId = id,
            StartDate = finished - Hour / 2,
            FinishDate = finished,
            Properties =
            {
                Text(MatchRecordKeys.LevelName, _levels[Dice.Next(_levels.Length)]),
                Text(MatchRecordKeys.GameMode, mode),
                Number(MatchRecordKeys.WinTeam, winner),
                Number(MatchRecordKeys.TrScore, winner == (int)Side.Tr ? 10 : lost),
                Number(MatchRecordKeys.CtScore, winner == (int)Side.Ct ? 10 : lost),
            },
        };
    }

    /// <summary>
    /// Kills scale with the rating: a draw of 12 stays 12 at 1100 and becomes 24 at 2200. The score
    /// builds on the kills, so better bots tend to rank higher. Unranked matches carry -1 as rank.
    /// </summary>
    private MatchPlayer Describe(PracticePerson player, int team, int change, bool isRanked)
    {
        var kills = (int)(Dice.Next(5, 20) * player.Rating / 1100.0);
        return new MatchPlayer
        {
            PlayerId = player.Id,
            PlayerName = player.Name,
            Properties =
            {
                Number(MatchRecordKeys.Team, team),
                Number(MatchRecordKeys.Kills, kills),
                Number(MatchRecordKeys.Deaths, Dice.Next(6, 17)),
                Number(MatchRecordKeys.Assists, Dice.Next(0, 7)),
                Number(MatchRecordKeys.Score, kills * 2 + Dice.Next(8)),
                Number(MatchRecordKeys.Mvp, Dice.Next(4)),
                Number(MatchRecordKeys.Ping, Dice.Next(12, 60)),
                Number(MatchRecordKeys.Rank, isRanked ? player.Rank : -1),
                Number(MatchRecordKeys.Mmr, player.Rating),
                Number(MatchRecordKeys.DeltaMmr, change),
            },
        };
    }

    private static Property Number(string name, int value) =>
        new()
        {
            Name = name,
            Type = PropertyType.Int,
            IntValue = value,
        };

    private static Property Text(string name, string value) =>
        new()
        {
            Name = name,
            Type = PropertyType.String,
            StringValue = value,
        };
}
