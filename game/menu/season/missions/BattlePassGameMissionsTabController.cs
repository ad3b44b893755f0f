using Korvanth.Vashmere.Game.Pause;
using Korvanth.Vashmere.UI;

namespace Korvanth.Vashmere.Missions;

/// <summary>The pause screen's page of missions, with what has been counted in this match. A click follows one of them in the match's display.</summary>
public sealed class BattlePassGameMissionsTabController : TabController<BattlePassGameMissionsTabController>
{
    [Field]
    private BattlePassMissionsView _missionsView = null!;

    private static GameMissionManager Missions => GameMissionManager.Instance;

    protected override void OnInitialize()
    {
        base.OnInitialize();
        _missionsView.ExecuteHandler = challenge =>
        {
            Missions.FollowTarget(challenge.Id);
            PauseHud.Instance!.Close();
        };
        _missionsView.CurrentPointsProvider = id => Missions.GetGameMission(id)?.CurrentPoints ?? -1;
        _missionsView.IsCompletedProvider = id => Missions.GetGameMission(id)?.IsCompleted ?? false;
        _missionsView.Initialize();
    }

    protected override void OnOpen() => _missionsView.ShowChallenges(Missions.Challenges, GameEventManager.Instance.IsGoldPassOwned());

    protected override void OnClose() { }
}

/// <summary>Brings the page into a match. It is seen when there are missions to count.</summary>
internal sealed class MissionPausePage : IPausePages
{
    public IEnumerator Load(PauseHud pause)
    {
        var loader = new SceneObject(nameof(ScreenLoader)).AddComponent<ScreenLoader>();
        yield return loader.Load<BattlePassGameMissionsTabController>("PauseMissions");
        pause.AddMissions(loader.Take<BattlePassGameMissionsTabController>(pause.Content, active: false));
        EngineObject.Destroy(loader.SceneObject);
        GameMissionManager.Instance.OnInitializedHandler = () =>
            pause.SetBattlePassVisible(GameMissionManager.Instance.Challenges.Length > 0);
    }
}
