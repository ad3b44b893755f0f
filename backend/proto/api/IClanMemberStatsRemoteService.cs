using Korvanth.RpcSupport;
using Korvanth.Zenk.Protobuf;

namespace Korvanth.Zenk.Api;

/// <summary>Statistics of single clan members.</summary>
[RpcService("ClanMemberStatsRemoteService")]
public interface IClanMemberStatsRemoteService
{
    // Calls that no client of ours makes; the backend answers that it does not know them.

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
