/*
 * Takes the place of the game's screens, so that a test can read what an action would have opened.
 * Requests to open or join something become texts in Shown, in the order of the calls. Those that
 * return a task go through Note, whose task is already complete, so the action continues at once.
 * Questions get fixed answers, apart from HasRecentClanRankedMatch, which the test sets.
 */
using Korvanth.Zenk.Actions;
using Korvanth.Zenk.Clans;
using Korvanth.Zenk.Friends;
using Korvanth.Zenk.Lobby;
using Korvanth.Zenk.Marketplace;
using Korvanth.Zenk.Player;
using Korvanth.Zenk.Stats;

namespace BackendClient.Tests;

/// <summary>Records which screens would be opened.</summary>
internal sealed class PaperScreens : IActionScreens
{
    /// <summary>
    /// IsInMatch is true for this room only.
    /// </summary>
    public const string OwnMatch = "Defuse_own";

    public List<string> Shown { get; } = [];

    public bool HasRecentClanRankedMatch { get; set; }
    public bool CanRejoin => false;
    public bool HasChat => true;

    /// <summary>
    /// The term itself comes back, so tests don't depend on translations.
    /// </summary>
    public string GetText(string term) => term;

    public async Task AwaitWithProgress(Task request)
    {
        try
        {
            await request;
        }
        catch (Exception e)
        {
            // A failed request leaves the name of its exception type, and the action continues.
            Shown.Add(e.GetType().Name);
        }
    }

    public async Task<T?> AwaitWithProgress<T>(Task<T> request)
    {
        // The cast selects the overload above; without it, the method would call itself endlessly.
        await AwaitWithProgress((Task)request);
        // Reading Result of a failed task would throw, so the caller gets null, zero or false
        // instead.
        return request.IsCompletedSuccessfully ? request.Result : default;
    }

    public void ShowMessage(string titleTerm, string messageTerm) => Shown.Add(messageTerm);

    /// <summary>
    /// Agrees at once and records nothing, so actions get past their question.
    /// </summary>
    public Task<bool> Confirm(string messageTerm) => Task.FromResult(true);

    public Task CreateFriendLobby() => Note("friend lobby");

    public Task CreateClanLobby() => Note("clan lobby");

    public Task InviteToLobby(string friendId) => Note("invite " + friendId);

    public Task InviteSpectatorToLobby(string friendId) => Note("invite spectator " + friendId);

    public Task ChangeLobbyPlayerType(string playerId, LobbyPlayerType playerType) => Note($"{playerId} becomes {playerType}");

    public Task JoinLobby(string lobbyId) => Note("join " + lobbyId);

    public Task JoinGame(ZenkPhotonGame photonGame, string gameVersion) => Note("join " + photonGame.RoomId);

    public bool IsInMatch(string roomId) => roomId == OwnMatch;

    public void OpenFriendChat(ZenkFriend friend) => Shown.Add("chat with " + friend.Id);

    public void OpenFriendChatInMatch(ZenkFriend friend) => Shown.Add("chat in match with " + friend.Id);

    public Task OpenProfile(string playerId) => Note("profile of " + playerId);

    public Task ShowClanProfile(ZenkClan clan) => Note("profile of " + clan.Id);

    public void ShowClanProfile(ZenkClan clan, ZenkClanMembers members, ZenkClanStats stats) => Shown.Add("full profile of " + clan.Id);

    public void OpenTrade(ZenkMarketplaceTrade trade) => Shown.Add("trade of " + trade.ItemDefinitionId);

    private Task Note(string what)
    {
        Shown.Add(what);
        return Task.CompletedTask;
    }
}
