using System.Net;
using System.Net.Sockets;
using System.Threading.Channels;

namespace Korvanth.Zenk.Server.Wire;

internal enum Peer
{
    /// <summary>Has not said yet who it is.</summary>
    Unknown,
    Player,

    /// <summary>A player's second connection, for one search of a ranked match.</summary>
    Matchmaking,
    RoomServer,
}

/// <summary>One client's line. Its own tasks read and write; what is known about the client belongs to the world's thread.</summary>
internal sealed class Connection(Socket socket, Action<Connection, byte[]> received, Action<Connection> closed)
{
    private const int LargestCall = 1024 * 1024;
    private const int MostUnsentBytes = 32 * 1024 * 1024;
    private static readonly byte[] _pong = [0, 0, 0, 1, 1];

    private readonly NetworkStream _stream = new(socket);
    private readonly Channel<byte[]> _unsent = Channel.CreateUnbounded<byte[]>(new() { SingleReader = true });

    // One call at a time: a player who asks without a pause waits for their own answers, and nobody else does.
    private readonly SemaphoreSlim _turn = new(1);
    private readonly CancellationTokenSource _end = new();
    private readonly HashSet<Type> _openListeners = [];
    private long _unsentBytes;
    private long _heardAt = Environment.TickCount64;

    public IPAddress RemoteAddress { get; } = ((IPEndPoint)socket.RemoteEndPoint!).Address;
    public IPAddress LocalAddress { get; } = ((IPEndPoint)socket.LocalEndPoint!).Address;
    public bool IsLocal => IPAddress.IsLoopback(RemoteAddress);
    public bool IsClosed => _end.IsCancellationRequested;
    public TimeSpan Silence => TimeSpan.FromMilliseconds(Environment.TickCount64 - Volatile.Read(ref _heardAt));

    public Peer Peer { get; private set; }

    /// <summary>Whose connection this is; empty for a room server.</summary>
    public string PlayerId { get; private set; } = "";

    public void Start()
    {
        _ = Task.Run(ReadAll);
        _ = Task.Run(WriteAll);
    }

    /// <summary>A connection belongs to the same player until it ends.</summary>
    public void Bind(Peer peer, string playerId = "")
    {
        if (Peer != Peer.Unknown && (Peer, PlayerId) != (peer, playerId))
            throw Refused.NotAllowed;
        (Peer, PlayerId) = (peer, playerId);
    }

    /// <summary>From now on the client gets this listener's events. Earlier changes are in the answer that it has just received.</summary>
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

    /// <summary>Lets what has been sent go out first.</summary>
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
            // Closed at once, the line would drop what the client has not read yet.
            socket.Shutdown(SocketShutdown.Send);
            await Task.Delay(TimeSpan.FromSeconds(2), _end.Token);
        }
        catch (Exception e) when (e is IOException or SocketException or OperationCanceledException or ObjectDisposedException) { }
        Close();
        _stream.Dispose();
    }
}
