namespace Korvanth.Zenk.Api;

/// <summary>The names of parties, and the names of the data that their members share.</summary>
public static class LobbyKeys
{
    public const string FriendLobby = "FriendLobby";
    public const string ClanLobby = "ClanLobby";

    // Set by the owner.
    public const string Options = "LobbyOptions";
    public const string SearchingRegion = "SearchingRegion";

    // Set by each member for themselves. Their id follows.
    public const string BadgeId = "MemberBadgeId";
    public const string Mmr = "PlayerMmr";
    public const string IsRankedBanned = "IsRankedBanned";
    public const string RankedAvailability = "RankedAvailability";
}
