using System.Net;
using System.Net.Sockets;
using System.Threading.Channels;

namespace Korvanth.Zenk.Server.Wire;

internal enum Peer
{
    /// <summary>The client has not signed in yet.</summary>
    Unknown,
    Player,

    /// <summary>A player's second connection for a ranked search.</summary>
    Matchmaking,
    RoomServer,
}

/// <summary>A client's connection. Its own tasks read and write. Data about the client belongs to the world's thread.</summary>
internal sealed class Connection(Socket socket, Action<Connection, byte[]> received, Action<Connection> closed)
{
    private const int LargestCall = 1024 * 1024;
    private const int MostUnsentBytes = 32 * 1024 * 1024;
    private static readonly byte[] _pong = [0, 0, 0, 1, 1];

    private readonly NetworkStream _stream = new(socket);
    private readonly Channel<byte[]> _unsent = Channel.CreateUnbounded<byte[]>(new() { SingleReader = true });

    // Handles one call at a time, so that a client with many calls only delays itself.
    private readonly SemaphoreSlim _turn = new(1);
    private readonly CancellationTokenSource _end = new();
    private readonly HashSet<Type> _openListeners = [];
    private long _unsentBytes;
    private long _heardAt = Environment.TickCount64;

    public IPAddress RemoteAddress { get; } = ((IPEndPoint)socket.RemoteEndPoint!).Address;
    public IPAddress LocalAddress { get; } = ((IPEndPoint)socket.LocalEndPoint!).Address;
    public bool IsLocal => IPAddress.IsLoopback(RemoteAddress);
    public TimeSpan Silence => TimeSpan.FromMilliseconds(Environment.TickCount64 - Volatile.Read(ref _heardAt));

    public Peer Peer { get; private set; }

    /// <summary>The player of this connection. Empty for a room server.</summary>
    public string PlayerId { get; private set; } = "";

    public void Start()
    {
        _ = Task.Run(ReadAll);
        _ = Task.Run(WriteAll);
    }

    /// <summary>A connection cannot change its player.</summary>
    public void Bind(Peer peer, string playerId = "")
    {
        if (Peer != Peer.Unknown && (Peer, PlayerId) != (peer, playerId))
            throw Refused.NotAllowed;
        (Peer, PlayerId) = (peer, playerId);
    }

    /// <summary>From now on the client receives the events of this listener. The last answer contains all earlier changes.</summary>
    public void Open(Type listener) => _openListeners.Add(listener);

    public bool Hears(Type listener) => _openListeners.Contains(listener);

    public void Send(byte[] frame)
    {
        if (Interlocked.Add(ref _unsentBytes, frame.Length) > MostUnsentBytes)
            Close();
        else
            _unsent.Writer.TryWrite(frame);
    }

    public void CallIsAnswered() => _turn.Release();

    /// <summary>Sends all pending data first.</summary>
    public void CloseAfterSending() => _unsent.Writer.TryComplete();

    public void Close()
    {
        _unsent.Writer.TryComplete();
        _end.Cancel();
    }

    private async Task ReadAll()
    {
        var input = new BufferedStream(_stream, 16 * 1024);
        var header = new byte[Frame.HeaderSize];
        try
        {
            while (true)
            {
                await input.ReadExactlyAsync(header, _end.Token);
                var length = Frame.ReadHeader(header);
                if (length > LargestCall)
                    break;
                var body = new byte[length];
                await input.ReadExactlyAsync(body, _end.Token);
                Volatile.Write(ref _heardAt, Environment.TickCount64);
                if (length <= 1)
                {
                    Send(_pong);
                    continue;
                }
                await _turn.WaitAsync(_end.Token);
                received(this, body);
            }
        }
        catch (Exception e) when (e is IOException or InvalidDataException or OperationCanceledException or ObjectDisposedException) { }
        Close();
        closed(this);
    }

    private async Task WriteAll()
    {
        try
        {
            await foreach (var frame in _unsent.Reader.ReadAllAsync(_end.Token))
            {
                await _stream.WriteAsync(frame, _end.Token);
                Interlocked.Add(ref _unsentBytes, -frame.Length);
            }
            // Closing the socket at once would drop data that the client has not read yet.
            socket.Shutdown(SocketShutdown.Send);
            await Task.Delay(TimeSpan.FromSeconds(2), _end.Token);
        }
        catch (Exception e) when (e is IOException or SocketException or OperationCanceledException or ObjectDisposedException) { }
        Close();
        _stream.Dispose();
    }
}
