using Korvanth.Vashmere.Main.Clan;
using Korvanth.Vashmere.Profile;
using Korvanth.Vashmere.UI;
using Korvanth.Zenk.Clans;
using Korvanth.Zenk.Stats;

namespace Korvanth.Vashmere.Clan;

/// <summary>Knows the ranks and levels of clans, and opens the profile of any clan.</summary>
public sealed class ClanProfileManager : Singleton<ClanProfileManager>
{
    private const string SettingsPath = "Settings/ClanSettings";

    private ClanProfileSettings _settings = null!;

    /// <summary>Raised when a profile has been loaded. The screen for clan profiles then opens.</summary>
    public event Action<ClanProfileData>? ProfileLoaded;

    public int XpPerLevel => _settings.XpPerLevel;

    protected override void Initialize()
    {
        SceneObject.KeepAcrossScenes();
        _settings = ResourceLoader.Load<ClanProfileSettings>(SettingsPath);
    }

    public bool IsTopRank(int rank) => rank >= _settings.Ranks.Length - 1;

    public RankDefinition GetRank(int rank) => _settings.Ranks[Math.Min(rank, _settings.Ranks.Length - 1)];

    /// <param name="rank">Negative if the clan has no rank yet.</param>
    public string GetRankName(int rank) => rank < 0 ? Texts.Get("RankedMatchmaking/Calibration") : GetRank(rank).Name;

    /// <inheritdoc cref="GetRankName"/>
    public Sprite GetRankIcon(int rank) => rank < 0 ? _settings.RankCalibrationIcon : GetRank(rank).Icon;

    /// <summary>Loads a clan's profile and opens it. If that fails, the player sees an error.</summary>
    public async Task OpenClanProfileAsync(ZenkClan clan)
    {
        if (
            await AsyncDialogs.AsyncComplete(ZenkClanService.Instance!.GetClanMembersAsync(clan.Id)) is { } members
            && await AsyncDialogs.AsyncComplete(ZenkClanStatsService.Instance!.GetClanStatsByIdAsync(clan.Id)) is { } stats
        )
            ProfileLoaded?.Invoke(new ClanProfileData(clan, members, stats));
    }
}
