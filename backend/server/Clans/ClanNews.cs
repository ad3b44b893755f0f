namespace Korvanth.Zenk.Server.Clans;

/// <summary>The types of entries in a clan's log. Clients know these numbers.</summary>
internal enum ClanNews
{
    Renamed = 1,
    DescriptionChanged = 2,
    TypeChanged = 3,
    AvatarChanged = 4,
    LeaderChanged = 5,
    PlacesAdded = 6,
    RoleAssigned = 7,
    Left = 8,
    Joined = 9,
    Kicked = 10,
}
