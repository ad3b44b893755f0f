namespace Korvanth.Zenk.Friends.Events;

public sealed record NameChangedEventArgs(string FriendId, string NewName);

public sealed record AvatarEventArgs(string FriendId, string AvatarId);

/// <param name="FriendshiptRequestCount">The number of unanswered friend requests.</param>
public sealed record FriendshipRequestCountChangedArgs(int FriendshiptRequestCount);

/// <summary>Another player has sent, answered or withdrawn a request, or has ended a friendship.</summary>
public sealed record RelationshipChangedArgs(string PlayerId, RelationshipStatus Relationship);
