/*
 * Carries out the room steps that the public methods of MatchmakingManager combine. RunWithRetries
 * connects to _server and then runs one step, such as FindRoom, CreateRoom, JoinRoom or
 * RejoinRoom. FindRoom tries to join a random room and creates one if that fails; WaitOtherPlayers
 * then helps Find decide whether to keep the room or search again. The steps rely on _server,
 * _lobbyName and _token, so they may run only after Prepare has set them. A cancelled token ends a
 * run at the next ReportProgress or Pause.
 */
using Korvanth.Vashmere.Level;
using Korvanth.Vashmere.Match;
using Korvanth.Vashmere.Player;

namespace Korvanth.Vashmere.Matchmaking;

/// <summary>The steps of a run: connecting to the server, searching for a room, and creating or joining it.</summary>
public sealed partial class MatchmakingManager
{
    /// <summary>In matches among friends, each team has more places than the mode says.</summary>
    public const int MoreOnEachSide = 3;

    private const int PollMs = 500;

    /// <summary>The number of additional places for spectators. Only rooms that are not public have them.</summary>
    private const int PlacesForWatchers = 6;

    /// <summary>
    /// Rooms are created and searched in this same lobby. Its Sql kind allows the text conditions
    /// of SearchText.
    /// </summary>
    private TypedLobby Lobby => new(_lobbyName, TypedLobbyKind.Sql);

    private Task Pause(int milliseconds) => Task.Delay(TimeSpan.FromMilliseconds(milliseconds), App.Current.Clock, _token);

    /// <summary>
    /// Tries again only when the server is full, and that includes the exception from
    /// ConnectToRegion after its own 10 attempts. A server that stays full is thus tried 100 times,
    /// with 100 pauses there and 10 here of 2 seconds each, so at least 220 seconds pass before
    /// this gives up.
    /// </summary>
    private async Task RunWithRetries(Func<Task> step)
    {
        for (var attempt = 0; attempt < UserServerLimitAttemtCount; attempt++)
            try
            {
                ReportProgress();
                await ConnectToRegion(_server);
                ReportProgress();
                await step();
                ReportProgress();
                return;
            }
            catch (PhotonConnectionFailedException failure) when (failure.DisconnectCause == DisconnectCause.ServerUserLimit)
            {
                await Pause(UserServerLimitDelayTime);
            }
            catch
            {
                await Disconnect();
                throw;
            }
        throw new PhotonConnectionFailedException(DisconnectCause.ServerUserLimit);
    }

    private async Task ConnectToRegion(PhotonServer server)
    {
        for (var attempt = 0; attempt < UserServerLimitAttemtCount; attempt++)
            try
            {
                await ConnectToServer(server);
                return;
            }
            catch (PhotonConnectionFailedException failure) when (failure.DisconnectCause == DisconnectCause.ServerUserLimit)
            {
                await Pause(UserServerLimitDelayTime);
            }
        throw new PhotonConnectionFailedException(DisconnectCause.ServerUserLimit);
    }

    /// <summary>
    /// Tries the DNS name, then the IP, then the DNS name once more, whose failure goes to the
    /// caller. A full server is reported at once, since the other address belongs to the same
    /// server.
    /// </summary>
    private static async Task ConnectToServer(PhotonServer server)
    {
        foreach (var address in (string[])[server.Dns, server.Ip])
            try
            {
                await Connect(address);
                return;
            }
            catch (PhotonConnectionFailedException failure)
            {
                await Disconnect();
                if (failure.DisconnectCause == DisconnectCause.ServerUserLimit)
                    throw;
            }
        await Connect(server.Dns);

        static Task Connect(string address) => PhotonAsync.Connect(address, EmbeddedRooms.Port, "", ApplicationManager.Version);
    }

    private async Task FindRoom(string region, FindFilter filter)
    {
        if (filter.GameMode.MaxPlayers > 1)
        {
            // Rooms up to LastBeforeMatch are tried first. Those up to LastOfMatch follow only if
            // that fails and RecentlyStarted is false. A mode for one player skips both and gets a
            // new room.
            if (await TryJoin(MatchStates.LastBeforeMatch) || !filter.RecentlyStarted && await TryJoin(MatchStates.LastOfMatch))
                return;
        }
        await CreateRoom(
            region,
            new CreateOptions(filter.GameMode)
            {
                Levels = filter.Levels,
                ExpectedPlayers = filter.ExpectedPlayers,
                SandboxFilter = filter.SandboxFilter,
                PlayerTtl = filter.PlayerTtl,
                EmptyRoomTtl = filter.EmptyRoomTtl,
            }
        );
        ReportProgress();

        async Task<bool> TryJoin(int lastState)
        {
            var hasJoined = await JoinRandomRoom(filter, lastState);
            ReportProgress();
            return hasJoined;
        }
    }

    /// <summary>
    /// Returns true only for a playable room that the player is still in. An unusable room is left
    /// and ends this search with false; only refusals can lead to another attempt, up to 3 in all.
    /// </summary>
    private async Task<bool> JoinRandomRoom(FindFilter filter, int lastState)
    {
        for (var attempt = 0; attempt < JoinAttemtCount; attempt++)
            try
            {
                await PhotonAsync.JoinRandomRoom(
                    null,
                    filter.GameMode.MaxPlayers,
                    MatchingType.FillRoom,
                    Lobby,
                    SearchText(filter, lastState),
                    filter.ExpectedPlayers,
                    isMessageQueueRunning: false
                );
                if (PhotonNetwork.room!.CustomProperties.Count == 0)
                    await HideInvalidRoom();
                else if (IsPlayable(PhotonNetwork.room!))
                    return true;
                else
                    await LeaveUnplayableRoom();
                return false;
            }
            catch (PhotonJoinRoomException refusal)
            {
                _log.Debug(refusal.Message);
                await Pause(UserServerLimitDelayTime);
                // Only these four refusals allow another attempt. Others give up after the same
                // pause, and FindRoom goes on to its next step.
                if (
                    (RefusalCode)refusal.Code
                    is not (RefusalCode.SlotError or RefusalCode.UserLimit or RefusalCode.RoomNotFound or RefusalCode.RoomFull)
                )
                    return false;
            }
        return false;
    }

    /// <summary>
    /// For a mode dm, a last state of 3 and the levels a and b, the text asks for the mode "dm", a
    /// state &lt;=3 and a level IN ('a','b'). Without levels, or with SandboxFilter.None, that
    /// condition is left out. The keys used here must be among the LobbyKeys that CreateRoom sets.
    /// </summary>
    private static string SearchText(FindFilter filter, int lastState)
    {
        var text = $"{MatchKeys.GameMode}=\"{filter.GameMode.Name}\" AND {MatchKeys.State}<={lastState}";
        if (filter.Levels.Length > 0)
            text += $" AND {MatchKeys.LevelName} IN ({string.Join(",", filter.Levels.Select(level => $"'{level.Name}'"))})";
        if (filter.SandboxFilter != SandboxFilter.None)
            text += $" AND {MatchKeys.SandboxFilter}={(int)filter.SandboxFilter}";
        return text;
    }

    /// <summary>Anybody can open a room, also for a mode or a level that does not exist.</summary>
    private bool IsPlayable(Room room) =>
        !_avoided.Contains(room.Name)
        && room.CustomProperties[MatchKeys.LevelName] is string level
        && Array.Exists(LevelCatalog.GetLevels(room.GetGameMode()), known => known.Name == level);

    private static async Task LeaveUnplayableRoom()
    {
        _log.Info("Leave a room that can't be played: " + PhotonNetwork.room!.Name);
        await PhotonAsync.LeaveRoomForGood();
        // The player's own room, which comes next, has to tell who joins it.
        PhotonNetwork.isMessageQueueRunning = true;
    }

    /// <summary>
    /// The room can be hidden only from inside, so leaving comes last, after a pause of 2 seconds
    /// in which the change can reach the server. Once hidden, the room no longer comes up in random
    /// searches.
    /// </summary>
    private async Task HideInvalidRoom()
    {
        _log.Debug($"Room {PhotonNetwork.room!.Name} is invalid, set IsVisible=false");
        PhotonNetwork.isMessageQueueRunning = true;
        PhotonNetwork.room!.IsVisible = false;
        await Pause(UserServerLimitDelayTime);
        await PhotonAsync.LeaveRoom();
    }

    /// <summary>
    /// Returns whether anybody else is in the room. It checks every 500 ms for a random time
    /// between 3 and 9 seconds, and does not wait if another player is already there. On false,
    /// Find disconnects and searches again.
    /// </summary>
    private async Task<bool> WaitOtherPlayers()
    {
        // Uses the time for what loading will need, in the same order.
        var level = LevelCatalog.GetLevel(PhotonNetwork.room!.GetLevelName());
        _ = level.FullScreenImage;
        PlayerAssets.Prepare(level);
        _ = LevelLoading.BuildPicture(level, isNext: true);
        var patience = Rand.Range(WaitPlayersMinSeconds, WaitPlayersMaxSeconds);
        for (var start = Time.UnscaledNow; PhotonNetwork.room!.PlayerCount <= 1 && Time.UnscaledNow - start < patience; )
        {
            ReportProgress();
            await Pause(PollMs);
        }
        return PhotonNetwork.room!.PlayerCount > 1;
    }

    private async Task CreateRoom(string region, CreateOptions options)
    {
        var mode = options.GameMode;
        var level = options.Levels.Length > 0 ? options.Levels.RandomElement()! : LevelCatalog.GetRandomLevel(mode.Name);
        var isPublic = options.GameType == GameType.Public;
        // A mode with 5 players per side and MaxPlayers 10 gets 5 places per team and 10 in all if
        // public, otherwise 5 + 3 = 8 per team and 10 + 6 = 16 in all.
        var more = isPublic ? 0 : MoreOnEachSide;
        var properties = new Hashtable
        {
            [MatchKeys.GameMode] = mode.Name,
            [MatchKeys.LevelName] = level.Name,
            [MatchKeys.State] = MatchStates.None,
            [MatchKeys.SandboxFilter] = (int)options.SandboxFilter,
            [MatchKeys.GameType] = (int)options.GameType,
            [MatchKeys.GameVersion] = ApplicationManager.Version,
            [MatchKeys.TrTeamCount] = (byte)(mode.TrTeamSize + more),
            [MatchKeys.CtTeamCount] = (byte)(mode.CtTeamSize + more),
        };
        // Comes after the standard properties, so a custom one with the same key replaces it.
        foreach (var (key, value) in options.CustomProperties ?? [])
            properties[key] = value;
        // Taken before the region and the session are added: these two are stored in the room but
        // can't be searched for.
        string[] searchable = [.. properties.Keys.Cast<string>()];
        properties[MatchKeys.Region] = region;
        properties[MatchKeys.SessionId] = options.SessionId;

        // CreateOrJoin composes the same name to join the room if it already exists, so both have
        // to use ComposeRoomName.
        var name = ComposeRoomName(string.IsNullOrEmpty(options.RoomName) ? Guid.NewGuid().ToString() : options.RoomName, mode);
        _log.Info("Create room " + name);
        await PhotonAsync.CreateRoom(
            name,
            new RoomOptions
            {
                MaxPlayers = (byte)(mode.MaxPlayers + (isPublic ? 0 : PlacesForWatchers)),
                PlayerTtl = options.PlayerTtl < 1 ? PlayerTtl : options.PlayerTtl,
                EmptyRoomTtl = options.EmptyRoomTtl,
                IsVisible = isPublic,
                Properties = properties,
                LobbyKeys = searchable,
                Plugins = options.Plugins,
            },
            Lobby,
            options.ExpectedPlayers
        );
    }

    /// <summary>
    /// A cancelled run stops at the report, before it takes a place in the room.
    /// </summary>
    private Task JoinRoom(string name, string[]? expectedPlayers)
    {
        ReportProgress();
        return PhotonAsync.JoinRoom(name, expectedPlayers, isMessageQueueRunning: false);
    }

    private Task RejoinRoom(string name)
    {
        ReportProgress();
        return PhotonAsync.RejoinRoom(name, isMessageQueueRunning: false);
    }
}
