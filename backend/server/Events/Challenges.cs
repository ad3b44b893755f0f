using System.Text.Json.Nodes;
using Korvanth.Zenk.Server.Players;
using Korvanth.Zenk.Server.Tables;

namespace Korvanth.Zenk.Server.Events;

/// <summary>
/// Three challenges a day and six a week, taken in turn from a table. Those of a week stay open until the end of the season, so that players
/// can catch up. The game counts the progress, and the backend stores it. Completed challenges remain completed.
/// </summary>
internal sealed class Challenges(Backend backend) : Service(backend)
{
    private const int PerDay = 3;
    private const int PerWeek = 6;
    private const int PointsOfDay = 100;
    private const int PointsOfWeek = 300;

    /// <summary>What counts for a challenge. The shortest time is for one point in seconds, on average over all of them.</summary>
    private static readonly Dictionary<string, (int Type, string Record, double ShortestTime)> _kinds = new()
    {
        ["kill"] = (0, "Hit", PlayedTime.SecondsPerKill),
        ["damage"] = (0, "Hit", 0.005),
        ["assist"] = (2, "Assist", 2),
        ["score"] = (3, "Score", 1),
        ["round"] = (4, "RoundFinished", 10),
        // The player may have joined just before the end.
        ["game"] = (5, "GameFinished", 10),
        ["money"] = (6, "MoneyEarned", 0.002),
    };

    private static readonly ILookup<string, Table.Line> _tasks = Table.Read("challenges").Lines.ToLookup(line => line["type"]);

    // The languages of the game. English uses the columns without a suffix.
    private static readonly string[] _locales = [.. Table.Read("languages").Lines.Select(line => line["locale"])];

    /// <summary>Today's challenges, and those of all weeks so far.</summary>
    public IEnumerable<CurrentChallenge> Get(string player, int today)
    {
        Task[] tasks = [.. OfDay(today), .. OfWeeks(WeekOf(today))];
        foreach (var batch in tasks.Select(task => task.Batch).Distinct())
            Backend.PlayedTime.Begin(player, batch);
        return Describe(player, tasks);
    }

    public IEnumerable<CurrentChallenge> GetAll(string player, int days) =>
        Describe(player, [.. Enumerable.Range(1, days).SelectMany(OfDay), .. OfWeeks(WeekOf(days))]);

    /// <param name="points">The total, not the difference. A challenge of a day can still be completed one day later.</param>
    public CurrentChallenge Progress(string player, string id, int points, int today)
    {
        var running = OfDay(today).Concat(OfDay(today - 1)).Concat(OfWeeks(WeekOf(today))).Where(task => today <= task.To);
        var task = running.FirstOrDefault(task => task.Id == id) ?? throw Refused.UnknownChallenge;
        var challenge = Describe(player, [task]).Single();
        if (challenge.Completed)
            throw Refused.ChallengeIsDone;
        if (challenge.KeyItemDefinitionId != 0 && !Backend.Belongings.Has(player, challenge.KeyItemDefinitionId))
            throw Refused.NotEntitled;
        // The last point has to wait until the player can have earned all of them.
        var isPossible = Backend.PlayedTime.GetSince(player, task.Batch) >= GetShortestTime(challenge, task.Line);
        challenge.CurrentPoints = Math.Clamp(points, 0, challenge.TargetPoints - (isPossible ? 0 : 1));
        challenge.Completed = challenge.CurrentPoints == challenge.TargetPoints;
        Db.Execute($"INSERT OR REPLACE INTO challenge_progress VALUES ({player}, {id}, {challenge.CurrentPoints})");
        return challenge;
    }

    public void Change(string code, string action, int target)
    {
        if (target < 1 || !_tasks.SelectMany(tasks => tasks).Any(task => task["code"] == code))
            throw Refused.OutOfRange;
        Db.Execute($"INSERT OR REPLACE INTO challenge_change VALUES ({code}, {action}, {target})");
    }

    private static int WeekOf(int day) => (day + 6) / 7;

    private IEnumerable<Task> OfDay(int day)
    {
        var pool = _tasks["D"].ToArray();
        if (day < 1)
            yield break;
        for (var i = 0; i < PerDay; i++)
            yield return new Task($"{Backend.GameEvents.Id}_D{day}_{i}", pool[((day - 1) * PerDay + i) % pool.Length], day, day + 1);
    }

    /// <summary>The latest week comes first, because lists on the screen have an end.</summary>
    private IEnumerable<Task> OfWeeks(int last)
    {
        var pool = _tasks["W"].ToArray();
        for (var week = last; week >= 1; week--)
        for (var i = 0; i < PerWeek; i++)
            yield return new Task(
                $"{Backend.GameEvents.Id}_W{week}_{i}",
                pool[((week - 1) * PerWeek + i) % pool.Length],
                7 * week - 6,
                GameEventService.Days
            );
    }

    private IEnumerable<CurrentChallenge> Describe(string player, Task[] tasks)
    {
        var progress = Db.All(
                $"SELECT challenge, points FROM challenge_progress WHERE player = {player} AND challenge IN {tasks.Select(task => task.Id)}",
                row => (row.Text(0), row.Int(1))
            )
            .ToDictionary();
        var changes = Db.All($"SELECT code, action, target FROM challenge_change", row => (row.Text(0), (row.Text(1), row.Int(2))))
            .ToDictionary();
        var locale = Backend.Sessions.Find(player)?.Ticket.Locale ?? "";
        var language = locale != "en" && _locales.Contains(locale) ? $"_{locale}" : "";
        foreach (var (id, line, from, to) in tasks)
        {
            var (action, target) = changes.TryGetValue(line["code"], out var change) ? change : (GetAction(line), line.Int("target"));
            var points = Math.Min(target, progress.GetValueOrDefault(id));
            yield return new CurrentChallenge
            {
                GameEventChallengeId = id,
                Code = line["code"],
                Type = line["type"],
                KeyItemDefinitionId = line.Int("pass"),
                LocalizedTitle = new LocalizedTitle { Name = line["title" + language], Description = line["text" + language] },
                Action = action,
                DayRange = new DayRange { From = from, To = to },
                EventPoints = line["type"] == "D" ? PointsOfDay : PointsOfWeek,
                TargetPoints = target,
                CurrentPoints = points,
                Completed = points == target,
                Reward = new RewardInfo(),
            };
        }
    }

    // Testers can change what counts.
    private static double GetShortestTime(CurrentChallenge challenge, Table.Line line) =>
        challenge.Action == GetAction(line) ? challenge.TargetPoints * _kinds[line["counts"].Split(' ')[0]].ShortestTime : 0;

    // The game's description of what counts as progress, created from a few words of the table such as "kill headshot weapon=11/12".
    private static string GetAction(Table.Line line)
    {
        var words = line["counts"].Split(' ');
        var conditions = new JsonObject();
        foreach (var word in words[1..])
        {
            var (name, value) = word.Split('=') is [var key, var text] ? (key, text) : (word, "");
            var (member, condition) = name switch
            {
                "headshot" => ("IsHeadShot", Is(true)),
                "penetrated" => ("IsPenetrated", Is(true)),
                "revenge" => ("IsRevenge", Is(true)),
                "win" => ("Win", Is(true)),
                "weapon" => ("Weapon", Enabled(("Values", new JsonArray([.. value.Split('/').Select(id => (JsonNode)int.Parse(id))])))),
                "distance" => ("Distance", Enabled(("Value", int.Parse(value)), ("Operator", 4))),
                _ => throw new InvalidDataException($"Challenge {line["code"]}: unknown condition \"{word}\""),
            };
            conditions[member] = condition;
        }
        if (words[0] == "kill")
            conditions["IsKilled"] = Is(true);
        if (!_kinds.TryGetValue(words[0], out var kind))
            throw new InvalidDataException($"Challenge {line["code"]}: nothing counts \"{words[0]}\"");
        if (!ModeNames.All.Contains(line["mode"]))
            throw new InvalidDataException($"Challenge {line["code"]}: unknown mode \"{line["mode"]}\"");
        return new JsonObject
        {
            ["GameMode"] = line["mode"],
            ["GiveTriggerPoints"] = words[0] is "damage" or "score" or "money",
            ["MissionTime"] = 0,
            ["Action"] = new JsonObject
            {
                ["Trigger"] = new JsonObject { ["Type"] = kind.Type, [kind.Record] = conditions },
            },
        }.ToJsonString();
    }

    private static JsonObject Is(bool value) => Enabled(("Value", value));

    private static JsonObject Enabled(params (string Name, JsonNode Value)[] members)
    {
        var value = new JsonObject { ["Enabled"] = true };
        foreach (var (name, member) in members)
            value[name] = member;
        return value;
    }

    private sealed record Task(string Id, Table.Line Line, int From, int To)
    {
        /// <summary>The day or week, whose challenges players get together.</summary>
        public string Batch => Id[..Id.LastIndexOf('_')];
    }
}
