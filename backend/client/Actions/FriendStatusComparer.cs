using Korvanth.Zenk.Friends;
using Korvanth.Zenk.Player;

namespace Korvanth.Zenk.Actions;

/// <summary>Sorts friends by online state. In descending order online friends come first, then those who are away.</summary>
public sealed class FriendStatusComparer : IComparer<ZenkFriend?>
{
    public int Compare(ZenkFriend? x, ZenkFriend? y)
    {
        if (x == null || y == null)
            return (x != null).CompareTo(y != null);
        return x.OnlineStatus == y.OnlineStatus
            ? string.CompareOrdinal(x.Name, y.Name)
            : y.OnlineStatus.Distance().CompareTo(x.OnlineStatus.Distance());
    }
}

internal static class OnlineStatusExtensions
{
    /// <summary>0 for online, 1 for away, then all other states in the order of their numbers.</summary>
    public static int Distance(this OnlineStatus status) =>
        status switch
        {
            OnlineStatus.StateOnline => 0,
            OnlineStatus.StateAway => 1,
            _ => 2 + (int)status,
        };
}
