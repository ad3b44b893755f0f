using Korvanth.Vashmere.Game.Pause;
using Korvanth.Vashmere.UI;

namespace Korvanth.Vashmere.Missions;

/// <summary>The missions page of the pause screen, with the progress in this match. A click on a mission shows its progress during the match.</summary>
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

/// <summary>Adds the missions page to the pause screen of a match. It is visible only if the match counts for a mission.</summary>
internal sealed class MissionPausePage : IPausePages
{
    public IEnumerator Load(PauseHud pause)
    {
        var loader = PrefabLoader.Instance;
        yield return loader.Load<BattlePassGameMissionsTabController>("PauseMissions");
        pause.AddMissions(loader.Take<BattlePassGameMissionsTabController>(pause.Content, active: false));
        GameMissionManager.Instance.OnInitializedHandler = () =>
            pause.SetBattlePassVisible(GameMissionManager.Instance.Challenges.Length > 0);
    }
}
