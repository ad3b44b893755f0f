namespace Korvanth.Rooms;

/// <summary>A player of the room. Two objects are equal if their ids are.</summary>
public sealed class PhotonPlayer : IEquatable<PhotonPlayer>
{
    public const byte UserIdKey = 253;
    internal const byte NameKey = 255;

    /// <summary>The id of the local player outside of rooms.</summary>
    internal const int NoNumber = -1;

    internal readonly SharedTable Shared = new([]);
    internal IPropertyWriter? Client;

    /// <param name="properties">Key 255 contains the name, key 253 the user id, and text keys all other properties.</param>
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

    /// <summary>The player has lost the connection. Their place is kept.</summary>
    public bool IsInactive { get; internal set; }

    /// <summary>Direct changes to this table are not sent.</summary>
    public Hashtable CustomProperties => Shared.Custom;

    /// <summary>Returns a new table with the custom properties, and the name under key 255.</summary>
    public Hashtable AllProperties => new(CustomProperties) { [NameKey] = NickName };

    /// <summary>Takes effect on this client at once and is sent to everybody as one update. Null removes a key.</summary>
    public void SetCustomProperties(Hashtable changes, Hashtable? expected = null, bool webForward = false)
    {
        if (expected != null || webForward)
            throw new NotSupportedException("Properties are written without condition and without forwarding.");
        if (Client == null)
            Shared.Put(changes);
        else
            Client.Write(this, changes);
    }

    /// <summary>The player with the next higher id, or the first one after the last. Null if the player is alone.</summary>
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
