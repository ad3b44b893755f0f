using Korvanth.Zenk;
using Korvanth.Zenk.Api;
using Korvanth.Zenk.Stats;

namespace Korvanth.Vashmere.Profile;

/// <summary>The rules of ranked matches. The backend sends them.</summary>
public sealed class RankedProfileSettings : RankRules
{
    /// <summary>The lowest level for ranked matches, counted from 1 as the player sees it.</summary>
    public int RequiredLevel = 5;

    /// <summary>The highest difference of ratings in a party. With a higher one it can't search for a match.</summary>
    public float LobbyMaxMmrDifference;
}

/// <summary>Knows the local player's ranked statistics. It always reads the current values.</summary>
public sealed class RankedProfileManager : Singleton<RankedProfileManager>, IRankProvider
{
    private RankedProfileSettings _settings = new();
    private ZenkPlayerStatsService _service = null!;

    /// <summary>Raised when the player's statistics have changed.</summary>
    public event Action? Changed;

    public int MmrLowerThreshold => _settings.MmrLowerThreshold;
    public int RequiredLevel => _settings.RequiredLevel;
    public int CalibrationMatchesCount => _settings.CalibrationMatchesCount;
    public float LobbyMaxMmrDifference => _settings.LobbyMaxMmrDifference;

    public int CurrentMmr => Stats.GetCurrentMmr();
    public int Rank => Stats.GetRank();
    public int WonMatchCount => Stats.GetWonMatchCount();
    public int PlayedMatches => Stats.GetPlayedMatches();
    public int CalibrationMatchCount => Stats.GetCalibrationMatchCount();
    public long LastMatchStartTime => Stats.GetLastMatchStartTime();
    public int BannedUntil => Stats.GetBannedUntil();
    public int BanSecondsLeft => Stats.GetBanSecondsLeft();

    /// <summary>False if the player's team has kicked them.</summary>
    public bool IsBannedForLeaving => Stats.IsBanReasonLeaving();
    public bool IsLastMatchOpen => Stats.IsLastMatchOpen();
    public int PreviousSeasonBestRank => Stats.GetPreviousSeasonBestRank();
    public string PreviousSeasonBestRankName => ProfileManager.Instance.GetRankName(PreviousSeasonBestRank);

    public bool IsRankedUnlocked => ProfileManager.Instance.GetEffectiveLevel() + 1 >= RequiredLevel;
    public bool IsCalibrating => CalibrationMatchCount < CalibrationMatchesCount;

    /// <summary>True while the player is banned from ranked matches.</summary>
    public bool IsNowBeforeLimit => TimeUtils.GetUnixTimeSeconds() < BannedUntil;

    private ZenkPlayerStats Stats => _service.Stats!;

    protected override void Initialize()
    {
        SceneObject.KeepAcrossScenes();
        if (!ZenkPlayerApi.IsInitialized)
            return;
        _service = ZenkPlayerStatsService.Instance!;
        _service.OnStatsUpdatedEvent.AddListener(OnStatsUpdated);
        _settings = RankRules.Load<RankedProfileSettings>(SettingKeys.RankedProfile);
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        _service?.OnStatsUpdatedEvent.RemoveListener(OnStatsUpdated);
    }

    public int GetRankMmr(int rank) => _settings.GetRankMmr(rank);

    public int GetRankByMmr(int mmr) => _settings.GetRankByMmr(mmr);

    public bool IsTopRank(int rank) => ProfileManager.Instance.IsTopRank(rank);

    public RankDefinition GetRankDefinition(int rank) => ProfileManager.Instance.GetRankDefinition(rank);

    private void OnStatsUpdated(OnStatsUpdatedEventArgs _) => Changed?.Invoke();
}
