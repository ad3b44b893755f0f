/*
 * Carries a friend and their new status. Two instances are equal if the friend ids match and both
 * hold the same status object, because the status is compared by reference and not by content.
 */
using Korvanth.Zenk.Friends;

namespace Korvanth.Zenk.Player;

public sealed class PlayerStatusEventArgs(PlayerStatus? newPlayerStatus, ZenkFriend friend) : IEquatable<PlayerStatusEventArgs>
{
    public PlayerStatus? NewPlayerStatus { get; set; } = newPlayerStatus;
    public ZenkFriend Friend { get; set; } = friend;

    public bool Equals(PlayerStatusEventArgs? other) =>
        other != null && other.Friend.Id == Friend.Id && ReferenceEquals(other.NewPlayerStatus, NewPlayerStatus);

    public override bool Equals(object? other) => Equals(other as PlayerStatusEventArgs);

    public override int GetHashCode() => HashCode.Combine(Friend.Id, NewPlayerStatus);
}
