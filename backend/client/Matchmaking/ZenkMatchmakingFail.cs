/*
 * Describes why a search failed and carries that description as an exception. WaitForResult throws
 * the exception, and callers read the cause and the party from its Fail property.
 */
namespace Korvanth.Zenk.Matchmaking;

public enum ZenkMatchmakingFailCause
{
    /// <summary>
    /// Also stands for causes that the client cannot map.
    /// </summary>
    Unknown = 0,
    GroupWaitTimeout = 1,
    GroupMemberDisconnected = 2,
    GroupMemberNotConfirmed = 3,
}

/// <summary>Why a search has ended without a match.</summary>
public sealed class ZenkMatchmakingFail(ZenkMatchmakingFailCause cause, string message, ZenkGroup group)
{
    public ZenkMatchmakingFailCause Cause { get; } = cause;
    public string Message { get; } = message;

    /// <summary>The party at the end of the search.</summary>
    public ZenkGroup Group { get; } = group ?? throw new ArgumentNullException(nameof(group));

    public override string ToString() => $"Cause: {Cause}, Message: {Message}";
}

public sealed class ZenkMatchmakingFailException(ZenkMatchmakingFail fail) : Exception
{
    public ZenkMatchmakingFail Fail { get; } = fail;

    /// <summary>
    /// Built from the fail, for example "Cause: GroupWaitTimeout, Message: ..." with the service's
    /// text.
    /// </summary>
    public override string Message => Fail.ToString();
}
