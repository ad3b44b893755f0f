using System.Text.Json;
using Korvanth.Zenk.Settings;

namespace Korvanth.Vashmere.Profile;

/// <summary>The ratings at which ranks begin and end. Players and clans have different rules.</summary>
public class RankRules
{
    /// <summary>The number of ranked matches before the first rank.</summary>
    public int CalibrationMatchesCount = 10;

    /// <summary>The rating at which each rank ends.</summary>
    public int[] RankDistribution = [];
    public int MmrLowerThreshold;

    private static readonly Log _log = Log.GetLogger(nameof(RankRules));

    public int GetRankMmr(int rank) =>
        RankDistribution is { Length: > 0 } bounds ? bounds[Math.Min(rank, bounds.Length - 1)] : MmrLowerThreshold;

    /// <summary>Returns the rank for a rating, or −1 if there are no ranks. A rating between two ranks belongs to the higher one.</summary>
    public int GetRankByMmr(int mmr)
    {
        var rank = Array.FindIndex(RankDistribution, bound => bound > mmr);
        return rank < 0 ? RankDistribution.Length - 1 : rank;
    }

    /// <summary>Loads the rules from the backend's settings. If they are missing or invalid, the defaults are used.</summary>
    internal static T Load<T>(string settingsKey)
        where T : RankRules, new()
    {
        try
        {
            if (ZenkSettingsService.Instance!.GetJsonSetting<T>(settingsKey) is { } rules)
                return rules;
            _log.Warning($"The backend has no setting \"{settingsKey}\"");
        }
        catch (JsonException failure)
        {
            _log.Error(failure, settingsKey);
        }
        return new T();
    }
}
