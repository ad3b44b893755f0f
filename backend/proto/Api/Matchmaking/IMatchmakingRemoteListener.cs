using Korvanth.RpcSupport;
using Korvanth.Zenk.Matchmaking.Protobuf;

namespace Korvanth.Zenk.Matchmaking.Api;

/// <summary>The progress of a search. Not to be confused with the listener for parties, whose name differs in one word.</summary>
[EventListener("MatchmakingRemoteListener")]
public interface IMatchmakingRemoteListener
{
    [Event("onPlayersConfirmed")]
    void OnPlayersConfirmed(OnPlayersConfirmedEvent e);

    [Event("onMatchmakingProgress")]
    void OnMatchmakingProgress(OnMatchmakingProgressEvent e);

    [Event("onMatchmakingDone")]
    void OnMatchmakingDone(OnMatchmakingDoneEvent e);

    [Event("onMatchmakingFail")]
    void OnMatchmakingFail(OnMatchmakingFailEvent e);
}
