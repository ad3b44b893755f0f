/*
 * Defines which statistics exist for players, clans and clan members, and the value each one
 * starts with. Clan names are fixed, while those of players are built once in the constructor from
 * the ranked names, the level, and every combination of the modes table with the catalogue's guns.
 * IsRanked looks only at the ranked names, so that one dictionary provides both starting values
 * and protection.
 */
using Korvanth.Zenk.Server.Tables;

namespace Korvanth.Zenk.Server.Stats;

/// <summary>All statistics. Clients throw an exception if one is missing, so every answer contains all of them.</summary>
internal sealed class StatNames
{
    public const int FirstRating = 1000;

    private static readonly string[] _ofMode = ["kills", "deaths", "assists", "shots", "hits", "headshots", "damage", "games_played"];
    private static readonly string[] _ofGun = ["kills", "shots", "hits", "headshots", "damage"];

    /// <summary>
    /// An entry added here becomes a player statistic and at the same time one that IsRanked
    /// reports. A rank of -1 means that there is none yet, since 0 is a real rank.
    /// </summary>
    private static readonly Dictionary<string, int> _ranked = new()
    {
        ["ranked_current_mmr"] = FirstRating,
        ["ranked_rank"] = -1,
        ["ranked_best_rank"] = -1,
        ["ranked_best_rank_history1"] = -1,
        ["ranked_played_matches"] = 0,
        ["ranked_won_match_count"] = 0,
        ["ranked_calibration_match_count"] = 0,
        ["ranked_banned_until"] = 0,
        ["ranked_ban_reason"] = 0,
        ["ranked_last_match_status"] = 0,
        ["ranked_last_match_start_time"] = 0,
    };

    public static readonly IReadOnlyDictionary<string, int> OfClan = new Dictionary<string, int>
    {
        ["clan_ranked_current_mmr"] = FirstRating,
        ["clan_ranked_rank"] = -1,
        ["clan_ranked_best_rank"] = -1,
        ["clan_ranked_played_matches"] = 0,
        ["clan_ranked_won_match_count"] = 0,
        ["clan_ranked_calibration_match_count"] = 0,
        ["clan_ranked_xp"] = 0,
    };

    public static readonly IReadOnlyDictionary<string, int> OfClanMember = new Dictionary<string, int>
    {
        ["clan_member_ranked_xp"] = 0,
        ["clan_member_ranked_played_matches"] = 0,
        ["clan_member_ranked_won_match_count"] = 0,
        ["clan_member_ranked_last_match_status"] = 0,
        ["clan_member_ranked_last_match_start_time"] = 0,
    };

    public StatNames(Catalogue catalogue)
    {
        // A copy, so that the level and the modes do not end up among the ranked names.
        var first = new Dictionary<string, int>(_ranked) { ["level_id"] = 0, ["level_xp"] = 0 };
        var guns = catalogue.GunNames.ToArray();
        foreach (var mode in Table.Read("modes").Lines.Select(mode => mode["name"].ToLowerInvariant()))
        {
            // Add throws on a repeated name, so modes must still differ in lower case. Typical
            // results are defuse_kills and gun_defuse_akr_kills.
            foreach (var stat in _ofMode)
                first.Add($"{mode}_{stat}", 0);
            foreach (var gun in guns)
            foreach (var stat in _ofGun)
                first.Add($"gun_{mode}_{gun}_{stat}", 0);
        }
        OfPlayer = first;
    }

    /// <summary>With their initial values.</summary>
    public IReadOnlyDictionary<string, int> OfPlayer { get; }

    /// <summary>Only the room server can change these.</summary>
    public static bool IsRanked(string name) => _ranked.ContainsKey(name);
}
