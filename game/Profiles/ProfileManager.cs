using Korvanth.Vashmere.Items;
using Korvanth.Vashmere.UI;
using Korvanth.Vashmere.Weapons;
using Korvanth.Zenk;
using Korvanth.Zenk.Api;
using Korvanth.Zenk.Friends;
using Korvanth.Zenk.Inventory;
using Korvanth.Zenk.Stats;
using Korvanth.Zenk.Storage;

namespace Korvanth.Vashmere.Profile;

/// <summary>
/// Knows the local player's level and experience, the names of all ranks and levels, and opens the profiles of other players. Levels are
/// counted from 0, but shown from 1.
/// </summary>
public sealed class ProfileManager : Singleton<ProfileManager>
{
    private const string SettingsPath = "Settings/ProfileSettings";

    /// <summary>
    /// A file that exists while a medal is being upgraded. If the game crashes, the upgrade is finished at the next start.
    /// </summary>
    private const string TargetMedalFile = "target_medal_recipe_code";

    /// <summary>The level that counts for owners of a medal, because they have already reached all levels before.</summary>
    private const int LevelOfBadgeOwners = 51;

    private const string MedalCollection = "Veteran2021";
    private const int FirstMedal = RecipeCodes.FirstVeteranMedal;

    private ProfileSettings _settings = null!;

    /// <summary>Raised when a profile has been loaded. The screen for player profiles then opens.</summary>
    public event Action<FriendProfileInfo>? PlayerInfoLoaded;

    /// <summary>Raised when the player has exchanged their levels for a medal.</summary>
    public event Action? MedalUpgraded;

    public int MaxLevel => _settings.Levels.Length - 1;
    public bool IsMaxLevel => GetLevel() >= MaxLevel;
    public bool IsBelowMaxLevel => !IsMaxLevel;
    public Sprite RankCalibrationIcon => _settings.RankCalibrationIcon;

    private static int LastMedal => FirstMedal + RecipeCodes.VeteranMedals.Length - 1;

    public bool CanUpgradeMedal => IsMaxLevel && GetInventoryVeteranMedal()?.DefinitionId != LastMedal;

    private static ZenkPlayerStats Stats => ZenkPlayerStatsService.Instance!.Stats!;

    protected override void Initialize()
    {
        SceneObject.KeepAcrossScenes();
        InventoryManager.EnsureCreated();
        _settings = ResourceLoader.Load<ProfileSettings>(SettingsPath);
        if (!ZenkPlayerApi.IsInitialized)
            return;
        AddXp(0);
        if (ZenkStorageService.Instance!.IsFileExist(TargetMedalFile))
            _ = AsyncDialogs.AsyncComplete(ResumeUpMedalAsync());
    }

    public int GetLevel() => ZenkPlayerApi.IsInitialized ? Stats.GetLevelId() : 0;

    public int GetLevelXp() => ZenkPlayerApi.IsInitialized ? Stats.GetLevelXp() : 0;

    /// <summary>The level to compare with a required one, for example for ranked matches.</summary>
    public int GetEffectiveLevel() => ZenkPlayerApi.IsInitialized && Badges.GetOwned().Length > 0 ? LevelOfBadgeOwners : GetLevel();

    /// <summary>The experience needed to reach the next level.</summary>
    public int GetLevelUpXp(int level) => _settings.StartLevelUpXp + level * _settings.LevelUpXpK;

    public LevelDefinition GetLevelDefinition(int level) => _settings.Levels[Math.Min(level, MaxLevel)];

    public static string GetLevelName(int level) => $"LEVEL {level + 1}";

    /// <summary>
    /// Adds experience and raises the level if there is enough. The backend receives it when the statistics are stored the next time. An
    /// amount of 0 only checks the level.
    /// </summary>
    public void AddXp(int amount)
    {
        if (!ZenkPlayerApi.IsInitialized)
            return;
        var (oldXp, oldLevel) = (GetLevelXp(), GetLevel());
        var (xp, level) = (oldXp + amount, oldLevel);
        while (xp >= GetLevelUpXp(level))
            xp -= GetLevelUpXp(level++);
        level = Math.Min(level, MaxLevel);
        if (xp != oldXp)
            Stats.SetLevelXp(xp);
        if (level != oldLevel)
            Stats.SetLevelId(level);
    }

    public RankDefinition GetRankDefinition(int rank) => _settings.Ranks[Math.Min(rank, _settings.Ranks.Length - 1)];

    /// <param name="rank">Negative if the player has no rank yet.</param>
    public string GetRankName(int rank) => rank < 0 ? Texts.Get("RankedMatchmaking/RankEmpty") : GetRankDefinition(rank).Name;

    /// <inheritdoc cref="GetRankName"/>
    public Sprite GetRankIcon(int rank) => rank < 0 ? RankCalibrationIcon : GetRankDefinition(rank).Icon;

    public bool IsTopRank(int rank) => rank >= _settings.Ranks.Length - 1;

    public static ZenkInventoryItem? GetInventoryVeteranMedal() =>
        Badges.GetOwned().FirstOrDefault(badge => Badges.IsOfCollection(badge.DefinitionId, MedalCollection));

    /// <param name="medal">The medal that the player has now, or null.</param>
    public static string GetUpMedalRecipeCode(ZenkInventoryItem? medal)
    {
        var step = medal == null ? 0 : medal.DefinitionId - FirstMedal + 1;
        return step >= 0 && step < RecipeCodes.VeteranMedals.Length && medal is not { DefinitionId: < FirstMedal }
            ? RecipeCodes.VeteranMedals[step]
            : throw new NotSupportedException($"Unsupported veteran medal id {medal!.DefinitionId}");
    }

    /// <summary>Exchanges all levels for the next medal.</summary>
    /// <param name="skipUpMedalProcess">True if the player already has the medal, and only the levels still have to be reset.</param>
    public async Task UpMedalAsync(bool skipUpMedalProcess)
    {
        var storage = ZenkStorageService.Instance!;
        ZenkInventoryItem? medal = null;
        if (!skipUpMedalProcess)
        {
            if (!CanUpgradeMedal)
                throw new InvalidOperationException("There is no medal to reach");
            var held = GetInventoryVeteranMedal();
            var code = GetUpMedalRecipeCode(held);
            await storage.SaveStringAsync(TargetMedalFile, code);
            var result = await ZenkInventoryService.Instance!.ExecuteRecipe(code, [], held == null ? [] : [held.Id]);
            medal = result.InventoryItems.FirstOrDefault();
        }
        Stats.SetLevelId(0);
        Stats.SetLevelXp(0);
        await ZenkPlayerStatsService.Instance!.StoreStats();
        await storage.DeleteAsync(TargetMedalFile);
        medal ??= GetInventoryVeteranMedal();
        if (medal != null && !InventoryItemFlags.IsEquipped(medal.Flags))
            await InventoryManager.Instance.ToggleEquip(medal);
        MedalUpgraded?.Invoke();
    }

    /// <summary>Finishes an upgrade that was interrupted when the game ended. The player never pays twice.</summary>
    public async Task ResumeUpMedalAsync()
    {
        var target = await ZenkStorageService.Instance!.LoadStringAsync(TargetMedalFile);
        var held = GetInventoryVeteranMedal();
        // If the player has the last medal, or the stored recipe is not the next one, the medal was already upgraded.
        var isDone = held?.DefinitionId == LastMedal || target != GetUpMedalRecipeCode(held);
        await UpMedalAsync(isDone);
    }

    public static async Task<FriendProfileInfo> GetPlayerInfo(string friendId)
    {
        var friend = await ZenkFriendsService.Instance!.GetFriendAsync(friendId);
        var stats = await ZenkPlayerStatsService.Instance!.GetPlayerStatsByIdAsync(friendId);
        var badges = await InventoryManager.Instance.GetFriendInventoryBadges(friendId);
        return new FriendProfileInfo(friend, stats, badges);
    }

    /// <summary>Loads a player's profile and opens it. The caller handles a failure.</summary>
    public async Task ShowPlayerProfileAsync(string playerId) => PlayerInfoLoaded?.Invoke(await GetPlayerInfo(playerId));
}
