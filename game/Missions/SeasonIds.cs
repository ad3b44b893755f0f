using Korvanth.Zenk.Api;
using Korvanth.Zenk.Stats;

namespace Korvanth.Vashmere.Missions;

/// <summary>Converts the backend's ids of ranked seasons, such as "SEASON_07", to numbers and back.</summary>
public static class SeasonIds
{
    private static readonly Log _log = Log.GetLogger(nameof(SeasonIds));
    private static readonly IReadOnlyDictionary<string, int> _numbers = Enumerable.Range(1, RankedSeasons.Last).ToDictionary(GetSeasonId);

    public static string GetSeasonId(int number) => RankedSeasons.GetId(number);

    /// <summary>Returns −1 if the id is invalid.</summary>
    public static int ParseSeason(string id)
    {
        if (_numbers.TryGetValue(id, out var number))
            return number;
        _log.Error("Can't parse " + id);
        return -1;
    }

    public static string CurrentSeasonId() => ZenkPlayerStatsService.Instance!.Stats!.SeasonId;

    public static int CurrentSeasonNumber() => ParseSeason(CurrentSeasonId());
}
