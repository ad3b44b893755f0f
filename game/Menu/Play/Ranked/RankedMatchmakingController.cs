/*
 * Find, Reconnect and Abandon all go through Run, which keeps their cancellation source in
 * _cancellation for IsBusy and Cancel. A search waits for the backend's match, and JoinMatch then
 * notes it in _rejoinOptions and the cloud storage before it enters the room. The later steps rest
 * on that note: Reconnect and Abandon take the room from it, while CanRejoin and CanAbandon weigh
 * its age against what the ranked profiles report. The note is cleared when the match was played
 * to its end, its room is gone or the server refuses the player for good.
 */
using Korvanth.Rooms.Match;
using Korvanth.Vashmere.Clan;
using Korvanth.Vashmere.Level;
using Korvanth.Vashmere.Match;
using Korvanth.Vashmere.Match.Ranked;
using Korvanth.Vashmere.Matchmaking;
using Korvanth.Vashmere.Missions;
using Korvanth.Vashmere.Profile;
using Korvanth.Vashmere.UI;
using Korvanth.Zenk.Api;
using Korvanth.Zenk.Lobby;
using Korvanth.Zenk.Matchmaking;
using Korvanth.Zenk.Player;
using Korvanth.Zenk.Stats;
using Korvanth.Zenk.Storage;
using LevelDefinition = Korvanth.Vashmere.Level.LevelDefinition;

namespace Korvanth.Vashmere.Main.Play;

/// <summary>
/// Searches for ranked matches: the backend finds the players, all of them accept, and then each client joins the match's room. The match
/// is stored before the client joins, so that the player can rejoin or abandon it even if the game crashes.
/// </summary>
public sealed class RankedMatchmakingController : Singleton<RankedMatchmakingController>
{
    /// <summary>In seconds. A match that started longer ago is over.</summary>
    private const int MaxPossibleRankedDuration = 7200;
    /// <summary>
    /// Counts from the moment the match was found, and applies while the profile reports no open
    /// match.
    /// </summary>
    private const int RejoinWindowSeconds = 160;
    /// <summary>
    /// The constant is in milliseconds, while the age of a note is measured in seconds.
    /// </summary>
    private const int AbandonAfterSeconds = MatchmakingManager.RankedPlayerTtl / 1000;
    private const int BanWaitMilliseconds = 5000;
    private const int BanPollMilliseconds = 100;

    /// <summary>An empty room stays open a little longer than the last player's place is reserved.</summary>
    private const int EmptyRoomTtl = MatchmakingManager.RankedPlayerTtl + 10;
    private const string RejoinKey = "ranked_defuse_rejoin";

    private static readonly Log _log = Log.GetLogger(nameof(RankedMatchmakingController));
    /// <summary>
    /// Static, so that it can be set without an instance of this controller and is still there when
    /// Initialize compares it.
    /// </summary>
    private static readonly PerApp<string?> _finishedRoom = new();

    private readonly CloudKeyValueStorage _storage = new();
    /// <summary>
    /// The copy in memory of the stored note. Null means that there is no match to return to.
    /// </summary>
    private RejoinOptions? _rejoinOptions;
    private CancellationTokenSource? _cancellation;

    public bool IsBusy => _cancellation != null;

    private static ZenkPlayer Player => ZenkPlayerService.Instance!.Player!;

    /// <summary>
    /// The room of the match that the player has played to its end. Otherwise, the menu would offer to return to a short match, and hide PLAY.
    /// </summary>
    public static string? FinishedRoom
    {
        set => _finishedRoom.Value = value;
    }

    protected override void Initialize()
    {
        _rejoinOptions = LoadRejoinOptions();
        // The full room name is compared, so the note of any other match is kept.
        if (_rejoinOptions != null && _rejoinOptions.RoomName == _finishedRoom.Value)
            ClearRejoinOptions();
    }

    /// <summary>
    /// For a player without a party, which the backend sees as an empty lobby ID and a size of 1.
    /// </summary>
    public Task Find(
        string region,
        GameMode gameMode,
        LevelDefinition[] levelDefinitions,
        IMatchmakingProgress progress,
        CancellationTokenSource? cancellation
    ) => Find(region, gameMode, levelDefinitions, lobbyId: "", lobbySize: 1, progress, cancellation);

    /// <summary>Searches for a match. The task completes once the player is in the match's room.</summary>
    /// <param name="lobbyId">The party, whose members all search at the same time. Empty for a player without a party.</param>
    public Task Find(
        string region,
        GameMode gameMode,
        LevelDefinition[] levelDefinitions,
        string lobbyId,
        int lobbySize,
        IMatchmakingProgress progress,
        CancellationTokenSource? cancellation
    )
    {
        ArgumentNullException.ThrowIfNull(region);
        ArgumentNullException.ThrowIfNull(gameMode);
        ArgumentNullException.ThrowIfNull(levelDefinitions);
        return Run(cancellation, Search);

        async Task Search(CancellationToken token)
        {
            var dialog = RankedConfirmationDialog.Instance!;
            // Has to be set before MakeAsync, because the player is asked to accept while that
            // call is running. The confirmation doesn't get the search's token, so cancelling the
            // search doesn't cancel a confirmation under way.
            dialog.ConfirmAction = () => AsyncDialogs.Forget(ZenkMatchmakingApi.Instance.ConfirmAsync(default));
            try
            {
                var match = await ZenkMatchmakingApi.Instance.MakeAsync(
                    IsClanRanked(gameMode) ? GetClanRankedProfile(region) : GetRankedProfile(region),
                    levelDefinitions.Select(level => level.Name),
                    lobbyId,
                    lobbySize,
                    new RankedProgressHandler(progress).Handler,
                    token
                );
                await JoinMatch(region, gameMode, match, token);
            }
            catch
            {
                // A failed or cancelled search can leave the dialog open, and its countdown
                // wouldn't close it. The dialog may also have been destroyed by now.
                dialog.IfAlive()?.Close();
                throw;
            }
            finally
            {
                dialog.ConfirmAction = null;
            }
        }
    }

    /// <summary>
    /// Decided by the type of the mode's controller, not by the mode's name.
    /// </summary>
    public static bool IsClanRanked(GameMode gameMode) => gameMode.Controller is ClanRankedDefuseController;

    public static string GetRankedProfile(string region) => MatchmakingProfiles.Ranked(region);

    public static string GetClanRankedProfile(string region) => MatchmakingProfiles.ClanRanked(region);

    /// <summary>Cancels a running search, return or abandonment. Its task ends a moment later.</summary>
    public void Cancel() => _cancellation?.Cancel();

    private async Task JoinMatch(string region, GameMode gameMode, ZenkMatchmakingDone match, CancellationToken token)
    {
        MatchSearch.Commit();
        // The backend picks one of the map names that Find has sent and returns it in this
        // property.
        var level = LevelCatalog.GetLevel(match.FilterCondition);
        var group = new RankedMatchGroup(match.MatchGroup);
        var options = new CreateOptions(gameMode)
        {
            UserId = Player.Id,
            PlayerName = Player.Name,
            Levels = [level],
            SandboxFilter = SandboxFilter.False,
            RoomName = match.Id,
        };
        // The note needs the composed room name, because a return looks for the finished name,
        // while the options above carry just the match's ID.
        SetRejoinOptions(
            new RejoinOptions
            {
                NotedAt = TimeUtils.GetUnixTimeSeconds(),
                RoomName = MatchmakingManager.ComposeRoomName(match.Id, gameMode),
                Region = region,
                IsClanRanked = IsClanRanked(gameMode),
            }
        );
        try
        {
            // A failed or cancelled join leaves the note in place, so the menu can offer to return
            // to the match.
            await CreateOrJoinRankedRoom(region, group, options, token);
        }
        catch (Exception failure) when (failure is not OperationCanceledException)
        {
            _log.Error(failure, this);
            throw;
        }
    }

    private static Task CreateOrJoinRankedRoom(string region, RankedMatchGroup group, CreateOptions options, CancellationToken token)
    {
        var isOfClans = IsClanRanked(options.GameMode);
        options.ExpectedPlayers = [.. group.GetPlayerIds().Where(id => id != options.UserId)];
        options.PlayerTtl = MatchmakingManager.RankedPlayerTtl;
        options.EmptyRoomTtl = EmptyRoomTtl;
        options.Plugins = [isOfClans ? "ClanRankedGamePlugin" : "RankedGamePlugin"];
        // The groups are stored under just one of two keys: as clans under ExpectedClans, or as
        // players under ExpectedPlayers. The key and its value have to be chosen by the same flag.
        options.CustomProperties = new()
        {
            [MatchKeys.SeasonNumber] = SeasonIds.CurrentSeasonNumber(),
            [MatchKeys.SeasonId] = SeasonIds.CurrentSeasonId(),
            [isOfClans ? MatchKeys.ExpectedClans : MatchKeys.ExpectedPlayers] = isOfClans ? group.GetAsClans() : group.GetAsPlayers(),
        };
        var lobbies = ZenkLobbyService.Instance!;
        options.LobbyId = lobbies.IsInLobby() ? lobbies.CurrentLobby.Id : null;
        return MatchmakingManager.Instance.CreateOrJoin(region, options, null, token);
    }

    public Task Reconnect(IMatchmakingProgress progress, CancellationTokenSource? cancellation)
    {
        // Read before Run, so a missing note throws before the controller becomes busy, and
        // clearing the note later doesn't affect this attempt.
        var match = PendingMatch;
        return Run(cancellation, GoBack);

        async Task GoBack(CancellationToken token)
        {
            try
            {
                await MatchmakingManager.Instance.Rejoin(
                    match.Region,
                    PlaceIn(match),
                    (server, _, ping, text) => progress.OnMatchmakingProgress(server, ping, text),
                    token
                );
            }
            catch (PhotonJoinRoomException refusal)
                when (refusal.Code == (short)RefusalCode.RoomNotFound || refusal.GetJoinErrorMsg()?.Code == MatchCodes.Excluded)
            {
                // Another attempt can't succeed once the room is gone or the player is excluded,
                // so the offer has to end. After other failures the note stays, and the player can
                // try again.
                ClearRejoinOptions();
                throw;
            }
        }
    }

    /// <summary>Gives the match up. The task completes once the server knows it and the resulting ban has arrived.</summary>
    public Task Abandon()
    {
        var match = PendingMatch;
        // The caller passes no source of its own, so Run creates one, and Cancel can still stop
        // the work.
        return Run(null, GiveUp);

        async Task GiveUp(CancellationToken token)
        {
            try
            {
                // The server's consent arrives as an exception: it refuses the join with the code
                // Abandoned.
                await MatchmakingManager.Instance.RejoinToAbandon(match.Region, PlaceIn(match), null, token);
            }
            catch (PhotonJoinRoomException refusal) when (refusal.Code == (short)RefusalCode.RoomNotFound)
            {
                // Without a room there is nothing left to abandon, so this counts as done and no
                // ban is awaited.
                ClearRejoinOptions();
            }
            catch (PhotonJoinRoomException refusal) when (refusal.GetJoinErrorMsg() is { } reason)
            {
                // A refusal with a reason ends the offer in any case, but only Abandoned is a
                // success. Other reasons still reach the caller as failures.
                ClearRejoinOptions();
                if (reason.Code != MatchCodes.Abandoned)
                    throw;
                await WaitForRankedBan();
            }
        }
    }

    /// <summary>
    /// Looks for the ban every 100 milliseconds, for at most 5 seconds, and then returns without an
    /// error. The ban may therefore still be missing afterwards. Unscaled time keeps the limit
    /// independent of the game's time scale.
    /// </summary>
    public static async Task WaitForRankedBan()
    {
        var start = Time.UnscaledNow;
        while (Time.UnscaledNow - start < BanWaitMilliseconds / 1000f && !RankedProfileManager.Instance.IsNowBeforeLimit)
            await Task.Delay(TimeSpan.FromMilliseconds(BanPollMilliseconds), App.Current.Clock);
    }

    /// <summary>True if the player has left a ranked match that still keeps a place for them.</summary>
    public bool CanRejoin()
    {
        // The && binds first, so a ranked ban rules out only an ordinary ranked match, never a
        // clan match.
        if (_rejoinOptions is not { } match || !match.IsClanRanked && RankedProfileManager.Instance.IsNowBeforeLimit)
            return false;
        // Without an open match in the profile, only the note's age counts: 100 seconds allow a
        // return, 161 don't, and neither does a negative age.
        if (!IsLastMatchOpen(match))
            return SecondsSince(match) is >= 0 and <= RejoinWindowSeconds;
        // This computer's clock can be hours away from the server's, or it was corrected since the match was found. So one time is enough.
        return SecondsSince(match) is >= 0 and < MaxPossibleRankedDuration
            || IsRecent(
                match.IsClanRanked
                    ? ClanRankedProfileManager.Instance.LastClanMatchStartTime
                    : RankedProfileManager.Instance.LastMatchStartTime
            );
    }

    /// <summary>False in the first minutes after a match was found, while the player should rejoin it.</summary>
    public bool CanAbandon() =>
        CanRejoin() && (SecondsSince(_rejoinOptions!) is < 0 or > AbandonAfterSeconds || IsLastMatchOpen(_rejoinOptions!));

    /// <summary>
    /// A fresh note is enough before the clan profile shows the match. After its 160 seconds, the
    /// profile has to report an unfinished match that began less than 7200 seconds ago.
    /// </summary>
    public bool IsInClanRankedMatch() =>
        _rejoinOptions is { IsClanRanked: true } match && SecondsSince(match) is >= 0 and <= RejoinWindowSeconds
        || ClanRankedProfileManager.Instance.HasUnfinishedClanMatch && IsRecent(ClanRankedProfileManager.Instance.LastClanMatchStartTime);

    public static bool IsMemberInClanRankedMatch(ZenkClanMemberStats member) =>
        ClanStatKeys.IsMemberInMatch(member) && IsRecent(ClanStatKeys.GetMemberLastMatchStartTime(member));

    private RejoinOptions PendingMatch => _rejoinOptions ?? throw new InvalidOperationException("There is no match to return to");

    private static JoinOptions PlaceIn(RejoinOptions match) =>
        new(match.RoomName)
        {
            UserId = Player.Id,
            PlayerName = Player.Name,
            SandboxFilter = SandboxFilter.False,
        };

    /// <summary>
    /// Negative if this clock was set back after the note was written, so callers test for that
    /// too.
    /// </summary>
    private static long SecondsSince(RejoinOptions match) => TimeUtils.GetUnixTimeSeconds() - match.NotedAt;

    /// <summary>
    /// A start time ahead of this clock gives a negative difference and counts as recent.
    /// </summary>
    private static bool IsRecent(long matchStart) => TimeUtils.GetUnixTimeSeconds() - matchStart < MaxPossibleRankedDuration;

    private static bool IsLastMatchOpen(RejoinOptions match) =>
        match.IsClanRanked ? ClanRankedProfileManager.Instance.HasUnfinishedClanMatch : RankedProfileManager.Instance.IsLastMatchOpen;

    public void SetRejoinOptions(RejoinOptions rejoinOptions)
    {
        ArgumentNullException.ThrowIfNull(rejoinOptions);
        _rejoinOptions = rejoinOptions;
        // The save isn't awaited: the field counts at once, and the stored copy follows.
        StartRoutine(_storage.Save(RejoinKey, rejoinOptions));
    }

    public void ClearRejoinOptions()
    {
        _rejoinOptions = null;
        // Overwrites the stored note with null, so the next start doesn't load the match again.
        StartRoutine(_storage.Save<RejoinOptions>(RejoinKey, null));
    }

    private RejoinOptions? LoadRejoinOptions()
    {
        try
        {
            // A note without a room name is useless for a return and is treated like a missing
            // one.
            return _storage.Load<RejoinOptions>(RejoinKey) is { RoomName.Length: > 0 } match ? match : null;
        }
        catch (System.Text.Json.JsonException failure)
        {
            _log.Warning($"The note of the last ranked match can't be read: {failure.Message}");
            // An unreadable note costs the player the offer to return, but doesn't make Initialize
            // fail.
            return null;
        }
    }

    private async Task Run(CancellationTokenSource? cancellation, Func<CancellationToken, Task> work)
    {
        var source = _cancellation = cancellation ?? new CancellationTokenSource();
        try
        {
            await work(source.Token);
        }
        finally
        {
            // Newer work may have replaced the source in the meantime. Clearing it then would make
            // IsBusy false and leave Cancel without effect while that work is still running.
            if (_cancellation == source)
                _cancellation = null;
        }
    }
}
