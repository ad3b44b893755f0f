using Korvanth.Vashmere.Items;
using Korvanth.Vashmere.UI;
using Korvanth.Vashmere.Weapons;
using Korvanth.Zenk;
using Korvanth.Zenk.Friends;
using Korvanth.Zenk.Inventory;
using Korvanth.Zenk.Stats;
using Korvanth.Zenk.Storage;

namespace Korvanth.Vashmere.Profile;

/// <summary>
/// The signed-in player's level and experience, what ranks and levels are called, and the way to another player's profile. Levels count
/// from 0; the player sees one more.
/// </summary>
public sealed class ProfileManager : Singleton<ProfileManager>
{
    private const string SettingsPath = "Settings/ProfileSettings";

    /// <summary>Written before a medal is upgraded, and deleted when everything that belongs to it is done.</summary>
    private const string TargetMedalFile = "target_medal_recipe_code";

    /// <summary>Whoever owns a badge has been through the levels before.</summary>
    private const int LevelOfBadgeOwners = 51;

    private const string MedalCollection = "Veteran2021";
    private const int FirstMedal = 146;
    private const int LastMedal = 150;
    private static readonly string[] _medalMetals = ["BRONZE", "SILVER", "GOLD", "PLATINUM", "DIAMOND"];

    private ProfileSettings _settings = null!;

    /// <summary>A player's profile has been fetched. The screen that shows profiles listens.</summary>
    public event Action<FriendProfileInfo>? PlayerInfoLoaded;

    /// <summary>The player has given all levels for a medal.</summary>
    public event Action? MedalUpgraded;

    public int MaxLevel => _settings.Levels.Length - 1;
    public bool IsMaxLevel => GetLevel() >= MaxLevel;
    public bool IsBelowMaxLevel => !IsMaxLevel;
    public Sprite RankCalibrationIcon => _settings.RankCalibrationIcon;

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

    // ---- level ----

    public int GetLevel() => ZenkPlayerApi.IsInitialized ? Stats.GetLevelId() : 0;

    public int GetLevelXp() => ZenkPlayerApi.IsInitialized ? Stats.GetLevelXp() : 0;

    /// <summary>The level that counts where one is required.</summary>
    public int GetEffectiveLevel() => ZenkPlayerApi.IsInitialized && Badges.GetOwned().Length > 0 ? LevelOfBadgeOwners : GetLevel();

    /// <summary>What it takes to leave that level.</summary>
    public int GetLevelUpXp(int level) => _settings.StartLevelUpXp + level * _settings.LevelUpXpK;

    public LevelDefinition GetLevelDefinition(int level) => _settings.Levels[Math.Min(level, MaxLevel)];

    public static string GetLevelName(int level) => $"LEVEL {level + 1}";

    /// <summary>The backend gets it when the statistics are stored the next time. An amount of 0 turns experience into levels that are due.</summary>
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

    // ---- ranks ----

    public RankDefinition GetRankDefinition(int rank) => _settings.Ranks[Math.Min(rank, _settings.Ranks.Length - 1)];

    /// <param name="rank">Below 0 for none yet.</param>
    public string GetRankName(int rank) => rank < 0 ? Texts.Get("RankedMatchmaking/RankEmpty") : GetRankDefinition(rank).Name;

    /// <inheritdoc cref="GetRankName"/>
    public Sprite GetRankIcon(int rank) => rank < 0 ? RankCalibrationIcon : GetRankDefinition(rank).Icon;

    public bool IsTopRank(int rank) => rank >= _settings.Ranks.Length - 1;

    // ---- the veteran's medal ----

    public static ZenkInventoryItem? GetInventoryVeteranMedal() =>
        Badges.GetOwned().FirstOrDefault(badge => Badges.IsOfCollection(badge.DefinitionId, MedalCollection));

    /// <param name="medal">The one that the player holds, or null.</param>
    public static string GetUpMedalRecipeCode(ZenkInventoryItem? medal)
    {
        var step = medal == null ? 0 : medal.DefinitionId - FirstMedal + 1;
        return step >= 0 && step < _medalMetals.Length && medal is not { DefinitionId: < FirstMedal }
            ? $"RECIPE_MEDAL_VETERAN2021_{_medalMetals[step]}"
            : throw new NotSupportedException($"Unsupported veteran medal id {medal!.DefinitionId}");
    }

    /// <summary>All levels for the next medal.</summary>
    /// <param name="skipUpMedalProcess">The player has the medal already; only the rest is left to do.</param>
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

    /// <summary>Finishes an upgrade during which the game ended. The medal is never paid for twice.</summary>
    public async Task ResumeUpMedalAsync()
    {
        var target = await ZenkStorageService.Instance!.LoadStringAsync(TargetMedalFile);
        var held = GetInventoryVeteranMedal();
        // No recipe leads on from the last medal, so the one that was begun has ended.
        var isDone = held is { DefinitionId: LastMedal } || target != GetUpMedalRecipeCode(held);
        await UpMedalAsync(isDone);
    }

    // ---- others ----

    public static async Task<FriendProfileInfo> GetPlayerInfo(string friendId)
    {
        var friend = await ZenkFriendsService.Instance!.GetFriendAsync(friendId);
        var stats = await ZenkPlayerStatsService.Instance!.GetPlayerStatsByIdAsync(friendId);
        var badges = await InventoryManager.Instance.GetFriendInventoryBadges(friendId);
        return new FriendProfileInfo(friend, stats, badges);
    }

    /// <summary>A failure is the caller's, and then no profile opens.</summary>
    public async Task ShowPlayerProfileAsync(string playerId) => PlayerInfoLoaded?.Invoke(await GetPlayerInfo(playerId));
}
