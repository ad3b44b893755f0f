/*
 * Declares one event that delivers changed clan statistics, wrapped in a single message object.
 */
using Korvanth.RpcSupport;
using Korvanth.Zenk.Protobuf;

namespace Korvanth.Zenk.Api;

/// <summary>Changed statistics of the player's clan.</summary>
[EventListener("ClanStatsRemoteEventListener")]
public interface IClanStatsRemoteEventListener
{
    [Event("onClanStatsUpdated")]
    void OnClanStatsUpdated(OnClanStatsUpdatedEvent e);
}
