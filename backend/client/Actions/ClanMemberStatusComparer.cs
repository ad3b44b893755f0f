using Korvanth.Zenk.Clans;

namespace Korvanth.Zenk.Actions;

/// <summary>
/// Sorts clan members by online state, then by role. In ascending order online members come first, then those who are away.
/// </summary>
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
