using Korvanth.Zenk.Clans;

namespace Korvanth.Zenk.Actions;

/// <summary>Ranks clan members by whether they can be reached, then by their role. Lists sort ascending: online first, then away, then the rest.</summary>
public sealed class ClanMemberStatusComparer : IComparer<ZenkClanMember?>
{
    public int Compare(ZenkClanMember? x, ZenkClanMember? y)
    {
        if (x == null || y == null)
            return (x == null).CompareTo(y == null);
        var (a, b) = (x.Friend.OnlineStatus, y.Friend.OnlineStatus);
        return a == b ? x.RoleId.CompareTo(y.RoleId) : a.Distance().CompareTo(b.Distance());
    }
}
