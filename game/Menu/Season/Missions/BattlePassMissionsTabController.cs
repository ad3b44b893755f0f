using Korvanth.Vashmere.Main.Season;
using Korvanth.Vashmere.UI;
using Korvanth.Zenk.GameEvents;

namespace Korvanth.Vashmere.Missions;

/// <summary>Shows the missions of each week and of the current day.</summary>
public sealed class BattlePassMissionsTabController : TabController<BattlePassMissionsTabController>
{
    [Field]
    private Label _weekText = null!;

    /// <summary>Its text in the content is a format: {0} is the number of completed missions, {1} the number of all missions of the week.</summary>
    [Field]
    private Label _doneText = null!;

    [Field]
    private BattlePassProgressView _progressView = null!;

    [Field]
    private BattlePassMissionsView _weeklyMissions = null!;

    [Field]
    private BattlePassMissionsView _dailyMissions = null!;

    [Field]
    private ButtonEx _previousWeek = null!;

    [Field]
    private ButtonEx _nextWeek = null!;

    /// <summary>Shows the next reward without the gold pass.</summary>
    [Field]
    private BattlePassLevelPromo _freeReward = null!;

    [Field]
    private BattlePassLevelPromo _goldReward = null!;

    private string _doneFormat = "";
    private int _week;

    private static GameEventManager Events => GameEventManager.Instance;

    protected override void OnInitialize()
    {
        base.OnInitialize();
        _doneFormat = _doneText.Text;
        _weeklyMissions.ExecuteHandler = _dailyMissions.ExecuteHandler = ExecuteMission;
        _weeklyMissions.Initialize();
        _dailyMissions.Initialize();
        _nextWeek.Clicked += () => ShowWeek(_week + 1);
        _previousWeek.Clicked += () => ShowWeek(_week - 1);
    }

    protected override void OnOpen() => ShowWeek(Events.GetCurrentWeek());

    protected override void OnClose() { }

    /// <summary>Updates the page. The week may have to change, because a new season starts with the first one.</summary>
    public void Refresh() => ShowWeek(Math.Min(_week, Events.GetCurrentWeek()));

    public void ShowWeek(int week)
    {
        _week = week;
        var (hasGoldPass, missions) = (Events.IsGoldPassOwned(), Events.GetWeekMissions(week));
        _weekText.Text = $"{Texts.Get("BattlePass/Week")} {week}";
        _doneText.Text = TextUtils.Format(_doneFormat, missions.Count(mission => mission.IsCompleted()), missions.Length);
        _weeklyMissions.ShowChallenges(missions, hasGoldPass);
        _dailyMissions.ShowChallenges(Events.GetDailyChallenges(), hasGoldPass);
        _progressView.Refresh();
        _freeReward.Show(Events.GetNextRewardLevel(gold: false), unlocked: true);
        _goldReward.Show(Events.GetNextRewardLevel(gold: true), hasGoldPass);
        _nextWeek.Interactable = week < Events.GetCurrentWeek();
        _previousWeek.Interactable = week > 1;
    }

    internal static void ExecuteMission(ZenkGameChallenge challenge)
    {
        if (MissionParser.ParseMission(challenge) is not { } mission)
        {
            Dialogs.Message(Texts.Get("Common/Error"), $"Invalid Mission({challenge.Code}) ");
            return;
        }
        BattlePassController.Instance!.Close();
        MissionManager.Instance.RunMission(mission);
    }
}
