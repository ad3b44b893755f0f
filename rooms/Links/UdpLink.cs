/*
 * Passes messages between the library's thread and the owner of the connection. UdpEndpoint calls
 * Open, Put and End from its network events, while the owner polls State and Receive and calls
 * Send and Close. They meet in the concurrent inbox and the volatile state, which only moves
 * forward from Connecting to Connected to Closed.
 */
using System.Buffers;
using System.Buffers.Binary;
using System.Collections.Concurrent;
using LiteNetLib;

namespace Korvanth.Rooms.Links;

/// <summary>A UDP connection. The library splits large reliable messages.</summary>
internal sealed class UdpLink(UdpEndpoint endpoint) : ILink
{
    public const int MaxDatagram = 1200;

    private readonly ConcurrentQueue<(byte[] Bytes, int Length, bool Reliable)> _inbox = [];
    private byte[]? _lent;
    private volatile LinkState _state;

    public LiteNetPeer? Peer;

    public LinkState State => _state;
    public DisconnectCause Cause { get; private set; }
    public int RoundTripMs => Peer?.RoundTripTime ?? 0;
    public int SilentMs => (int)(Peer?.TimeSinceLastPacket ?? 0);
    public bool IsFromThisProcess => false;
    /// <summary>
    /// An estimate that takes each queued packet as full: 3 packets count as 3600 bytes.
    /// </summary>
    public long UnsentBytes => (long)(Peer?.GetPacketsCountInReliableQueue(true) ?? 0) * MaxDatagram;

    public LinkStatistics Statistics =>
        Peer?.Statistics is { } s ? new(s.BytesReceived, s.BytesSent, s.PacketsReceived, s.PacketsSent, s.PacketLoss) : default;

    public void Send(ReadOnlySpan<byte> message, bool reliable)
    {
        if (_state != LinkState.Connected || Peer == null)
            return;
        // The library does not split unreliable messages, so one that is too long is sent reliably
        // and also arrives marked as reliable.
        var fits = message.Length <= Peer.GetMaxSinglePacketSize(DeliveryMethod.Unreliable);
        Peer.Send(message, reliable || !fits ? DeliveryMethod.ReliableOrdered : DeliveryMethod.Unreliable);
        endpoint.SendNow();
    }

    public bool Receive(out LinkMessage message)
    {
        // The state is not checked, so messages queued before the end can still be read.
        if (_lent != null)
            ArrayPool<byte>.Shared.Return(_lent);
        _lent = null;
        message = default;
        if (!_inbox.TryDequeue(out var next))
            return false;
        _lent = next.Bytes;
        message = new(next.Bytes.AsMemory(0, next.Length), next.Reliable);
        return true;
    }

    public void Close(DisconnectCause cause)
    {
        if (_state == LinkState.Closed)
            return;
        // The other side's CauseOf reads these four bytes in the same byte order.
        var data = new byte[4];
        BinaryPrimitives.WriteInt32LittleEndian(data, (int)cause);
        // Before Disconnect, so that the library's own disconnect event finds the link closed and
        // cannot replace the cause.
        End(cause);
        Peer?.Disconnect(data);
    }

    public void Open(LiteNetPeer peer)
    {
        Peer = peer;
        // A link that was closed while dialling stays closed.
        if (_state == LinkState.Connecting)
            _state = LinkState.Connected;
    }

    public void End(DisconnectCause cause)
    {
        if (_state == LinkState.Closed)
            return;
        // Set before the volatile state, so that whoever sees Closed also sees the cause.
        Cause = cause;
        _state = LinkState.Closed;
    }

    public void Put(ReadOnlySpan<byte> bytes, bool reliable)
    {
        // The library recycles its reader after the event, so the bytes must be copied.
        var copy = ArrayPool<byte>.Shared.Rent(bytes.Length);
        bytes.CopyTo(copy);
        _inbox.Enqueue((copy, bytes.Length, reliable));
    }
}
