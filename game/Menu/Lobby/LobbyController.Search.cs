using Korvanth.RpcSupport;
using Korvanth.Vashmere.Level;
using Korvanth.Vashmere.Main.Play;
using Korvanth.Vashmere.Match;
using Korvanth.Vashmere.Matchmaking;
using Korvanth.Vashmere.UI;
using Korvanth.Zenk.Lobby;
using Korvanth.Zenk.Lobby.Events;
using Korvanth.Zenk.Matchmaking;
using Korvanth.Zenk.Matchmaking.Api.Exceptions;
using Korvanth.Zenk.Player;

namespace Korvanth.Vashmere.Main.Lobby;

// Takes the whole party into a match. The owner closes the party to new members, and this event starts the search for everybody: each client
// checks that all members can play. For a ranked match each client then searches, and the backend puts the party into the same match.
// For any other match only the owner searches, and the others join the owner's room. If no match starts, the party is opened again, and this
// event ends the search for everybody.
public abstract partial class LobbyController
{
    /// <summary>How long the owner waits for the event that takes the whole party into the room that was found, in seconds.</summary>
    private const float LongestCall = 10;

    /// <summary>True from the start of a search until the party is open to new members again.</summary>
    private bool _isClosed;

    /// <summary>How often the party has been opened again. A search that began before the last time is over for the party.</summary>
    private int _openings;

    private void StartMatchmaking()
    {
        if (!_lobbyService.IsLobbyOwner())
        {
            _log.Error("Only lobby owner can start matchmaking");
            return;
        }
        _log.Debug("StartMatchmaking");
        RunLobbyTask(() => _lobbyService.SetLobbyJoinableAsync(false));
    }

    protected void CancelMatchmaking()
    {
        if (_lobbyService.IsLobbyOwner())
            MatchSearch.Cancel();
    }

    /// <summary>Runs this client's part of the party's search. It ends if the player is no longer in the party, or if the party is open again.</summary>
    private Task Search(ZenkLobby lobby, Func<CancellationTokenSource, Task> enterRoom)
    {
        var openings = _openings;
        return MatchSearch.Run(() => this != null && openings == _openings && ActiveLobby?.Id == lobby.Id, enterRoom);
    }

    private void OnLobbyJoinableChanged(LobbyJoinableChangedEventArgs e)
    {
        var isOwner = _lobbyService.IsLobbyOwner();
        _startButton.SetInteractable(isOwner);
        // After a ranked search every member opens the party again, but the search ends only once.
        var wasClosed = _isClosed;
        _isClosed = !e.Joinable;
        if (e.Joinable)
        {
            _openings++;
            if (wasClosed)
                AddNotice("Lobby/MatchmakingCanceled");
            _startButton.StopSearching();
            return;
        }
        if (ActiveLobby is not { } lobby)
            return;
        if (!CanStartSearch(lobby))
        {
            if (isOwner)
                MakeJoinable();
            return;
        }
        if (IsRanked(lobby))
            SearchRankedGame(lobby);
        else if (isOwner)
            SearchGame(lobby);
        else
            _startButton.StartSearching(false);
    }

    /// <summary>
    /// A member can return from the last match after the owner has gone on. A ranked search still waits for them for a while. Otherwise, they
    /// learn why PLAY is disabled.
    /// </summary>
    private void CatchUp(ZenkLobby lobby)
    {
        var isSearching = lobby.LobbyOwner.PlayInGame?.PhotonGame == null;
        if (isSearching && IsRanked(lobby) && CanStartSearch(lobby))
            SearchRankedGame(lobby);
        else
            AddNotice("Lobby/AlreadyStarted", lobby.LobbyOwner.Name);
    }

    /// <summary>Runs all checks on every client, so that every member sees all the reasons why the party can't play.</summary>
    protected virtual bool CanStartSearch(ZenkLobby lobby) =>
        CheckRegion(lobby) & CheckGameVersions(lobby) & (!IsRanked(lobby) || CheckRankedAccess(lobby));

    /// <summary>Some regions are only open to testers. The others in the party have to know why this member does not follow them.</summary>
    private bool CheckRegion(ZenkLobby lobby)
    {
        if (lobby.GetSearchingRegion() is not { IsValid: false } unknown)
            return true;
        SendErrorMessage(TextUtils.Format(Texts.Get("Lobby/RegionNotOpen"), unknown.DisplayName));
        return false;
    }

    private bool CheckGameVersions(ZenkLobby lobby)
    {
        var expected = lobby.LobbyOwner.PlayInGame?.GameVersion;
        var areSame = true;
        foreach (var player in lobby.LobbyMembers.Concat(lobby.LobbySpectators))
        {
            var version = player.PlayInGame?.GameVersion;
            if (version == expected)
                continue;
            AddError("Lobby/IncompatibleVersion", player.Name, version, expected);
            areSame = false;
        }
        return areSame;
    }

    private bool CheckRankedAccess(ZenkLobby lobby)
    {
        var canAll = true;
        foreach (var member in lobby.LobbyMembers)
        {
            if (lobby.IsRankedBanned(member.Id))
            {
                AddError("RankedMatchmakingError/PlayerIsBannedFromRankedGames", member.Name);
                canAll = false;
            }
            if (!lobby.IsRankedAvailable(member.Id))
            {
                _lobbyChat.AddErrorLine($"{Texts.Get("RankedMatchmakingError/CompetitiveMatchesNotAvailableForPlayer")} {member.Name}");
                canAll = false;
            }
        }
        return canAll;
    }

    private async void SearchRankedGame(ZenkLobby lobby)
    {
        var openings = _openings;
        if (lobby.GetSearchingRegion() is not { } region)
        {
            _lobbyChat.AddErrorLine("Region not selected");
            MakeJoinable();
            return;
        }
        ShowSearch(showState: true);
        try
        {
            var (mode, levels) = ReadOptions(lobby);
            if (levels.Length == 0)
                levels = LevelCatalog.GetLevels(mode.Name);
            await Search(
                lobby,
                source =>
                    RankedMatchmakingController.Instance.Find(
                        region.Location,
                        mode,
                        levels,
                        lobby.Id,
                        lobby.LobbyMembers.Length,
                        _startButton,
                        source
                    )
            );
        }
        catch (Exception failure)
        {
            EndRankedSearch(failure, lobby, region, isOver: openings != _openings);
        }
    }

    /// <param name="isOver">True if the party has been opened since. It may be searching again.</param>
    private void EndRankedSearch(Exception failure, ZenkLobby lobby, PhotonServer region, bool isOver)
    {
        // The menu may have been destroyed meanwhile.
        if (this.IfAlive() == null)
            return;
        if (!isOver)
            MakeJoinable();
        var reason = failure switch
        {
            OperationCanceledException => "",
            MatchmakingBannedRpcException banned => RankedMatchmakingTexts.GetLocalizedMsg(banned),
            ZenkMatchmakingFailException failed => IsOffline(lobby.LobbyOwnerId, failed)
                ? ""
                : RankedMatchmakingTexts.GetLocalizedMsg(failed),
            InvalidMatchmakingProfileRpcException invalid => RankedMatchmakingTexts.GetLocalizedMsg(invalid, region),
            ConnectionFailedException lost => RankedMatchmakingTexts.GetLocalizedMsg(lost),
            PhotonConnectionFailedException lost => RankedMatchmakingTexts.GetLocalizedMsg(lost, region),
            _ => null,
        };
        if (reason == null)
        {
            _log.Error(failure);
            SendErrorMessage(RpcErrorText.GetMessage(failure));
        }
        else if (reason != "")
            _lobbyChat.AddErrorLine(reason);
    }

    /// <summary>If the owner is offline for the matchmaking, they have cancelled the search. That is no error to show.</summary>
    private static bool IsOffline(string playerId, ZenkMatchmakingFailException failure) =>
        failure.Fail.Group.GetOfflinePlayers().Exists(player => player.Id == playerId);

    private async void SearchGame(ZenkLobby lobby)
    {
        if (MatchmakingManager.Instance.IsBusy && !MatchSearch.IsEnding)
        {
            MakeJoinable();
            return;
        }
        ShowSearch(showState: false);
        var openings = _openings;
        try
        {
            await Search(
                lobby,
                async source =>
                {
                    var result = await FindRoom(lobby, source);
                    await CallParty(new ZenkPhotonGame(result.Region, result.RoomName, ApplicationManager.Version), source.Token);
                }
            );
        }
        catch (Exception failure)
        {
            if (this.IfAlive() == null)
                return;
            ShowSearchFailure(failure);
            if (openings == _openings)
                MakeJoinable();
        }
    }

    /// <summary>Sends the whole party into the room. The match then begins with <see cref="OnLobbyPhotonGameChanged"/>, also for the owner.</summary>
    private async Task CallParty(ZenkPhotonGame game, CancellationToken token)
    {
        token.ThrowIfCancellationRequested();
        _log.Debug("SetLobbyPhotonGame " + game.RoomId);
        await _lobbyService.SetLobbyPhotonGame(game);
        await Task.Delay(TimeSpan.FromSeconds(LongestCall), App.Current.Clock, token);
        throw new TimeoutException("The party has not been called into its match.");
    }

    private Task<MatchmakingResult> FindRoom(ZenkLobby lobby, CancellationTokenSource cancellation)
    {
        var (mode, levels) = ReadOptions(lobby);
        var player = ZenkPlayerService.Instance!.Player!;
        var members = lobby.LobbyMembers.AsEnumerable();
        if (lobby.Type == ZenkLobby.LobbyType.Public)
        {
            var filter = new FindFilter(mode)
            {
                SkipWaitForPlayers = true,
                ExpectedPlayers = IdsOfOthers(members),
                SandboxFilter = MatchmakingManager.SandboxFilterFor(player.TimeInGame),
            };
            return MatchmakingController.Instance.Find(Identify(filter, lobby), _startButton, cancellation);
        }
        var options = new CreateOptions(mode)
        {
            ExpectedPlayers = IdsOfOthers(members.Concat(lobby.LobbySpectators)),
            GameType = ToGameType(lobby.Type),
            Levels = levels,
        };
        return MatchmakingController.Instance.Create(Identify(options, lobby), _startButton, cancellation);
    }

    private static string[] IdsOfOthers(IEnumerable<ZenkPlayer> players) =>
        [.. players.Where(player => !player.IsLocal()).Select(player => player.Id)];

    private static GameType ToGameType(ZenkLobby.LobbyType lobbyType) =>
        lobbyType switch
        {
            ZenkLobby.LobbyType.Private => GameType.Private,
            ZenkLobby.LobbyType.FriendsOnly => GameType.FriendsOnly,
            ZenkLobby.LobbyType.Public => GameType.Public,
            _ => throw new ArgumentOutOfRangeException(nameof(lobbyType), lobbyType, null),
        };

    private void OnLobbyPhotonGameChanged(LobbyPhotonGameChangedEventArgs e)
    {
        if (e.PhotonGame == null || ActiveLobby is not { } lobby)
            return;
        if (!_lobbyService.IsLobbyOwner())
            JoinLobbyGame(lobby, e.PhotonGame);
        else if (!MatchSearch.IsEnding)
            LobbyActions.StartGame();
    }

    private async void JoinLobbyGame(ZenkLobby lobby, ZenkPhotonGame game)
    {
        // The party already knows that this member can't follow.
        if (Regions.TryGetRegion(game.Region) == null)
            return;
        // The search has begun when the owner closed the party, unless this member was still in another match.
        if (!_startButton.IsSearching)
            _startButton.StartSearching(false);
        try
        {
            var options = Identify(new JoinOptions(game.RoomId), lobby);
            await Search(
                lobby,
                _ => MatchmakingController.Instance.Join(game.Region, options, (_, _, ping, _) => _startButton.SetPing(ping))
            );
        }
        catch (Exception failure)
        {
            if (this.IfAlive() == null)
                return;
            _startButton.StopSearching();
            ShowSearchFailure(failure);
        }
    }

    private void ShowSearch(bool showState)
    {
        _startButton.StartSearching(showState);
        _startButton.CancelAction = CancelMatchmaking;
    }

    private static (GameMode Mode, LevelDefinition[] Levels) ReadOptions(ZenkLobby lobby)
    {
        var options = lobby.GetPlayOptions();
        return (GameModeLoader.LoadGameMode(options.GameMode), [.. options.Levels.Select(LevelCatalog.GetLevel)]);
    }

    private static T Identify<T>(T options, ZenkLobby lobby)
        where T : MatchmakingOptions
    {
        var player = ZenkPlayerService.Instance!.Player!;
        (options.UserId, options.PlayerName, options.LobbyId) = (player.Id, player.Name, lobby.Id);
        return options;
    }

    private void ShowSearchFailure(Exception failure)
    {
        if (failure is OperationCanceledException)
            return;
        _log.Error(failure);
        _lobbyChat.AddErrorLine(
            failure is PhotonConnectionFailedException lost
                ? RankedMatchmakingTexts.GetRoomConnectionText(lost, Regions.TryGetSelectedRegion()?.Location)
                : SomethingWentWrong(failure)
        );
    }
}
