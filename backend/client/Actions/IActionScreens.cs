using Korvanth.Base;
using Korvanth.Zenk.Clans;
using Korvanth.Zenk.Friends;
using Korvanth.Zenk.Lobby;
using Korvanth.Zenk.Marketplace;
using Korvanth.Zenk.Player;
using Korvanth.Zenk.Stats;

namespace Korvanth.Zenk.Actions;

/// <summary>
/// The texts, dialogs and screens that actions need. The menus set <see cref="ActionScreens.Current"/> before any action is used.
/// </summary>
public interface IActionScreens
{
    string GetText(string term);

    /// <summary>Shows the progress of a request, and its error if it fails. The returned task never fails.</summary>
    Task AwaitWithProgress(Task request);

    /// <inheritdoc cref="AwaitWithProgress(Task)"/>
    Task<T?> AwaitWithProgress<T>(Task<T> request);

    void ShowMessage(string titleTerm, string messageTerm);

    /// <summary>Returns true if the player agrees.</summary>
    Task<bool> Confirm(string messageTerm);

    // Parties. These methods show their own dialogs and never fail.

    Task CreateFriendLobby();
    Task CreateClanLobby();
    Task InviteToLobby(string friendId);
    Task InviteSpectatorToLobby(string friendId);
    Task ChangeLobbyPlayerType(string playerId, LobbyPlayerType playerType);
    Task JoinLobby(string lobbyId);
    Task JoinGame(ZenkPhotonGame photonGame, string gameVersion);

    /// <summary>The player is in this match already.</summary>
    bool IsInMatch(string roomId);

    /// <summary>The clan's last ranked match may still be running.</summary>
    bool HasRecentClanRankedMatch { get; }

    /// <summary>The player can still rejoin their last ranked match.</summary>
    bool CanRejoin { get; }

    // Screens

    /// <summary>There is a chat screen now.</summary>
    bool HasChat { get; }

    void OpenFriendChat(ZenkFriend friend);

    /// <summary>Opens the chat in the pause screen, in place of the match chat.</summary>
    void OpenFriendChatInMatch(ZenkFriend friend);

    Task OpenProfile(string playerId);
    Task ShowClanProfile(ZenkClan clan);
    void ShowClanProfile(ZenkClan clan, ZenkClanMembers members, ZenkClanStats stats);
    void OpenTrade(ZenkMarketplaceTrade trade);
}

public static class ActionScreens
{
    private static readonly PerApp<IActionScreens?> _current = new();

    public static IActionScreens Current
    {
        get => _current.Value ?? throw new ZenkException("There are no screens for actions yet");
        set => _current.Value = value;
    }
}
