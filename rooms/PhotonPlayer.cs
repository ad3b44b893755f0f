namespace Korvanth.Rooms;

/// <summary>A player of the room, or the record of one. Two of them are equal when their numbers are.</summary>
public sealed class PhotonPlayer : IEquatable<PhotonPlayer>
{
    internal const byte NameKey = 255;
    internal const byte UserIdKey = 253;

    /// <summary>Number of the local player outside of rooms.</summary>
    internal const int NoNumber = -1;

    internal readonly SharedTable Shared = new([]);
    internal IPropertyWriter? Client;

    /// <param name="properties">Under byte 255 the name, under byte 253 the user id, under texts the rest.</param>
    public PhotonPlayer(bool isLocal, int actorId, Hashtable? properties)
    {
        IsLocal = isLocal;
        actorID = actorId;
        if (properties != null)
            Shared.Put(properties);
    }

    public int actorID { get; internal set; }
    public string NickName => Shared.Marks[NameKey] as string ?? "";
    public string? UserId => Shared.Marks[UserIdKey] as string;
    public bool IsLocal { get; }

    /// <summary>The player has lost the connection, and their place is kept.</summary>
    public bool IsInactive { get; internal set; }

    /// <summary>What is written into it directly stays on this client.</summary>
    public Hashtable CustomProperties => Shared.Custom;

    /// <summary>A new table of the custom properties and, under byte 255, the name.</summary>
    public Hashtable AllProperties => new(CustomProperties) { [NameKey] = NickName };

    /// <summary>Acts at once here and reaches everybody in the room as one update. Null removes a key.</summary>
    public void SetCustomProperties(Hashtable changes, Hashtable? expected = null, bool webForward = false)
    {
        if (expected != null || webForward)
            throw new NotSupportedException("Properties are written without condition and without forwarding.");
        if (Client == null)
            Shared.Put(changes);
        else
            Client.Write(this, changes);
    }

    /// <summary>The player with the next higher number, or the first one after the last. Null if the player is alone.</summary>
    public PhotonPlayer? GetNext()
    {
        var others = Client?.PlayerList.Where(player => player != this).ToArray() ?? [];
        return others.FirstOrDefault(player => player.actorID > actorID) ?? others.FirstOrDefault();
    }

    public bool Equals(PhotonPlayer? other) => other is not null && other.actorID == actorID;

    public override bool Equals(object? obj) => Equals(obj as PhotonPlayer);

    public override int GetHashCode() => actorID;

    public override string ToString() => $"{actorID} '{NickName}'{(IsInactive ? " (inactive)" : "")}";

    public static bool operator ==(PhotonPlayer? a, PhotonPlayer? b) => a is null ? b is null : a.Equals(b);

    public static bool operator !=(PhotonPlayer? a, PhotonPlayer? b) => !(a == b);
}
