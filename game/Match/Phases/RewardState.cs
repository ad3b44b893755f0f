using Korvanth.RpcSupport;
using Korvanth.Vashmere.Analytics;
using Korvanth.Vashmere.Game.UI.Final;
using Korvanth.Vashmere.Items;
using Korvanth.Zenk;
using Korvanth.Zenk.Api;
using Korvanth.Zenk.Api.Exceptions;
using Korvanth.Zenk.Inventory;
using Korvanth.Zenk.Player;
using Korvanth.Zenk.Stats;

namespace Korvanth.Vashmere.Match;

/// <summary>
/// Every client asks the backend for its player's reward and tells the others. A player who has reached a new level gets the reward for
/// that level and nothing else.
/// </summary>
/// <param name="minPlayTime">The shortest playing time for a reward, in seconds.</param>
/// <param name="rewardedPlaces">The number of places that get a reward.</param>
public sealed class RewardState(double seconds, float minPlayTime, int rewardedPlaces, bool isRanked = false) : FinalGameState(seconds)
{
    private const float RetrySeconds = 3;

    private static readonly Log _log = Log.GetLogger(nameof(RewardState));

    private RewardView _view = null!;
    private int _levelAtBind;

    public override byte Id => MatchStates.Reward;

    private static InventoryManager Inventory => InventoryManager.Instance;

    /// <summary>The player's level, or 0 without an account.</summary>
    private static int Level => ZenkPlayerApi.IsInitialized ? ZenkPlayerStatsService.Instance!.GetIntStat(StatKeys.LevelId) : 0;

    public override void Bind(GameController match)
    {
        base.Bind(match);
        (_view, _levelAtBind) = (FinalHud.Instance!.Results.RewardView, Level);
    }

    public override void Enter()
    {
        base.Enter();
        _view.Show();
        GameRpcHelper.Instance.OnRewardHandler = _view.AddReward;
        if (ZenkPlayerApi.IsInitialized)
            _ = GetRewards();
    }

    public override void Update() { }

    private async Task GetRewards()
    {
        try
        {
            // The match may be over before the backend answers.
            var (place, hasNewLevel) = (GetGoodGamePlace(), Level != _levelAtBind);
            var drop = isRanked || Match.Teams.GetTimeSinceTeamJoin() >= minPlayTime ? GetDrop() : null;
            // If the game ended before the reward for an earlier level had arrived, the backend still has it.
            if (await TryGet(GetLevelReward, AnalyticsEvents.SendLevelUpDrop, ItemGrantReason.LevelUp) && hasNewLevel)
                return;
            if (place >= 1)
                await TryGet(
                    () => isRanked ? Inventory.GoodGameRewardRanked(place) : Inventory.GoodGameReward(place),
                    isRanked ? AnalyticsEvents.SendRankedGoodGameDrop : AnalyticsEvents.SendGoodGameDrop,
                    ItemGrantReason.GoodGame
                );
            if (drop != null)
                await TryGet(
                    drop,
                    isRanked ? AnalyticsEvents.SendRankedInGameDrop : AnalyticsEvents.SendInGameDrop,
                    ItemGrantReason.DropInGame
                );
        }
        catch (Exception failure)
        {
            // The match continues without a reward.
            _log.Error(failure, Match);
        }
    }

    /// <summary>The backend must know the level first. If the connection was lost after the match, it does not yet.</summary>
    private static async Task<ZenkInventoryResult> GetLevelReward()
    {
        await ZenkPlayerStatsService.Instance!.StoreStats();
        return await Inventory.DropOnLevel();
    }

    private Func<Task<ZenkInventoryResult>> GetDrop() =>
        isRanked ? Inventory.DropInGameRanked
        : ZenkPlayerService.Instance!.Player!.TimeInGame > RecipeCodes.SecondsForPro ? Inventory.DropInGamePro
        : Inventory.DropInGame;

    /// <summary>Returns the player's place, starting with 1, or -1 if it gets no reward.</summary>
    private int GetGoodGamePlace()
    {
        var best = PhotonNetwork
            .room!.GetFinalPlayers()
            .OrderByDescending(player => player, Match.GetPlayerComparer())
            .Take(rewardedPlaces);
        var place = best.ToList().FindIndex(player => player.IsLocal);
        return place < 0 ? -1 : place + 1;
    }

    /// <returns>False if it is too early for another reward of this kind.</returns>
    private async Task<bool> TryGet(Func<Task<ZenkInventoryResult>> redeem, Action<ZenkInventoryResult> sendEvent, ItemGrantReason reason)
    {
        ZenkInventoryResult result;
        try
        {
            result = await Redeem(redeem);
        }
        catch (RecipeExecutionIntervalRpcException)
        {
            return false;
        }
        var item = result.InventoryItems.FirstOrDefault();
        var reward = new RewardMessage
        {
            ItemId = item?.DefinitionId ?? 0,
            Coins = (uint)result.Currencies.GetValueOrDefault(CurrencyIds.Coins),
            Gold = (uint)result.Currencies.GetValueOrDefault(CurrencyIds.Gold),
            Reason = reason,
        };
        sendEvent(result);
        if (reward.HasReward && Match != null)
            GameRpcHelper.Instance.SendReward(reward);
        EventPublisher.Publish(new ItemsGrantedEvent(reason, result));
        return true;
    }

    /// <summary>While the backend can't be reached or has an error, the reward waits. The backend gives each reward only once.</summary>
    private static async Task<ZenkInventoryResult> Redeem(Func<Task<ZenkInventoryResult>> redeem)
    {
        for (var start = Time.UnscaledNow; ; )
            try
            {
                return await redeem();
            }
            catch (Exception failure) when (Time.UnscaledNow - start < RecipeCodes.SecondsForRewards && IsTemporary(failure))
            {
                await Task.Delay(TimeSpan.FromSeconds(RetrySeconds), App.Current.Clock);
            }
    }

    private static bool IsTemporary(Exception failure) =>
        failure is ConnectionFailedException or InternalRpcException
        || failure is UnauthorizedException && ZenkPlayerApi.Instance.IsAuthenticated;
}
