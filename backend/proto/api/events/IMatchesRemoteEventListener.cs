/*
 * Declares the callback through which the backend announces a match's end.
 */
using Korvanth.RpcSupport;
using Korvanth.Zenk.Protobuf;

namespace Korvanth.Zenk.Api;

/// <summary>Matches that have ended.</summary>
[EventListener("MatchesRemoteEventListener")]
public interface IMatchesRemoteEventListener
{
    /// <summary>
    /// Begins with a capital, unlike the other listeners' events, and case matters.
    /// </summary>
    [Event("OnMatchFinished")]
    void OnMatchFinished(OnMatchFinishedEvent e);
}
