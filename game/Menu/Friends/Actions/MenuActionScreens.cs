/*
 * Implements IActionScreens, through which the actions reach the game's user interface, largely by
 * forwarding to managers and controllers. Register installs an instance as ActionScreens.Current
 * and adds the match actions and the pages of the pause screen. Controllers reached through
 * IfAlive may be missing, and the call then does nothing. In a match a chat opens on the pause
 * screen, so ShowPauseScreen has to come first.
 */
using Korvanth.Vashmere.Clan;
using Korvanth.Vashmere.Game.Pause;
using Korvanth.Vashmere.Game.UI.Chat;
using Korvanth.Vashmere.Main.Chat;
using Korvanth.Vashmere.Main.Clan;
using Korvanth.Vashmere.Main.Market.Trade;
using Korvanth.Vashmere.Main.Play;
using Korvanth.Vashmere.Match;
using Korvanth.Vashmere.Missions;
using Korvanth.Vashmere.Profile;
using Korvanth.Vashmere.UI;
using Korvanth.Zenk.Actions;
using Korvanth.Zenk.Clans;
using Korvanth.Zenk.Friends;
using Korvanth.Zenk.Lobby;
using Korvanth.Zenk.Marketplace;
using Korvanth.Zenk.Player;
using Korvanth.Zenk.Stats;

namespace Korvanth.Vashmere.Main.Friends.Actions;

/// <summary>Connects the actions for players, clans and trades with the game's texts, dialogs and screens.</summary>
public sealed class MenuActionScreens : IActionScreens
{
    /// <summary>Call it once before the first action is used.</summary>
    public static void Register()
    {
        ActionScreens.Current = new MenuActionScreens();
        // Skips an id that is already registered, so the existing action stays and no second one
        // is added for it.
        foreach (var action in (IPlayerAction[])[new MatchAddFriendAction(), new MatchSendMessageAction(), new OpenProfilePlayerAction()])
            if (PlayerActions.GetAction(action.Id) == null)
                PlayerActions.Add(action);
        PausePages.Add(new MissionPausePage());
        PausePages.Add(new MenuPausePages());
    }

    /// <summary>
    /// Terms are translated in this class, so the actions only need to pass keys.
    /// </summary>
    public string GetText(string term) => Texts.Get(term);

    public Task AwaitWithProgress(Task request) => AsyncDialogs.AsyncComplete(request);

    public Task<T?> AwaitWithProgress<T>(Task<T> request) => AsyncDialogs.AsyncComplete(request);

    public void ShowMessage(string titleTerm, string messageTerm) => Dialogs.Message(Texts.Get(titleTerm), Texts.Get(messageTerm));

    public Task<bool> Confirm(string messageTerm) => Dialogs.Ask(Texts.Get("Common/Confirmation"), Texts.Get(messageTerm));

    public Task CreateFriendLobby() => LobbyActions.CreateFriendLobby();

    public Task CreateClanLobby() => LobbyActions.CreateClanLobby();

    public Task InviteToLobby(string friendId) => LobbyActions.InviteMember(friendId);

    public Task InviteSpectatorToLobby(string friendId) => LobbyActions.InviteSpectator(friendId);

    public Task ChangeLobbyPlayerType(string playerId, LobbyPlayerType playerType) => LobbyActions.ChangePlayerType(playerId, playerType);

    public Task JoinLobby(string lobbyId) => LobbyActions.JoinLobby(lobbyId);

    public Task JoinGame(ZenkPhotonGame photonGame, string gameVersion) => LobbyActions.JoinGame(photonGame, gameVersion);

    /// <summary>
    /// Outside a room the name is null, which equals no real room id, so the result is false.
    /// </summary>
    public bool IsInMatch(string roomId) => PhotonNetwork.room?.Name == roomId;

    /// <summary>
    /// HasInstance is tested first, so without the controller the answer is false and Instance is
    /// not read.
    /// </summary>
    public bool HasRecentClanRankedMatch =>
        RankedMatchmakingController.HasInstance && RankedMatchmakingController.Instance.IsInClanRankedMatch();

    public bool CanRejoin => RankedMatchmakingController.HasInstance && RankedMatchmakingController.Instance.CanRejoin();

    public bool HasChat => ChatController.Instance != null;

    public void OpenFriendChat(ZenkFriend friend)
    {
        // The presence of PauseHud tells a match from the menu, where the chat can open directly.
        if (PauseHud.Instance != null)
            OpenFriendChatInMatch(friend);
        else
            ChatController.Instance.IfAlive()?.OpenChat(friend);
    }

    public void OpenFriendChatInMatch(ZenkFriend friend)
    {
        // MenuPausePages puts the ChatController into the content of the pause screen, so the chat
        // could not be seen while that screen is closed.
        ShowPauseScreen();
        ChatController.Instance.IfAlive()?.OpenChat(friend);
    }

    public Task OpenProfile(string playerId) => ProfileManager.Instance.ShowPlayerProfileAsync(playerId);

    public Task ShowClanProfile(ZenkClan clan) => ClanProfileManager.Instance.OpenClanProfileAsync(clan);

    /// <summary>
    /// For callers that already hold the members and statistics. There is nothing to await, unlike
    /// in the overload that gets the clan alone.
    /// </summary>
    public void ShowClanProfile(ZenkClan clan, ZenkClanMembers members, ZenkClanStats stats) =>
        ClanProfileController.Instance.IfAlive()?.Open(new ClanProfileData(clan, members, stats));

    public void OpenTrade(ZenkMarketplaceTrade trade) => TradeController.Instance.IfAlive()?.Open(trade);

    /// <summary>Opens the pause screen and closes the match's own chat.</summary>
    internal static void ShowPauseScreen()
    {
        // The pattern covers both a missing and a closed chat. Closing it first means that it is
        // not open together with the pause screen.
        if (GameChatHud.Instance is { IsOpened: true } chat)
            chat.Close();
        PauseHud.Instance.IfAlive()?.OpenIfClosed();
    }
}
