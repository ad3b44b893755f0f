using Korvanth.Vashmere.Profile;
using Korvanth.Zenk;
using Korvanth.Zenk.Api;
using Korvanth.Zenk.Stats;

namespace Korvanth.Vashmere.Clan;

/// <summary>The rules of ranked matches between clans. The backend sends them.</summary>
public sealed class ClanRankedProfileSettings : RankRules;

/// <summary>Knows the ranked statistics of the player's clan.</summary>
public sealed class ClanRankedProfileManager : Singleton<ClanRankedProfileManager>, IRankProvider
{
    private ClanRankedProfileSettings _settings = new();
    private ZenkClanStatsService? _service;

    /// <summary>Raised when the clan's statistics have changed.</summary>
    public event Action? ProfileUpdated;

    public int MmrLowerThreshold => _settings.MmrLowerThreshold;
    public int CalibrationMatchesCount => _settings.CalibrationMatchesCount;
    public int CalibrationMatchesPlayed => _service?.Stats is { } stats ? ClanStatKeys.GetCalibrationMatches(stats) : 0;
    public bool IsCalibrating => CalibrationMatchesPlayed < CalibrationMatchesCount;

    /// <summary>True if the player can still rejoin the clan's last match.</summary>
    public bool HasUnfinishedClanMatch => OwnStats is { } own && ClanStatKeys.IsMemberInMatch(own);

    /// <summary>In Unix seconds. 0 if the player has played no match.</summary>
    public long LastClanMatchStartTime => OwnStats is { } own ? ClanStatKeys.GetMemberLastMatchStartTime(own) : 0;

    private ZenkClanMemberStats? OwnStats => _service?.Stats is { } stats ? LocalClanStats.FindLocalMemberStats(stats) : null;

    protected override void Initialize()
    {
        SceneObject.KeepAcrossScenes();
        if (!ZenkPlayerApi.IsInitialized)
            return;
        _service = ZenkClanStatsService.Instance!;
        _service.OnClanStatsUpdatedEvent.AddListener(OnClanStatsUpdated);
        _settings = RankRules.Load<ClanRankedProfileSettings>(SettingKeys.ClanRankedProfile);
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        _service?.OnClanStatsUpdatedEvent.RemoveListener(OnClanStatsUpdated);
    }

    public int GetRankMmr(int rank) => _settings.GetRankMmr(rank);

    public int GetRankByMmr(int mmr) => _settings.GetRankByMmr(mmr);

    public bool IsTopRank(int rank) => ClanProfileManager.Instance.IsTopRank(rank);

    public RankDefinition GetRankDefinition(int rank) => ClanProfileManager.Instance.GetRank(rank);

    private void OnClanStatsUpdated(OnClanStatsUpdatedEventArgs _) => ProfileUpdated?.Invoke();
}
