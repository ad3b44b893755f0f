namespace Korvanth.Zenk.Api;

/// <summary>The attributes of players that describe their clan, and the ids of the roles in it. A lower id has a higher rank.</summary>
public static class ClanKeys
{
    public const string Id = "CLAN_ID";
    public const string Name = "CLAN_NAME";
    public const string Tag = "CLAN_TAG";
    public const string AvatarId = "CLAN_AVATAR_ID";

    public const int Leader = 0;
    public const int CoLeader = 10;
    public const int Elder = 100;
    public const int Member = 1000;
}
