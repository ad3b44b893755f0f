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
internal sealed class Connection(Socket socket, TimeProvider clock, Action<Connection, byte[]> received, Action<Connection> closed)
{
    private const int LargestCall = 1024 * 1024;

    /// <summary>
    /// Reading a call can take forty times its size in memory. Before the sign-in there are no larger ones, and afterwards only a few are
    /// read at the same time.
    /// </summary>
    private const int LargestSmallCall = 16 * 1024;
    private const int MostUnsentBytes = 4 * 1024 * 1024;
    private const int PieceSize = 16 * 1024;
    private static readonly byte[] _pong = [0, 0, 0, 1, 1];
    private static readonly SemaphoreSlim _largeCalls = new(2);

    private readonly NetworkStream _stream = new(socket, ownsSocket: true);
    private readonly Channel<(byte[] Frame, SemaphoreSlim? Turn)> _unsent = Channel.CreateUnbounded<(byte[], SemaphoreSlim?)>();

    // Handles one call at a time, and only after the last answer has been sent. A client with many calls only delays itself, and a client
    // that does not read cannot fill the memory.
    private readonly SemaphoreSlim _callTurn = new(1);
    private readonly SemaphoreSlim _pingTurn = new(1);
    private readonly CancellationTokenSource _end = new();
    private readonly HashSet<Type> _openListeners = [];

    /// <summary>Only counts events, because there is never more than one unsent answer.</summary>
    private long _unsentBytes;
    private long _heardAt = clock.GetTimestamp();

    public IPAddress RemoteAddress { get; } = ((IPEndPoint)socket.RemoteEndPoint!).Address;
    public bool IsLocal => IPAddress.IsLoopback(RemoteAddress);
    public TimeSpan Silence => clock.GetElapsedTime(Volatile.Read(ref _heardAt));

    public Peer Peer { get; private set; }

    /// <summary>How long the next call of this client has to wait.</summary>
    public TimeSpan Rest { get; set; }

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
            _unsent.Writer.TryWrite((frame, null));
    }

    /// <summary>When the answer has been sent, the client's next call is handled.</summary>
    public void Answer(byte[] frame) => _unsent.Writer.TryWrite((frame, _callTurn));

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
                if (length > (Peer == Peer.Unknown ? LargestSmallCall : LargestCall))
                    break;
                var body = new byte[length];
                await input.ReadExactlyAsync(body, _end.Token);
                Volatile.Write(ref _heardAt, clock.GetTimestamp());
                if (length <= 1)
                {
                    if (_pingTurn.Wait(0))
                        _unsent.Writer.TryWrite((_pong, _pingTurn));
                    continue;
                }
                await _callTurn.WaitAsync(_end.Token);
                await Task.Delay(Rest, _end.Token);
                Rest = default;
                if (length > LargestSmallCall)
                    await ReceiveLarge(body);
                else
                    received(this, body);
            }
        }
        catch (Exception e) when (e is IOException or InvalidDataException or OperationCanceledException or ObjectDisposedException) { }
        Close();
        closed(this);
    }

    private async Task ReceiveLarge(byte[] body)
    {
        await _largeCalls.WaitAsync(_end.Token);
        try
        {
            received(this, body);
        }
        finally
        {
            _largeCalls.Release();
        }
    }

    private async Task WriteAll()
    {
        try
        {
            await foreach (var (frame, turn) in _unsent.Reader.ReadAllAsync(_end.Token))
            {
                await Write(frame);
                if (turn == null)
                    Interlocked.Add(ref _unsentBytes, -frame.Length);
                else
                    turn.Release();
            }
            // Closing the socket at once would drop data that the client has not read yet.
            socket.Shutdown(SocketShutdown.Send);
            await Task.Delay(TimeSpan.FromSeconds(2), _end.Token);
        }
        catch (Exception e) when (e is IOException or SocketException or OperationCanceledException or ObjectDisposedException) { }
        Close();
        _stream.Dispose();
    }

    /// <summary>
    /// Pings are not read while an answer is on its way, which takes long over a slow line. But if a piece had to wait and was then sent, the
    /// client has received earlier ones. That counts as a sign of life.
    /// </summary>
    private async Task Write(ReadOnlyMemory<byte> frame)
    {
        while (!frame.IsEmpty)
        {
            var size = Math.Min(frame.Length, PieceSize);
            var writing = _stream.WriteAsync(frame[..size], _end.Token);
            var hasToWait = !writing.IsCompleted;
            await writing;
            if (hasToWait)
                Volatile.Write(ref _heardAt, clock.GetTimestamp());
            frame = frame[size..];
        }
    }
}
