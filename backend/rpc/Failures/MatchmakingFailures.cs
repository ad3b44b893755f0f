/*
 * Gives each error code of the matchmaking service a class of its own, so that a caller can catch
 * one refusal by type; each keeps a constructor without arguments, because RpcExceptionProvider
 * creates it by reflection.
 */
using Korvanth.RpcSupport;

namespace Korvanth.Zenk.Matchmaking.Api.Exceptions;

// The error codes of the matchmaking service. Some have another meaning at the backend.

public sealed class InvalidArgumentRpcException() : RpcException(1001);

public sealed class WrongVersionRpcException() : RpcException(2000);

/// <summary>
/// The backend uses 2001 for PrivacyRestrictionRpcException and has its own
/// GameNotFoundRpcException at 4002, so both sets can't share one RpcExceptionProvider.
/// </summary>
public sealed class GameNotFoundRpcException() : RpcException(2001);

public sealed class TicketExpiredRpcException() : RpcException(2002);

public sealed class InvalidMatchmakingProfileRpcException() : RpcException(3001);

public sealed class MatchmakingAlreadyStartedRpcException() : RpcException(3002);

public sealed class MatchmakingNotStartedRpcException() : RpcException(3003);

public sealed class MatchmakingBannedRpcException() : RpcException(3004)
{
    public string? GetUntil() => GetStringParameter(FailureParameters.Until);
}

public sealed class InvalidGroupSizeRpcException() : RpcException(3005);

public sealed class InvalidFilterRpcException() : RpcException(3006);

public sealed class IsNotInClanRpcException() : RpcException(3007);

public sealed class PlayerIsBannedRpcException() : RpcException(9999)
{
    /// <summary>
    /// Null when the server sent no such detail; the text is not parsed.
    /// </summary>
    public string? GetReason() => GetStringParameter(FailureParameters.Reason);

    public string? GetBanCode() => GetStringParameter(FailureParameters.BanCode);

    public string? GetUntil() => GetStringParameter(FailureParameters.Until);

    public string? GetUid() => GetStringParameter(FailureParameters.Uid);
}
