namespace Korvanth.Rooms;

/// <summary>The client's current room.</summary>
public sealed class Room
{
    internal const byte MaxPlayersKey = 255;
    internal const byte IsVisibleKey = 254;
    internal const byte IsOpenKey = 253;
    internal const byte ExpectedUsersKey = 247;

    internal readonly SharedTable Shared = new([]);
    private readonly IPropertyWriter _client;

    internal Room(IPropertyWriter client, string name) => (_client, Name) = (client, name);

    public string Name { get; }
    public byte MaxPlayers => Shared.Marks[MaxPlayersKey] as byte? ?? 0;

    /// <summary>Always up to date, also while the message queue is paused.</summary>
    public int PlayerCount { get; internal set; }

    public bool IsVisible
    {
        get => Shared.Marks[IsVisibleKey] as bool? ?? false;
        set => _client.Write(this, new() { [IsVisibleKey] = value });
    }

    public bool IsOpen
    {
        get => Shared.Marks[IsOpenKey] as bool? ?? false;
        set => _client.Write(this, new() { [IsOpenKey] = value });
    }

    /// <summary>Direct changes to this table are not sent.</summary>
    public Hashtable CustomProperties => Shared.Custom;

    /// <summary>Users with reserved places.</summary>
    public string[] ExpectedUsers => Shared.Marks[ExpectedUsersKey] as string[] ?? [];

    /// <summary>Takes effect on this client at once and is sent to everybody as one update. Null removes a key.</summary>
    public void SetCustomProperties(Hashtable changes) => _client.Write(this, changes);

    public void ClearExpectedUsers() => _client.Write(this, new() { [ExpectedUsersKey] = Array.Empty<string>() });

    public override string ToString() => $"{Name} ({PlayerCount}/{MaxPlayers})";
}
