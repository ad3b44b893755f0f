using Korvanth.Zenk.Friends;

namespace Korvanth.Zenk.Actions;

public enum FriendActionKind
{
    AddFriend = 0,
    RemoveFriend = 1,
    RevokeFriend = 2,
    IgnoreFriend = 3,
    BlockFriend = 4,
    UnblockFriend = 5,
    InviteFriendToLobby = 6,
    JoinGameOrLobby = 7,
    KickLobbyMember = 8,
    RevokeLobbyInvite = 9,
    SendMessage = 10,
    DeleteMessages = 11,
    InviteAsSpectatorToLobby = 12,
    RevokeSpectatorInvite = 13,
    KickSpectator = 14,
    ChangeLobbyMemberTypeToSpectator = 15,
    ChangeLobbyMemberTypeToPlayer = 16,
    CloseFriendChat = 17,
    InviteToClan = 18,
    OpenProfile = 19,
    OpenClanProfile = 20,
    InviteClanMemberToLobby = 21,
}

/// <summary>An action for another player, available wherever that player is shown. The same object is used for all players.</summary>
public interface IFriendAction
{
    FriendActionKind Kind { get; }

    /// <summary>Actions without a text are hidden.</summary>
    string LocalizedText { get; }

    /// <summary>Does not check again whether the action is available. Completes when all dialogs are closed.</summary>
    Task Execute(ZenkFriend friend);

    /// <summary>Called for every entry when a menu opens, so it must not block or call the backend.</summary>
    bool IsAvailable(ZenkFriend friend);
}

/// <param name="term">The key of its text.</param>
public abstract class FriendAction(FriendActionKind kind, string term) : IFriendAction
{
    public FriendActionKind Kind => kind;

    public string LocalizedText => Screens.GetText(term);

    public abstract Task Execute(ZenkFriend friend);

    public abstract bool IsAvailable(ZenkFriend friend);

    protected static IActionScreens Screens => ActionScreens.Current;
}
