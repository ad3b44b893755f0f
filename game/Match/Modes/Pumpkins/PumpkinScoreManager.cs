using Korvanth.Vashmere.Weapons;
using static Korvanth.Rooms.Match.MatchStates;

namespace Korvanth.Vashmere.Match.Pumpkins;

/// <summary>Sends the scores of pumpkins to all clients.</summary>
public sealed class PumpkinScoreManager : ScenePhotonBehavior<PumpkinScoreManager>
{
    private static readonly Log _log = Log.GetLogger(nameof(PumpkinScoreManager));

    private Dictionary<string, HalloweenGate>? _gates;

    /// <summary>Called for each score with the player, the team, the points and the gate.</summary>
    public Action<PhotonPlayer?, Team, int, HalloweenGate>? Scored { get; set; }

    protected override void OnInstantiated(object[]? instantiationData) =>
        _gates ??= Scenes.FindAll<HalloweenGate>(inactive: true).ToDictionary(gate => gate.Name);

    public void RequestScore(Team team, HalloweenGate gate) =>
        GetNetworkView().RPC(nameof(ScoreViaServer), PhotonTargets.AllBufferedViaServer, team, gate.Name);

    [RemoteCall(Caller.Anybody)]
    private bool ScoreViaServer(Team team, string gateName, PhotonMessageInfo info)
    {
        // Players who join later already know the team's score, but not which throws they can no longer count.
        // After the match, the grenades are new, and no throw is left to count.
        if (info.replayed)
            return info.sender != null && GrenadeManager.IsNetworkReady && GrenadeManager.Instance.UseThrow(info.sender);
        if (GameController.Instance.CurrentStateId != Playing)
            return false;
        if (!_gates!.TryGetValue(gateName, out var gate))
        {
            _log.Error($"Gate {gateName} not found");
            return false;
        }
        // Ignore scores for the other team or in the player's own gate.
        if (!info.IsFromTeam(team) || gate.Team == team)
            return false;
        if (info.sender == null || !GrenadeManager.Instance.UseThrow(info.sender))
            return false;
        Scored?.Invoke(info.sender, team, gate.Points, gate);
        return true;
    }
}
