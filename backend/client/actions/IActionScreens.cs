using Korvanth.Base;
using Korvanth.Zenk.Clans;
using Korvanth.Zenk.Friends;
using Korvanth.Zenk.Lobby;
using Korvanth.Zenk.Marketplace;
using Korvanth.Zenk.Player;
using Korvanth.Zenk.Stats;

namespace Korvanth.Zenk.Actions;

/// <summary>
/// What the actions need of the game around them: its texts, its dialogs and the screens that they open. The menus provide it and hand it
/// over in <see cref="ActionScreens.Current"/> before any action is asked for.
/// </summary>
public interface IActionScreens
{
    string GetText(string term);

    /// <summary>Shows that something is under way, then how it failed if it did. The result never fails.</summary>
    Task AwaitWithProgress(Task request);

    /// <inheritdoc cref="AwaitWithProgress(Task)"/>
    Task<T?> AwaitWithProgress<T>(Task<T> request);

    void ShowMessage(string titleTerm, string messageTerm);

    // Parties. All of these have dialogs of their own and never fail.

    Task CreateFriendLobby();
    Task CreateClanLobby();
    Task InviteToLobby(string friendId);
    Task InviteSpectatorToLobby(string friendId);
    Task ChangeLobbyPlayerType(string playerId, LobbyPlayerType playerType);
    Task JoinLobby(string lobbyId);
    Task JoinGame(ZenkPhotonGame photonGame, string gameVersion);

    /// <summary>The clan's last ranked match may still be running.</summary>
    bool HasRecentClanRankedMatch { get; }

    /// <summary>The player can still return to their last ranked match.</summary>
    bool CanRejoin { get; }

    // Screens

    /// <summary>There is a chat screen at present.</summary>
    bool HasChat { get; }

    void OpenFriendChat(ZenkFriend friend);

    /// <summary>The same from within a match: in the pause screen, in place of the match's own chat.</summary>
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
