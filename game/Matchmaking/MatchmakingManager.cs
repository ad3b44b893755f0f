using Korvanth.Vashmere.Match;

namespace Korvanth.Vashmere.Matchmaking;

/// <summary>
/// Finds, creates, joins or rejoins a room. Only one run is possible at a time. When its task completes, the player is in the room, and the
/// caller loads the match. After a failure the client is disconnected.
/// </summary>
public sealed partial class MatchmakingManager : PunSingleton<MatchmakingManager>
{
    public const int JoinAttemtCount = 3;
    public const int UserServerLimitAttemtCount = 10;
    public const int UserServerLimitDelayTime = 2000;
    public const int PlayerTtl = 25000;
    public const int RankedPlayerTtl = 180000;
    public const float SandboxTimeInGame = 7200;
    public const float WaitPlayersMinSeconds = 3;
    public const float WaitPlayersMaxSeconds = 9;

    private static readonly Log _log = Log.GetLogger(nameof(MatchmakingManager));

    private readonly HashSet<string> _avoided = [];
    private string _lobbyName = "";
    private PhotonServer _server = null!;
    private ProgressCallback? _progress;
    private CancellationToken _token;

    /// <param name="players">The number of players who are connected to the server.</param>
    /// <param name="ping">In milliseconds.</param>
    public delegate void ProgressCallback(PhotonServer server, int players, int ping, string statusText);

    public bool IsBusy { get; private set; }
    public string StatusText { get; private set; } = "";

    public static SandboxFilter SandboxFilterFor(float secondsInGame) =>
        secondsInGame < SandboxTimeInGame ? SandboxFilter.True : SandboxFilter.False;

    public static string ComposeRoomName(string roomName, GameMode gameMode) => $"{gameMode.Name}_{roomName}";

    protected override void OnCreated() => SceneObject.KeepAcrossScenes();

    /// <summary>Joins a public match that fits the filter, or creates one.</summary>
    public Task<MatchmakingResult> Find(string region, FindFilter filter, ProgressCallback? progress, CancellationToken token)
    {
        ArgumentNullException.ThrowIfNull(region);
        ArgumentNullException.ThrowIfNull(filter);
        return Run(region, filter, progress, token, Search);

        async Task<MatchmakingResult> Search()
        {
            while (true)
            {
                await RunWithRetries(() => FindRoom(region, filter));
                if (filter.SkipWaitForPlayers || filter.GameMode.MaxPlayers < 2 || await WaitOtherPlayers())
                    return Result;
                // If nobody joins the player's room for some time, search again for the rooms of others.
                await Disconnect();
            }
        }
    }

    public Task Join(string region, JoinOptions options, ProgressCallback? progress, CancellationToken token)
    {
        ArgumentNullException.ThrowIfNull(region);
        ArgumentNullException.ThrowIfNull(options);
        return Run(region, options, progress, token, () => Enter(() => JoinRoom(options.RoomName, null)));
    }

    public Task<MatchmakingResult> Create(string region, CreateOptions options, ProgressCallback? progress, CancellationToken token)
    {
        ArgumentNullException.ThrowIfNull(region);
        ArgumentNullException.ThrowIfNull(options);
        return Run(region, options, progress, token, () => Enter(() => CreateRoom(region, options)));
    }

    /// <summary>The first player creates the room, the others join it.</summary>
    public Task<MatchmakingResult> CreateOrJoin(string region, CreateOptions options, ProgressCallback? progress, CancellationToken token)
    {
        ArgumentNullException.ThrowIfNull(region);
        ArgumentNullException.ThrowIfNull(options);
        return Run(region, options, progress, token, Try);

        async Task<MatchmakingResult> Try()
        {
            while (true)
                try
                {
                    return await Enter(() => CreateRoom(region, options));
                }
                catch (PhotonCreateRoomException failure) when (failure.Code == (short)RefusalCode.RoomExists)
                {
                    try
                    {
                        return await Enter(() => JoinRoom(ComposeRoomName(options.RoomName!, options.GameMode), options.ExpectedPlayers));
                    }
                    catch (PhotonJoinRoomException refusal) when (refusal.Code == (short)RefusalCode.RoomNotFound)
                    {
                        // The room was closed in between, so create it again.
                    }
                }
        }
    }

    /// <summary>Returns to a room that has reserved the player's place.</summary>
    public Task Rejoin(string region, JoinOptions options, ProgressCallback? progress, CancellationToken token)
    {
        ArgumentNullException.ThrowIfNull(region);
        ArgumentNullException.ThrowIfNull(options);
        return Run(region, options, progress, token, GoBack);

        async Task<MatchmakingResult> GoBack()
        {
            StatusText = Texts.Get("Lobby/Rejoining");
            ReportProgress();
            await RunWithRetries(() => RejoinRoom(options.RoomName));
            StatusText = Texts.Get("Lobby/Rejoined");
            ReportProgress();
            return Result;
        }
    }

    /// <summary>Rejoins a room only to tell the server that the player abandons the match.</summary>
    public Task RejoinToAbandon(string region, JoinOptions options, ProgressCallback? progress, CancellationToken token)
    {
        options.PlayerProperties = new() { [MatchKeys.RankedAbandon] = true };
        return Rejoin(region, options, progress, token);
    }

    /// <summary>Searches no longer lead into this room, because its match has never started.</summary>
    public void Avoid(string roomName) => _avoided.Add(roomName);

    public static Task Disconnect() => PhotonAsync.Disconnect();

    private MatchmakingResult Result => new(_server.Location, PhotonNetwork.room!.Name);

    private async Task<MatchmakingResult> Enter(Func<Task> step)
    {
        await RunWithRetries(step);
        return Result;
    }

    private async Task<MatchmakingResult> Run(
        string region,
        MatchmakingOptions options,
        ProgressCallback? progress,
        CancellationToken token,
        Func<Task<MatchmakingResult>> body
    )
    {
        Prepare(region, options, progress, token);
        try
        {
            return await body();
        }
        catch (Exception failure)
        {
            _log.Debug(failure);
            await Disconnect();
            throw;
        }
        finally
        {
            (IsBusy, _token, _lobbyName, _server, _progress) = (false, default, "", null!, null);
        }
    }

    private void Prepare(string region, MatchmakingOptions options, ProgressCallback? progress, CancellationToken token)
    {
        if (IsBusy)
            throw new InvalidOperationException("FindGame already in progress");
        (_token, _progress) = (token, progress);
        _lobbyName = string.IsNullOrEmpty(options.LobbyName) ? ApplicationManager.Version : options.LobbyName;
        _server = Regions.GetRegionByLocation(region);
        IsBusy = true;
        if (!string.IsNullOrEmpty(options.UserId))
            PhotonNetwork.authentication = new AuthenticationValues { UserId = options.UserId };
        var own = PhotonNetwork.player.CustomProperties;
        own.Clear();
        foreach (var (key, value) in options.PlayerProperties ?? [])
            own[key] = value;
        if (!string.IsNullOrEmpty(options.LobbyId))
            own[MatchKeys.LobbyId] = options.LobbyId;
        PhotonNetwork.playerName = options.PlayerName;
    }

    /// <summary>Reports the progress between all steps. A cancelled run ends here.</summary>
    private void ReportProgress()
    {
        _token.ThrowIfCancellationRequested();
        if (PhotonNetwork.connected)
            _progress?.Invoke(_server, PhotonNetwork.onlinePlayerCount, PhotonNetwork.GetPing(), StatusText);
    }
}
