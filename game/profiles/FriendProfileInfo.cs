using Korvanth.Zenk.Friends;
using Korvanth.Zenk.Inventory;
using Korvanth.Zenk.Stats;

namespace Korvanth.Vashmere.Profile;

/// <summary>What another player's profile shows.</summary>
/// <param name="Items">The badges that the player owns.</param>
public sealed record FriendProfileInfo(ZenkFriend Friend, ZenkPlayerStats Stats, ZenkInventoryItem[] Items);
