namespace Korvanth.Rooms.Match;

/// <summary>
/// The names of the statistics that the backend stores for players, clans and clan members. <c>StatNames</c> in the backend says who has
/// which, and their first values.
/// </summary>
public static class StatKeys
{
    public const string LevelId = "level_id";
    public const string LevelXp = "level_xp";

    /// <summary>The most experience that a player can gain in one match.</summary>
    public const int MostXpPerMatch = 2000;

    // Of a player in one mode, and with one gun in one mode: see OfMode and OfGun.
    public const string Kills = "kills";
    public const string Deaths = "deaths";
    public const string Assists = "assists";
    public const string Shots = "shots";
    public const string Hits = "hits";
    public const string Headshots = "headshots";
    public const string Damage = "damage";
    public const string GamesPlayed = "games_played";

    /// <summary>The rating before the first ranked match.</summary>
    public const int FirstMmr = 1000;

    /// <summary>The rank during the first ranked matches.</summary>
    public const int NoRank = -1;

    // Of a player in ranked matches.
    public const string CurrentMmr = "ranked_current_mmr";
    public const string Rank = "ranked_rank";
    public const string BestRank = "ranked_best_rank";
    public const string PreviousSeasonBestRank = "ranked_best_rank_history1";
    public const string PlayedMatches = "ranked_played_matches";
    public const string WonMatches = "ranked_won_match_count";
    public const string CalibrationMatches = "ranked_calibration_match_count";
    public const string BannedUntil = "ranked_banned_until";
    public const string BanReason = "ranked_ban_reason";
    public const string LastMatchStatus = "ranked_last_match_status";
    public const string LastMatchStartTime = "ranked_last_match_start_time";

    public const string ClanCurrentMmr = "clan_ranked_current_mmr";
    public const string ClanRank = "clan_ranked_rank";
    public const string ClanBestRank = "clan_ranked_best_rank";
    public const string ClanPlayedMatches = "clan_ranked_played_matches";
    public const string ClanWonMatches = "clan_ranked_won_match_count";
    public const string ClanCalibrationMatches = "clan_ranked_calibration_match_count";
    public const string ClanXp = "clan_ranked_xp";

    public const string MemberXp = "clan_member_ranked_xp";
    public const string MemberPlayedMatches = "clan_member_ranked_played_matches";
    public const string MemberWonMatches = "clan_member_ranked_won_match_count";
    public const string MemberLastMatchStatus = "clan_member_ranked_last_match_status";
    public const string MemberLastMatchStartTime = "clan_member_ranked_last_match_start_time";

    /// <summary>Guns have this number in content/tables/weapons.csv or a lower one. Each of them has statistics of its own.</summary>
    public const int LastGun = 69;

    public static string OfMode(string stat, string mode) => $"{mode.ToLowerInvariant()}_{stat}";

    public static string OfGun(string stat, string mode, string gun) => $"gun_{mode.ToLowerInvariant()}_{gun.ToLowerInvariant()}_{stat}";
}
