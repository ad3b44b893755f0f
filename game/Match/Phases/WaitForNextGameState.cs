using Korvanth.RpcSupport;
using Korvanth.Vashmere.Analytics;
using Korvanth.Vashmere.Game.UI.Final;
using Korvanth.Vashmere.Items;
using Korvanth.Vashmere.Level;
using Korvanth.Vashmere.Main.Store;
using Korvanth.Vashmere.Matchmaking;
using Korvanth.Vashmere.UI;
using Korvanth.Zenk;
using Korvanth.Zenk.Api;
using Korvanth.Zenk.Lobby;
using Korvanth.Zenk.Player;
using Korvanth.Zenk.Settings;

namespace Korvanth.Vashmere.Match;

/// <summary>
/// The last state of a match in a series. All players who are still there move to a new room with the level for which they have
/// voted. After the last match of a series, everybody searches for a new match.
/// </summary>
public sealed class WaitForNextGameState(double seconds, int maxSessionId) : FinalGameState(seconds), IVideoAdsListener
{
    private const string VideoPlacement = "wait_for_next_game";
    private const float RewardSeconds = 3;

    private enum SearchStatus
    {
        None,
        InProgress,
        Canceled,
        Exception,
    }

    private static readonly Log _log = Log.GetLogger(nameof(WaitForNextGameState));

    private readonly CancellationTokenSource _cancellation = new();
    private WaitForNextGameView _view = null!;
    private SearchStatus _status;
    private bool _isVideoShown;
    private bool _isWaitingForParty;

    /// <summary>The id of the room into which the party went last when this match was loaded.</summary>
    private string? _lastRoomOfParty;

    /// <summary>The player's party, or null.</summary>
    private static ZenkLobby? Party => ZenkPlayerApi.IsInitialized ? ZenkLobbyService.Instance!.PresentLobby : null;
    private static bool IsInParty => Party != null;

    private bool IsLastOfChain => PhotonNetwork.inRoom && PhotonNetwork.room!.GetSessionId() + 1 >= maxSessionId;

    public override byte Id => MatchStates.NextMatch;

    public override void Bind(GameController match)
    {
        base.Bind(match);
        _lastRoomOfParty = Party?.PhotonGame?.RoomId;
        _view = FinalHud.Instance!.Results.WaitForNextGameView;
        _view.BonusButton.Clicked += () =>
        {
            _view.BonusButton.SceneObject.SetActive(false);
            VideoAdsManager.Instance.Show(VideoPlacement);
        };
    }

    public override Hashtable Init()
    {
        var published = base.Init();
        published.SetNextRoomId(Guid.NewGuid().ToString());
        if (PhotonNetwork.room!.GetGameType() is not GameType.Public and var type)
            throw new InvalidOperationException($"Unsupported {type} expected {GameType.Public}");
        return published;
    }

    public override void Enter()
    {
        base.Enter();
        _view.SetTitle(Texts.Get("WaitForTheNextGame/Title"));
        _view.Show();
        GameManager.Instance.AddExitRoutine(CancelSearchOnExit());
        OfferVideo();
    }

    public override void Update()
    {
        _view.SetTimeLeft(GetRemainingTime());
        if (!base.IsFinished() || _status != SearchStatus.None || _isVideoShown || _isWaitingForParty)
            return;
        if (IsLastOfChain && IsInParty && !ZenkLobbyService.Instance!.IsLobbyOwner())
            WaitForParty();
        else
            _ = GoOn();
    }

    /// <summary>The state ends with the scene.</summary>
    public override bool IsFinished() => false;

    private Task GoOn() =>
        Search(async () =>
        {
            var (region, next) = DescribeNextMatch(PhotonNetwork.room!);
            LeaveMatch();
            await MatchmakingManager.Disconnect();
            if (next.SessionId < maxSessionId)
                await MatchmakingManager.Instance.CreateOrJoin(region, next, null, _cancellation.Token);
            else
                await FindNewGame(region, next);
        });

    private async Task Search(Func<Task> enterNextMatch)
    {
        _status = SearchStatus.InProgress;
        try
        {
            await enterNextMatch();
            GameManager.ReloadGameWithMission();
        }
        catch (OperationCanceledException)
        {
            _log.Debug("OnMatchmakingCanceled");
            _status = SearchStatus.Canceled;
        }
        catch (Exception failure)
        {
            _log.Error(failure);
            // The player has left the old match and is in the room of the next one. Others would wait there for a match that never begins.
            if (PhotonNetwork.inRoom && !Match.SceneObject.ActiveSelf)
                await MatchmakingManager.Disconnect();
            _status = SearchStatus.Exception;
            _view.SetTitle(Texts.Get("GameExitMessages/NoNextMatch"));
            FinalHud.Instance!.Results.ChatMessagesView.AppendError($"{Texts.Get("Common/SomethingWentWrong")} {failure.Message}");
            // All others close the screen themselves. Bots leave at once.
            var isConnectionLost = failure is PhotonConnectionFailedException or ConnectionFailedException;
            if (isConnectionLost || PhotonNetwork.Client.IsPracticePlayer)
                GameManager.Instance.Leave(Texts.Get("Common/ServerConnectionFailed"));
            else if (failure is PhotonException)
                AnalyticsEvents.SendRoomServiceError(failure);
        }
    }

    private static (string Region, CreateOptions Match) DescribeNextMatch(Room room)
    {
        var next = new CreateOptions(GameModeLoader.LoadGameMode(room.GetGameMode()))
        {
            Levels = [LevelCatalog.GetLevel(room.ReadNextLevel())],
            ExpectedPlayers = [.. PhotonNetwork.playerList.Where(player => !player.IsLocal).Select(player => player.UserId!)],
            UserId = PhotonNetwork.player.UserId,
            PlayerName = PhotonNetwork.playerName,
            SandboxFilter = (SandboxFilter)room.GetSandboxFilter(),
            RoomName = room.GetNextRoomId(),
            SessionId = room.GetSessionId() + 1,
        };
        return (room.GetRegion(), next);
    }

    private async Task FindNewGame(string region, CreateOptions like)
    {
        var party = Party;
        _view.SetTitle(Texts.Get("Dialogs/FindingGame").ToUpperInvariant());
        var filter = new FindFilter(like.GameMode)
        {
            Levels = like.Levels,
            UserId = like.UserId,
            PlayerName = like.PlayerName,
            SandboxFilter = like.SandboxFilter,
            RecentlyStarted = true,
            ExpectedPlayers = party == null ? null : [.. party.LobbyMembers.Where(member => !member.IsLocal()).Select(member => member.Id)],
            SkipWaitForPlayers = party != null,
        };
        var found = await MatchmakingManager.Instance.Find(region, filter, null, _cancellation.Token);
        if (party != null)
            await ZenkLobbyService.Instance!.SetLobbyPhotonGame(new(found.Region, found.RoomName, ApplicationManager.Version));
    }

    /// <summary>
    /// Waits until the leader of the party has found a match, and joins it. If the leader's search fails, or if they go to the menu, the
    /// backend opens the party again. The leader can still search from there.
    /// </summary>
    private async void WaitForParty()
    {
        _isWaitingForParty = true;
        _view.HideTimeLeft();
        // Stop waiting when the player leaves the match or the party, or leads the party now.
        while (!_cancellation.IsCancellationRequested && _view != null && Party is { } party && !party.LobbyOwner.IsLocal())
        {
            if (party.PhotonGame is { } next && next.RoomId != _lastRoomOfParty)
            {
                await Follow(next);
                return;
            }
            _view.SetTitle(Texts.Get(party.Joinable ? "WaitForTheNextGame/NoMatchYet" : "WaitForTheNextGame/WaitLobbyOwner"));
            await AsyncDialogs.NextFrame().AsTask();
        }
        _isWaitingForParty = false;
    }

    private Task Follow(ZenkPhotonGame game) =>
        Search(async () =>
        {
            var join = new JoinOptions(game.RoomId) { UserId = PhotonNetwork.player.UserId, PlayerName = PhotonNetwork.playerName };
            LeaveMatch();
            await MatchmakingManager.Disconnect();
            await MatchmakingManager.Instance.Join(game.Region, join, null, _cancellation.Token);
        });

    /// <summary>Ends the old match. Its final screen stays until the next match loads.</summary>
    private void LeaveMatch()
    {
        PhotonNetwork.player.ClearAll();
        Match.RaiseGameExit();
        Match.SceneObject.SetActive(false);
        PhotonNetworkExtension.MessageListeners.Remove(Match);
        _view.SetTitle(Texts.Get("Lobby/JoiningGame"));
        _view.HideTimeLeft();
        _view.BonusButton.SceneObject.SetActive(false);
        StopOfferingVideo();
        AnalyticsManager.GameFinished(true);
    }

    private void OfferVideo()
    {
        if (!ZenkPlayerApi.IsInitialized || !VideoAdsManager.HasInstance || !VideoAdsManager.Instance.IsAvailable)
            return;
        // At the end of a series, a party moves together, and nobody may be late because of a video.
        if (IsLastOfChain && IsInParty)
            return;
        if (Rand.Range(0, 100) > ZenkSettingsService.Instance!.GetIntSetting(SettingKeys.AdBonusProbability, 100))
            return;
        VideoAdsManager.Instance.SetListener(this);
        _view.BonusButton.SceneObject.SetActive(true);
    }

    /// <summary>Otherwise the videos would keep the whole match in memory.</summary>
    private static void StopOfferingVideo()
    {
        if (VideoAdsManager.HasInstance)
            VideoAdsManager.Instance.SetListener(null);
    }

    public void OnAdOpened() => _isVideoShown = true;

    public void OnAdClosed() => _isVideoShown = false;

    public void OnAdAvailable() => OfferVideo();

    public void OnAdUnavailable() { }

    public async void OnAdRewarded()
    {
        VideoAdsManager.Instance.SetListener(null);
        try
        {
            var result = await InventoryManager.Instance.DropOnBonus();
            var reward = new RewardMessage
            {
                ItemId = result.InventoryItems.FirstOrDefault()?.DefinitionId ?? 0,
                Coins = (uint)result.Currencies.GetValueOrDefault(CurrencyIds.Coins),
                Gold = (uint)result.Currencies.GetValueOrDefault(CurrencyIds.Gold),
                IsShownLocally = true,
            };
            FinalHud.Instance!.Results.RewardView.AddReward(reward, PhotonNetwork.player);
            AnalyticsEvents.SendBonusDrop(result);
            await Pause().AsTask();
        }
        catch (Exception failure)
        {
            _log.Error(failure);
        }
        _isVideoShown = false;
    }

    /// <summary>Gives the player time to read.</summary>
    private static IEnumerator Pause()
    {
        yield return new WaitSeconds(RewardSeconds);
    }

    private IEnumerator CancelSearchOnExit()
    {
        // A video that is running still gives its reward.
        if (!_isVideoShown)
            StopOfferingVideo();
        _cancellation.Cancel();
        while (_status == SearchStatus.InProgress)
            yield return null;
    }
}
