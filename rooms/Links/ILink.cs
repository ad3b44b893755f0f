namespace Korvanth.Rooms.Links;

public enum LinkState
{
    Connecting,
    Connected,
    Closed,
}

/// <param name="Bytes">Valid until the next message is received.</param>
public readonly record struct LinkMessage(ReadOnlyMemory<byte> Bytes, bool Reliable);

/// <summary>
/// One end of a connection. Reliable messages arrive complete and in order. Unreliable ones may get lost, arrive late or twice. The
/// connection keeps itself alive, even while its owner is busy.
/// </summary>
public interface ILink
{
    LinkState State { get; }

    /// <summary>Why the connection was closed: the reason of the other side, or what has failed.</summary>
    DisconnectCause Cause { get; }

    int RoundTripMs { get; }

    /// <summary>Milliseconds since the last sign of life from the other side.</summary>
    int SilentMs { get; }

    /// <summary>The other end is in this process. An address could not prove that, because strangers can share it.</summary>
    bool IsFromThisProcess { get; }

    /// <summary>The number of reliable bytes that the other side has not received yet.</summary>
    long UnsentBytes { get; }

    LinkStatistics Statistics { get; }

    void Send(ReadOnlySpan<byte> message, bool reliable);

    /// <summary>Messages from before the end of the connection can still be received.</summary>
    bool Receive(out LinkMessage message);

    void Close(DisconnectCause cause);
}

public interface ILinkListener
{
    int Port { get; }
    bool Accept(out ILink link);
    void Close();
}

/// <summary>Opens connections. Whether the server has answered is visible in the connection's state.</summary>
public interface IDialer
{
    ILink Dial(string address, int port, int timeoutMs);
}
