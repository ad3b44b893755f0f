using Korvanth.RpcSupport;
using Korvanth.Zenk.Protobuf;

namespace Korvanth.Zenk.Api;

/// <summary>The running game event: its passes and the player's progress in its challenges.</summary>
[RpcService("GameEventRemoteService")]
public interface IGameEventRemoteService
{
    [Rpc("getPlayerCurrentGameEvents")]
    GetCurrentGameEventsResponse GetPlayerCurrentGameEvents(CancellationToken ct);

    [Rpc("getCurrentChallenges")]
    GetCurrentChallengesResponse GetCurrentChallenges(GetCurrentChallengesRequest request, CancellationToken ct);

    [Rpc("getAllChallenges")]
    GetAllChallengesResponse GetAllChallenges(GetAllChallengesRequest request, CancellationToken ct);

    [Rpc("processChallenge")]
    ProgressChallengeResponse SetChallengeProgress(ProgressChallengeRequest request, CancellationToken ct);

    [Rpc("saveChallengeDefinition2")]
    void SaveChallenge2(string code, string action, int targetPoints, CancellationToken ct);

    // Calls that no client of ours makes; the backend answers that it does not know them.

    [Rpc("getCurrentGameEvents")]
    GetCurrentGameEventsResponse GetCurrentGameEvents(CancellationToken ct) => throw new NotImplementedException();

    [Rpc("progressGameEvent")]
    ProgressGameEventResponse ProgressGameEvent(ProgressGameEventRequest request, CancellationToken ct) =>
        throw new NotImplementedException();
}
