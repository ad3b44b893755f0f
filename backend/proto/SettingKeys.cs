namespace Korvanth.Zenk.Api;

/// <summary>The names of the settings that the backend sends to all clients.</summary>
public static class SettingKeys
{
    public const string Regions = "regions";
    public const string RankedProfile = "ranked_profile_settings_season2";
    public const string ClanRankedProfile = "clan_ranked_profile_settings_season2";
    public const string GlobalChatRooms = "global_chat_rooms_count";
    public const string LargestOrder = "marketplace.purchase.max.quantity";
    public const string PrivacyAgreementVersion = "privacy_agreement_version";
    public const string AdsPerInterval = "videoads_limit";

    /// <summary>In seconds.</summary>
    public const string AdInterval = "videoads_interval";

    /// <summary>The share of matches that end with a video's bonus, in percent.</summary>
    public const string AdBonusProbability = "videoads_bonus_prob";

    public const string GoldPerDay = "gold_per_day";
    public const string GoldTaken = "gold_taken";
    public const string SellsPacks = "sells_packs";
    public const string HasSeasonVideo = "season3_promo_video_enabled";
    public const string RussianSeasonVideo = "season3_promo_video_ru";
    public const string EnglishSeasonVideo = "season3_promo_video_eng";
    public const string AvatarsUrl = "cdn_avatars_url";
    public const string Testers = "build_test_accounts";
}
