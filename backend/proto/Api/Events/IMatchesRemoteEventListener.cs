/*
 * Declares one event that reports a finished match; its wire name begins with a capital letter.
 */
using Korvanth.RpcSupport;
using Korvanth.Zenk.Protobuf;

namespace Korvanth.Zenk.Api;

/// <summary>Finished matches.</summary>
[EventListener("MatchesRemoteEventListener")]
public interface IMatchesRemoteEventListener
{
    [Event("OnMatchFinished")]
    void OnMatchFinished(OnMatchFinishedEvent e);
}
