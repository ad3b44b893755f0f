/*
 * Forms the contract for season events and challenges: the attribute strings are the names on the
 * wire, and the signatures fix the arguments and results. A class must supply the methods that end
 * in a semicolon, while those with a throwing body may be left out.
 */
using Korvanth.RpcSupport;
using Korvanth.Zenk.Protobuf;

namespace Korvanth.Zenk.Api;

/// <summary>The current season with its passes, and the player's progress.</summary>
[RpcService("GameEventRemoteService")]
public interface IGameEventRemoteService
{
    [Rpc("getPlayerCurrentGameEvents")]
    GetCurrentGameEventsResponse GetPlayerCurrentGameEvents(CancellationToken ct);

    [Rpc("getCurrentChallenges")]
    GetCurrentChallengesResponse GetCurrentChallenges(GetCurrentChallengesRequest request, CancellationToken ct);

    [Rpc("getAllChallenges")]
    GetAllChallengesResponse GetAllChallenges(GetAllChallengesRequest request, CancellationToken ct);

    /// <summary>
    /// The C# name says set, the wire name says process and the messages say progress, so search
    /// for the attribute string when tracing this call.
    /// </summary>
    [Rpc("processChallenge")]
    ProgressChallengeResponse SetChallengeProgress(ProgressChallengeRequest request, CancellationToken ct);

    /// <summary>
    /// The 2 belongs to the wire name and must stay in step with the other side.
    /// </summary>
    [Rpc("saveChallengeDefinition2")]
    void SaveChallenge2(string code, string action, int targetPoints, CancellationToken ct);

    // Not used by this client. The backend refuses these calls as unknown.

    [Rpc("getCurrentGameEvents")]
    GetCurrentGameEventsResponse GetCurrentGameEvents(CancellationToken ct) => throw new NotImplementedException();

    [Rpc("progressGameEvent")]
    ProgressGameEventResponse ProgressGameEvent(ProgressGameEventRequest request, CancellationToken ct) =>
        throw new NotImplementedException();
}
