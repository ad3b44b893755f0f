using Korvanth.Zenk.Player;

namespace Korvanth.Zenk.Friends;

/// <summary>The relationship of a player to the local one.</summary>
public enum RelationshipStatus
{
    None = 0,
    Blocked = 1,

    /// <summary>The signed-in player has sent them a request.</summary>
    RequestRecipient = 2,
    Friend = 3,

    /// <summary>They have sent the signed-in player a request.</summary>
    RequestInitiator = 4,
    Ignored = 5,
}

public sealed class ZenkFriend : ZenkPlayer
{
    public RelationshipStatus Relationship { get; set; }
}

public static class ZenkFriendExtension
{
    /// <summary>Applies a set of changes. A key with an empty value is removed.</summary>
    public static void SetAttributes(this ZenkPlayer player, PlayerAttributes arg)
    {
        foreach (var (key, value) in arg)
            if (value != null)
                player.Attributes[key] = value;
            else
                player.Attributes.TryRemove(key, out _);
    }
}
