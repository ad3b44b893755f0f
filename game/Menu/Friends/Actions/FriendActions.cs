/*
 * Keeps one set of action objects and finds them by FriendActionKind. The first GetAction call
 * creates the set and later calls reuse it, which works because the player is passed to
 * IsAvailable and Execute. Buttons and menus check availability first and then call Run, which
 * executes the action and informs the listener.
 */
using Korvanth.Vashmere.UI;
using Korvanth.Zenk.Actions;
using Korvanth.Zenk.Friends;

namespace Korvanth.Vashmere.Main.Friends.Actions;

/// <summary>All actions for other players. Lists, chats and profiles use the same ones.</summary>
public static class FriendActions
{
    private static readonly Log _log = Log.GetLogger(nameof(FriendActions));
    private static readonly PerApp<IFriendAction[]?> _actions = new();

    /// <summary>
    /// Holds the values of the enum, so it can include kinds for which GetAction returns null.
    /// </summary>
    public static readonly FriendActionKind[] Kinds = Enum.GetValues<FriendActionKind>();

    /// <summary>Returns null if the action has no text in the player's language.</summary>
    public static IFriendAction? GetAction(FriendActionKind kind) => Array.Find(_actions.Value ??= Create(), action => action.Kind == kind);

    public static bool IsAvailable(FriendActionKind kind, ZenkFriend friend) => GetAction(kind)?.IsAvailable(friend) == true;

    /// <summary>Runs an action in the background. The action shows its own dialogs.</summary>
    public static async void Run(FriendActionKind kind, ZenkFriend friend, IFriendActionListener? listener)
    {
        // Nobody can await this method, so exceptions end here in the log. When Execute throws,
        // the listener is not called.
        try
        {
            await GetAction(kind)!.Execute(friend);
            // A listener that is an engine object may have been destroyed while the action ran,
            // and the comparison with null leaves such a screen out. Other listeners are called
            // directly.
            if (listener is not EngineObject screen || screen != null)
                listener?.OnActionCompleted(kind, friend);
        }
        catch (Exception failure)
        {
            _log.Error(failure, kind);
        }
    }

    private static IFriendAction[] Create()
    {
        IFriendAction[] all =
        [
            new AddFriendAction(),
            new RemoveFriendAction(),
            new BlockFriendAction(),
            new UnblockFriendAction(),
            new RevokeFriendAction(),
            new IgnoreFriendAction(),
            new SendMessageAction(),
            new DeleteMessagesAction(),
            new CloseFriendChatAction(),
            new InviteFriendToLobbyAction(),
            new KickLobbyMemberAction(),
            new RevokeLobbyInviteAction(),
            new JoinGameOrLobbyAction(),
            new InviteAsSpectatorToLobbyAction(),
            new KickSpectatorAction(),
            new RevokeSpectatorInviteAction(),
            new ChangeLobbyMemberTypeToPlayerAction(),
            new ChangeLobbyMemberTypeToSpectatorAction(),
            new OpenProfileAction(),
            new OpenClanProfileAction(),
            new InviteToClanAction(),
            new InviteClanMemberToLobbyAction(),
        ];
        foreach (var action in all.Where(action => string.IsNullOrEmpty(action.LocalizedText)))
            _log.Warning($"Action {action.Kind} is invalid (LocalizedText is null or empty)");
        // For an action dropped here GetAction returns null, so a button goes on to the next kind
        // in its list and a menu leaves the entry out.
        return [.. all.Where(action => !string.IsNullOrEmpty(action.LocalizedText))];
    }
}
