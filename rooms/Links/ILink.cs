namespace Korvanth.Rooms.Links;

public enum LinkState
{
    Connecting,
    Connected,
    Closed,
}

/// <param name="Bytes">Valid until the next message is received from the same link.</param>
public readonly record struct LinkMessage(ReadOnlyMemory<byte> Bytes, bool Reliable);

/// <summary>
/// One connection, seen from one end. Reliable messages arrive whole and in order; unreliable ones may get lost, come twice or late.
/// The link keeps itself alive, whatever its owner is busy with.
/// </summary>
public interface ILink
{
    LinkState State { get; }

    /// <summary>Why the link is closed: what the other side gave, or what failed.</summary>
    DisconnectCause Cause { get; }

    int RoundTripMs { get; }

    /// <summary>The other end runs on this machine.</summary>
    bool IsFromThisMachine { get; }

    /// <summary>How much of what was sent reliably has not been taken by the other side yet.</summary>
    long UnsentBytes { get; }

    LinkStatistics Statistics { get; }

    void Send(ReadOnlySpan<byte> message, bool reliable);

    /// <summary>Messages that came before the link closed can still be received.</summary>
    bool Receive(out LinkMessage message);

    void Close(DisconnectCause cause);
}

public interface ILinkListener
{
    int Port { get; }
    bool Accept(out ILink link);
    void Close();
}

/// <summary>Opens links. Whether anybody answers shows in the link's state.</summary>
public interface IDialer
{
    ILink Dial(string address, int port, int timeoutMs);
}
