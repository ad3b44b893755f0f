/*
 * Gives testers two ways to start missions. The tab loads all challenges of the current event at
 * each opening, and ShowWeek filters them into a weekly and a daily list;
 * BattlePassMissionTestView adds id and day to an entry. GameMissionEditor works on its own: it
 * parses the text of its field into a mission, stores the text, closes the battle pass and runs
 * the mission.
 */
using Korvanth.Vashmere.Main.Season;
using Korvanth.Vashmere.Missions.Configuration;
using Korvanth.Vashmere.UI;
using Korvanth.Zenk.GameEvents;

namespace Korvanth.Vashmere.Missions;

/// <summary>Lets testers start all missions of the season, even those of other days.</summary>
public sealed class BattlePassMissionTestTabController : TabController<BattlePassMissionTestTabController>
{
    private const int DaysOfWeek = 7;

    [Field]
    private BattlePassMissionsView _weeklyMissions = null!;

    [Field]
    private BattlePassMissionsView _dailyMissions = null!;

    [Field]
    private Label _weekText = null!;

    [Field]
    private ButtonEx _previousWeek = null!;

    [Field]
    private ButtonEx _nextWeek = null!;

    /// <summary>
    /// Empty until the first load ends, so the week buttons have a list to filter even before that.
    /// </summary>
    private ZenkGameChallenge[] _allChallenges = [];
    private int _week;

    protected override void OnInitialize()
    {
        base.OnInitialize();
        // For other players no handler is attached here, and OnOpen loads nothing.
        if (!TesterUtility.IsTester())
            return;
        _weeklyMissions.ExecuteHandler = _dailyMissions.ExecuteHandler = BattlePassMissionsTabController.ExecuteMission;
        _weeklyMissions.Initialize();
        _dailyMissions.Initialize();
        _nextWeek.Clicked += () => ShowWeek(_week + 1);
        _previousWeek.Clicked += () => ShowWeek(_week - 1);
    }

    protected override async void OnOpen()
    {
        if (!TesterUtility.IsTester())
            return;
        _weekText.Text = "LOADING";
        var events = GameEventManager.Instance;
        var loading = ZenkGameEventService.Instance!.GetAllGameChallengesAsync(events.GetGameEvent().Id);
        // Stops if the load gave no result, or if this object was destroyed during the wait.
        if (await AsyncDialogs.AsyncComplete(loading) is not { } challenges || this == null)
            return;
        _allChallenges = challenges;
        // ShowWeek takes week 1 as the one that starts on day 1, hence the added one.
        ShowWeek(events.GetCurrentWeek() + 1);
    }

    protected override void OnClose() { }

    private void ShowWeek(int week)
    {
        _week = week;
        _weekText.Text = $"WEEK: {week}";
        // Week 1 starts on day 1 and week 3 on day 7 * 2 + 1 = 15. Weekly missions must start
        // exactly on that day; daily ones for week 3 may start on days 15 to 22.
        var (first, hasGoldPass) = (DaysOfWeek * (week - 1) + 1, GameEventManager.Instance.IsGoldPassOwned());
        _weeklyMissions.ShowChallenges(_allChallenges.Where(c => c.Type == "W" && c.DayRange!.From == first), hasGoldPass);
        // Includes the first day of the next week.
        _dailyMissions.ShowChallenges(
            _allChallenges.Where(c => c.Type == "D" && c.DayRange!.From >= first && c.DayRange.From <= first + DaysOfWeek),
            hasGoldPass
        );
    }
}

/// <summary>A mission with its id and its day, for testers.</summary>
public sealed class BattlePassMissionTestView : BattlePassMissionView
{
    public override void SetChallenge(ZenkGameChallenge challenge, bool hasGoldPass)
    {
        // The base call comes first, so that the text set here is the one that remains.
        base.SetChallenge(challenge, hasGoldPass);
        // A code such as "E1_D5" is shown as "D5".
        var code = challenge.Code.Replace("E1_", "");
        RewardText.Text =
            challenge.Type == "D"
                ? $"ID:{code}\nD: {challenge.DayRange!.From}\n★ {challenge.EventPoints}"
                : $"ID:{code}\n★ {challenge.EventPoints}";
    }
}

/// <summary>Lets testers write a mission as JSON and start it. The text is stored on the device.</summary>
public sealed class GameMissionEditor : Component
{
    private const string TextKey = "MissionEditor";

    private static readonly Log _log = Log.GetLogger(nameof(GameMissionEditor));

    [Field]
    private TextField _jsonField = null!;

    [Field]
    private Button _resetButton = null!;

    [Field]
    private Button _runButton = null!;

    protected override void OnCreated()
    {
        // Changes only the field; the stored text stays until a mission is run.
        _resetButton.Clicked += () => _jsonField.Text = GetDefaultJson();
        _runButton.Clicked += RunMission;
        _jsonField.Text = LocalStore.GetText(TextKey) is { Length: > 0 } text ? text : GetDefaultJson();
    }

    private static string GetDefaultJson() =>
        Json.Write(
            new GameMission
            {
                Description = "Set mission description",
                TargetPoints = 10,
                GameMode = ModeNames.DeathMatch,
            }
        );

    private void RunMission()
    {
        try
        {
            // The JSON text "null" parses without an error but gives no mission, so nothing is
            // stored or closed.
            if (Json.Read<GameMission>(_jsonField.Text) is not { } mission)
                return;
            // Stored only after it has parsed, so text with broken JSON is not kept for the next
            // time.
            LocalStore.SetText(TextKey, _jsonField.Text);
            BattlePassController.Instance!.Close();
            MissionManager.Instance.RunMission(mission);
        }
        catch (System.Text.Json.JsonException failure)
        {
            _log.Warning($"This is no mission: {failure.Message}", this);
        }
    }
}
