using System.Buffers.Binary;
using System.Net;
using System.Net.Sockets;
using LiteNetLib;

namespace Korvanth.Rooms.Links;

/// <summary>A UDP socket, and the thread that keeps its connections alive. This is the only class that uses the network library.</summary>
internal sealed class UdpEndpoint : ILiteNetEventListener
{
    // Rejects other programs before any of their data is read.
    private const string Greeting = "Vashmere rooms";

    // Enough for the longest message. The library reserves memory for as many parts as the first one announces.
    private const int MostPartsOfMessage = 500;

    // A house full of players has a single address.
    private const int MostFromOneAddress = 32;

    private readonly LiteNetManager _net;
    private readonly Action<UdpLink>? _connected;
    private readonly DisconnectCause _onSilence;
    private UdpLink? _dialled;

    // The library would write to the console. Errors are reported as results instead: a port in use, for example, means that another window
    // runs the room service.
    static UdpEndpoint() => NetDebug.Logger = new Notes();

    /// <param name="connected">Called with every incoming connection. Null refuses them.</param>
    public UdpEndpoint(int silenceMs, Action<UdpLink>? connected)
    {
        _connected = connected;
        _onSilence = connected == null ? DisconnectCause.ClientTimeout : DisconnectCause.ServerTimeout;
        _net = new LiteNetManager(this)
        {
            UnsyncedEvents = true,
            AutoRecycle = true,
            EnableStatistics = true,
            UpdateTime = 10,
            PingInterval = 1000,
            DisconnectTimeout = silenceMs,
            MtuOverride = UdpLink.MaxDatagram,
            IPv6Enabled = false,
        };
        if (connected != null)
            _net.MaxFragmentsCount = MostPartsOfMessage;
    }

    public int Port => _net.LocalPort;

    public bool Open(IPAddress address, int port) => _net.Start(address, IPAddress.IPv6None, port);

    public UdpLink Dial(string address, int port, int timeoutMs)
    {
        _dialled = new UdpLink(this);
        _net.MaxConnectAttempts = 10;
        _net.ReconnectDelay = Math.Max(50, timeoutMs / 2 / _net.MaxConnectAttempts);
        try
        {
            // A socket that others can reach makes the firewall ask the player.
            if (Open(IPAddress.TryParse(address, out var ip) && IPAddress.IsLoopback(ip) ? IPAddress.Loopback : IPAddress.Any, 0))
                _dialled.Peer = _net.Connect(address, port, Greeting);
        }
        catch (Exception failure) when (failure is SocketException or ArgumentException)
        {
            EngineLog.Warning($"The address {address}:{port} cannot be dialled: {failure.Message}");
        }
        if (_dialled.Peer == null)
            _dialled.End(DisconnectCause.ConnectFailure);
        else
            _dialled.Peer.Tag = _dialled;
        return _dialled;
    }

    /// <summary>Wakes the thread, so that new messages are sent at once.</summary>
    public void SendNow() => _net.TriggerUpdate();

    /// <summary>Afterwards the port is free. Must not be called on the socket's own thread.</summary>
    public void Close() => _net.Stop(true);

    public void OnConnectionRequest(LiteConnectionRequest request)
    {
        if (_connected == null || !HasPlaceFor(request.RemoteEndPoint.Address))
            request.RejectForce();
        else
            request.AcceptIfKey(Greeting);
    }

    public void OnPeerConnected(LiteNetPeer peer)
    {
        if (_connected == null)
        {
            _dialled!.Open(peer);
            return;
        }
        var link = new UdpLink(this);
        link.Open(peer);
        peer.Tag = link;
        _connected(link);
    }

    public void OnPeerDisconnected(LiteNetPeer peer, DisconnectInfo info)
    {
        var link = peer.Tag as UdpLink ?? _dialled;
        if (link == null)
            return;
        link.End(CauseOf(info));
        if (_connected == null)
            Task.Run(Close);
    }

    public void OnNetworkReceive(LiteNetPeer peer, NetPacketReader reader, DeliveryMethod method) =>
        (peer.Tag as UdpLink ?? _dialled)?.Put(reader.GetRemainingBytesSpan(), method == DeliveryMethod.ReliableOrdered);

    public void OnNetworkError(IPEndPoint endPoint, SocketError socketError) { }

    public void OnNetworkReceiveUnconnected(IPEndPoint remote, NetPacketReader reader, UnconnectedMessageType type) { }

    public void OnNetworkLatencyUpdate(LiteNetPeer peer, int latency) { }

    public void OnMessageDelivered(LiteNetPeer peer, object userData) { }

    public void OnPeerAddressChanged(LiteNetPeer peer, IPEndPoint previousAddress) { }

    private bool HasPlaceFor(IPAddress address) =>
        IPAddress.IsLoopback(address) || _net.Count(peer => peer.Address.Equals(address)) < MostFromOneAddress;

    private DisconnectCause CauseOf(DisconnectInfo info) =>
        info.Reason switch
        {
            DisconnectReason.RemoteConnectionClose when info.AdditionalData is { AvailableBytes: >= 4 } data => (DisconnectCause)
                BinaryPrimitives.ReadInt32LittleEndian(data.GetRemainingBytesSpan()),
            DisconnectReason.ConnectionFailed or DisconnectReason.ConnectionRejected or DisconnectReason.UnknownHost =>
                DisconnectCause.ConnectFailure,
            DisconnectReason.InvalidProtocol => DisconnectCause.Failure,
            _ => _onSilence,
        };

    private sealed class Notes : INetLogger
    {
        private const int Most = 50;

        private readonly HashSet<string> _written = [];

        public void WriteNet(NetLogLevel level, string text, params object[] arguments)
        {
            if (level is not (NetLogLevel.Warning or NetLogLevel.Error))
                return;
            // Anybody can send invalid data to the port, and the library reports every datagram.
            lock (_written)
                if (_written.Count >= Most || !_written.Add(text))
                    return;
            EngineLog.Info("Network: " + string.Format(text, arguments).Split('\n')[0].Trim());
        }
    }
}
