using System.Text.Json;
using Korvanth.Base;
using Korvanth.Zenk.Settings;

namespace Korvanth.Vashmere.Profile;

/// <summary>Where ranks begin and end, of players and of clans.</summary>
public class RankRules
{
    /// <summary>Ranked matches before there is a rank.</summary>
    public int CalibrationMatchesCount = 10;

    /// <summary>Where each rank ends.</summary>
    public int[] RankDistribution = [];
    public int MmrLowerThreshold;

    public int GetRankMmr(int rank) =>
        RankDistribution is { Length: > 0 } bounds ? bounds[Math.Min(rank, bounds.Length - 1)] : MmrLowerThreshold;

    /// <summary>A rating on the border belongs to the higher rank. -1 when there are no ranks.</summary>
    public int GetRankByMmr(int mmr)
    {
        var rank = Array.FindIndex(RankDistribution, bound => bound > mmr);
        return rank < 0 ? RankDistribution.Length - 1 : rank;
    }

    /// <summary>Without rules the menu still opens; ranked matches then follow the defaults.</summary>
    internal static T Load<T>(string settingsKey)
        where T : RankRules, new()
    {
        try
        {
            if (ZenkSettingsService.Instance!.GetJsonSetting<T>(settingsKey) is { } rules)
                return rules;
            EngineLog.Warning($"The backend has no setting \"{settingsKey}\"");
        }
        catch (JsonException failure)
        {
            EngineLog.Exception(failure, settingsKey);
        }
        return new T();
    }
}
