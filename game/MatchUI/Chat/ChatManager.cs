using Korvanth.Rooms.Match;

namespace Korvanth.Vashmere.Match;

/// <summary>A line of the chat. Lines from the server have no author.</summary>
public sealed record ChatEntry(string? Author, Team Team, string Text);

/// <summary>
/// The chat of a match. Every client receives all messages, and hides those that its player must not read: the other team's, those of dead
/// players while the player lives, and those of muted players.
/// </summary>
public sealed class ChatManager : ScenePhotonBehavior<ChatManager>
{
    public const int HistoryLimit = 30;

    /// <summary>The maximum length of a message.</summary>
    public const int LongestMessage = 200;
    private const double LinesPerSecond = 2;
    private const double LinesAtOnce = 5;

    private static readonly Log _log = Log.GetLogger(nameof(ChatManager));

    private readonly Dictionary<int, (double Lines, double Last)> _recentLines = [];

    private readonly HashSet<string> _mutedUserIds = [];

    /// <summary>
    /// Raised for each message. The sender is null for lines from the server. The last argument says whether it was for everybody.
    /// </summary>
    public event Action<PhotonPlayer?, string, bool>? MessageReceived;
    public event Action<PhotonPlayer, bool>? MuteChanged;

    /// <summary>The latest messages, the oldest first.</summary>
    public Queue<ChatEntry> AllMessages { get; } = [];
    public Queue<ChatEntry> TeamMessages { get; } = [];

    /// <summary>Formats a message from the server. The game mode sets this.</summary>
    public Func<object?, string>? LogServerMessageHandler { get; set; }

    protected override void OnInstantiated(object[]? instantiationData)
    {
        PhotonNetwork.RegisterEvent(MatchEvents.ServerLine, OnServerLine);
        PhotonNetworkExtension.MessageListeners.Add(this);
    }

    public override void Deactivate()
    {
        base.Deactivate();
        StopListening();
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        StopListening();
    }

    private void StopListening()
    {
        PhotonNetwork.Unregister(MatchEvents.ServerLine, OnServerLine);
        PhotonNetworkExtension.MessageListeners.Remove(this);
    }

    public void SendToAll(string message) => GetNetworkView().RPC(nameof(SendToAllViaServer), PhotonTargets.AllViaServer, message);

    public void SendToTeam(string message) => GetNetworkView().RPC(nameof(SendToTeamViaServer), PhotonTargets.AllViaServer, message);

    [RemoteCall(Caller.Anybody)]
    private void SendToAllViaServer(string message, PhotonMessageInfo info) => Receive(info, message, toAll: true);

    [RemoteCall(Caller.Anybody)]
    private void SendToTeamViaServer(string message, PhotonMessageInfo info)
    {
        if (info.sender?.GetTeam() == PhotonNetwork.player.GetTeam())
            Receive(info, message, toAll: false);
    }

    private void Receive(PhotonMessageInfo info, string message, bool toAll)
    {
        if (info.sender is not { } sender || IsMuted(sender) || (sender.IsDead() && !MayReadTheDead))
            return;
        if (WritesTooFast(sender, info.timestamp))
            return;
        if (message.Length > LongestMessage)
            message = message[..LongestMessage] + "...";
        Keep(toAll ? AllMessages : TeamMessages, new ChatEntry(sender.NickName, sender.GetTeam(), message));
        MessageReceived?.Invoke(sender, message, toAll);
    }

    /// <summary>The dead must not help the living. After the match, everybody reads everything.</summary>
    private static bool MayReadTheDead => PhotonNetwork.player.IsDead() || PhotonNetwork.room!.GetGameStateId() >= MatchStates.Winners;

    private bool WritesTooFast(PhotonPlayer sender, double now)
    {
        var (lines, last) = _recentLines.GetValueOrDefault(sender.actorID);
        lines = Math.Max(0, lines - (now - last) * LinesPerSecond) + 1;
        if (lines > LinesAtOnce)
            return true;
        _recentLines[sender.actorID] = (lines, now);
        return false;
    }

    private void OnServerLine(object? content, int senderId)
    {
        var line = LogServerMessageHandler?.Invoke(content) ?? "";
        Keep(AllMessages, new ChatEntry(null, Team.None, line));
        _log.Info(line);
        MessageReceived?.Invoke(null, line, true);
    }

    private static void Keep(Queue<ChatEntry> history, ChatEntry entry)
    {
        history.Enqueue(entry);
        if (history.Count > HistoryLimit)
            history.Dequeue();
    }

    public void Mute(PhotonPlayer player) => SetMuted(player, true);

    public void Unmute(PhotonPlayer player) => SetMuted(player, false);

    private void SetMuted(PhotonPlayer player, bool muted)
    {
        if (muted)
            _mutedUserIds.Add(player.UserId ?? "");
        else
            _mutedUserIds.Remove(player.UserId ?? "");
        MuteChanged?.Invoke(player, muted);
    }

    public bool IsMuted(PhotonPlayer player) => _mutedUserIds.Contains(player.UserId ?? "");

    public override void OnPlayerPropertiesChanged(object[] playerAndUpdatedProps)
    {
        // After a change of team, the player must not see the messages of the old team.
        if (playerAndUpdatedProps is [PhotonPlayer { IsLocal: true }, Hashtable changes] && changes.ContainsKey(MatchKeys.Team))
            TeamMessages.Clear();
    }

    public override void OnPlayerDisconnected(PhotonPlayer otherPlayer) => _mutedUserIds.Remove(otherPlayer.UserId ?? "");
}
