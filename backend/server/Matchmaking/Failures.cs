/*
 * Builds the exceptions that refuse a matchmaking call, a new one at each access, so that callers
 * can throw them directly.
 */
using Korvanth.Zenk.Matchmaking.Api.Exceptions;

namespace Korvanth.Zenk.Server.Matchmaking;

/// <summary>The error codes of the matchmaking connection. Some have another meaning on the main one.</summary>
internal static class Failures
{
    public static RpcException UnknownTicket => new TicketExpiredRpcException();
    public static RpcException UnknownProfile => new InvalidMatchmakingProfileRpcException();
    public static RpcException StartedAlready => new MatchmakingAlreadyStartedRpcException();
    public static RpcException NotStarted => new MatchmakingNotStartedRpcException();
    public static RpcException WrongGroupSize => new InvalidGroupSizeRpcException();
    public static RpcException NoLevel => new InvalidFilterRpcException();
    public static RpcException NoClan => new IsNotInClanRpcException();

    /// <summary>
    /// Takes seconds, so a pause end in milliseconds has to be divided by 1000 first. The exception
    /// carries the number as text in its parameters.
    /// </summary>
    public static RpcException Banned(int until) =>
        new MatchmakingBannedRpcException { Parameters = new Dictionary<string, string> { [FailureParameters.Until] = until.ToString() } };
}
