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

/// <summary>An action for another player, offered wherever that player is shown. One object serves all players.</summary>
public interface IFriendAction
{
    FriendActionKind Kind { get; }

    /// <summary>An action without a text is not offered.</summary>
    string LocalizedText { get; }

    /// <summary>Acts on what is true now; whether it was available is not asked again. Ends when all dialogs have ended.</summary>
    Task Execute(ZenkFriend friend);

    /// <summary>Asked for every entry each time a menu opens: it calls nobody and waits for nothing.</summary>
    bool IsAvailable(ZenkFriend friend);
}

/// <param name="term">Where its text is found.</param>
public abstract class FriendAction(FriendActionKind kind, string term) : IFriendAction
{
    public FriendActionKind Kind => kind;

    public string LocalizedText => Screens.GetText(term);

    public abstract Task Execute(ZenkFriend friend);

    public abstract bool IsAvailable(ZenkFriend friend);

    protected static IActionScreens Screens => ActionScreens.Current;
}
