using Korvanth.Zenk.Friends;
using Korvanth.Zenk.Inventory;
using Korvanth.Zenk.Stats;

namespace Korvanth.Vashmere.Profile;

/// <summary>The data for another player's profile.</summary>
/// <param name="Items">The player's medals.</param>
public sealed record FriendProfileInfo(ZenkFriend Friend, ZenkPlayerStats Stats, ZenkInventoryItem[] Items);
