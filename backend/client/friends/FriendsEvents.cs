namespace Korvanth.Zenk.Friends.Events;

public sealed record NameChangedEventArgs(string FriendId, string NewName);

public sealed record AvatarEventArgs(string FriendId, string AvatarId);

/// <param name="FriendshiptRequestCount">Requests that the player has not answered yet.</param>
public sealed record FriendshipRequestCountChangedArgs(int FriendshiptRequestCount);
