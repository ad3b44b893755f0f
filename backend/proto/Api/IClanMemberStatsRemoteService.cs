/*
 * Declares calls for the statistics of single clan members, none of which this client uses. Each
 * has a default body that throws NotImplementedException, so an implementing class compiles
 * without providing them. For statistics the client does read, see IClanStatsRemoteService.
 */
using Korvanth.RpcSupport;
using Korvanth.Zenk.Protobuf;

namespace Korvanth.Zenk.Api;

/// <summary>Statistics of clan members.</summary>
[RpcService("ClanMemberStatsRemoteService")]
public interface IClanMemberStatsRemoteService
{
    // Not used by this client. The backend refuses these calls as unknown.

    [Rpc("getCurrentClanMemberStats")]
    GetCurrentClanMemberStatsResponse GetCurrentClanMemberStats(GetCurrentClanMemberStatsRequest request, CancellationToken ct) =>
        throw new NotImplementedException();

    [Rpc("getClanMembersStats")]
    GetClanMembersStatsResponse GetClanMembersStats(GetClanMembersStatsRequest request, CancellationToken ct) =>
        throw new NotImplementedException();

    [Rpc("saveCurrentClanMemberStats")]
    SaveCurrentClanMemberStatsResponse SaveCurrentClanMemberStats(SaveCurrentClanMemberStatsRequest request, CancellationToken ct) =>
        throw new NotImplementedException();
}
