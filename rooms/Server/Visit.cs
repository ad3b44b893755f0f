namespace Korvanth.Rooms.Server;

/// <summary>A client's stay in a room. If the connection is lost, the same client can continue it with the next one.</summary>
/// <param name="joinedAfter">The room's last number when the client joined. No other visit has the same.</param>
internal sealed class Visit(int joinedAfter)
{
    public int JoinedAfter { get; } = joinedAfter;

    /// <summary>The number of reliable items from this client, and the room's number of the last one.</summary>
    public int ItemsTaken { get; set; }
    public int LastItem { get; set; }

    /// <summary>
    /// How many items the client had sent before it came back. Those that were lost arrive soon after. Null until a silent master client that
    /// was replaced says so.
    /// </summary>
    public int? ItemsSent { get; set; } = 0;

    /// <summary>The server has cut the client. It has to join anew, or it would go on with what it was cut for.</summary>
    public bool IsOver { get; set; }
}
