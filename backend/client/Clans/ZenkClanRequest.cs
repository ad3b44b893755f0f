using Korvanth.Zenk.Player;

namespace Korvanth.Zenk.Clans;

public enum ZenkClanRequestType
{
    None = 0,
    OpenRequest = 1,

    /// <summary>Declined, but not yet seen by the side that has sent it.</summary>
    ClosedRequest = 2,
}

/// <summary>What the player has done with a request on the screen. Not sent by the backend.</summary>
public enum ZenkClanRequestExecutionState
{
    None = 0,
    Accepted = 1,
    Rejected = 2,
    Canceled = 3,
    Read = 4,
}

public abstract class ZenkClanRequest
{
    public string Id { get; set; } = "";
    public ZenkClan? Clan { get; set; }
    public ZenkPlayer? RequestSender { get; set; }
    public long CreateDate { get; set; }
    public ZenkClanRequestType RequestType { get; set; }
    public long CloseDate { get; set; }
    public ZenkClanRequestExecutionState ExecutionState { get; set; }
}

/// <summary>A player's request to join a clan.</summary>
public sealed class ZenkClanJoinRequest : ZenkClanRequest;

/// <summary>A clan's invitation to a player.</summary>
public sealed class ZenkClanInviteRequest : ZenkClanRequest
{
    public ZenkPlayer? InvitedPlayer { get; set; }
}
