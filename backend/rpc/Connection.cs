using System.Buffers;
using System.Collections.Concurrent;
using System.Net.Sockets;
using Google.Protobuf;
using Korvanth.RpcSupport.Protobuf;
using Exception = System.Exception;

namespace Korvanth.RpcSupport;

/// <summary>
/// One TCP connection with its threads for sending, receiving and events, and their queues. Nothing is transferred to the next connection.
/// </summary>
internal sealed class Connection
{
    private const int ReceiveBufferSize = 64 * 1024;
    private const int WriteSize = 64 * 1024;
    private const int SendSize = 16 * 1024;

    private readonly ClientService _service;
    private readonly Socket? _socket;
    private readonly ConcurrentQueue<RpcRequest> _requests = new();
    private readonly Signal _requestQueued = new();
    private readonly Signal _eventQueued = new();
    private readonly ManualResetEventSlim _closed = new();

    // When the monitoring thread noticed a ping without an answer. Null if there is none.
    private long? _unansweredSince;

    private Thread? _sendThread;
    private Thread? _receiveThread;
    private Thread? _eventNotifyThread;
    private volatile bool _pongSignal = true;

    public RpcResponses Responses { get; } = new();
    public RpcEvents Events { get; } = new();

    /// <summary>True until the connection is closed by this client, whatever the state of the network.</summary>
    public bool IsOpen => _socket != null && !_closed.IsSet;

    /// <summary>The socket's own state after its last operation.</summary>
    public bool IsSocketConnected => _socket is { Connected: true };

    public bool IsSending => _sendThread is { IsAlive: true };
    public bool IsReceiving => _receiveThread is { IsAlive: true };
    public bool IsDeliveringEvents => _eventNotifyThread is { IsAlive: true };

    /// <param name="socket">Null before the first connection. Calls then fail, and there are no events.</param>
    public Connection(ClientService service, Socket? socket) => (_service, _socket) = (service, socket);

    public void Start()
    {
        _sendThread = Start("Send", SendLoop);
        _receiveThread = Start("Receive", ReceiveLoop);
        _eventNotifyThread = Start("EventNotify", EventNotifyLoop);
    }

    public void Send(RpcRequest request)
    {
        _requests.Enqueue(request);
        _requestQueued.Set();
    }

    /// <summary>Ends all threads and waiting calls. A blocked read fails at once.</summary>
    public void Close()
    {
        _closed.Set();
        _requestQueued.Set();
        _eventQueued.Set();
        Responses.WakeAll();
    }

    public void JoinDataThreads()
    {
        _receiveThread?.Join();
        _sendThread?.Join();
    }

    public void JoinEventThread() => _eventNotifyThread?.Join();

    /// <summary>Waits, but ends early if the connection is closed.</summary>
    public void Pause(int milliseconds) => _closed.Wait(milliseconds);

    /// <summary>Returns false if nothing was received for too long after a ping.</summary>
    public bool PingPong()
    {
        if (_pongSignal)
        {
            _unansweredSince = null;
            return true;
        }
        _unansweredSince ??= _service.Clock.GetTimestamp();
        return _service.Clock.GetElapsedTime(_unansweredSince.Value).TotalMilliseconds < _service.Timeout;
    }

    private static Thread Start(string name, Action loop)
    {
        var thread = new Thread(() =>
        {
            Logger.Debug(name + "Thread started");
            loop();
            Logger.Debug(name + "Thread stopped");
        })
        {
            IsBackground = true,
            Name = "Backend " + name,
        };
        thread.Start();
        return thread;
    }

    private void SendLoop()
    {
        var pingedAt = _service.Clock.GetTimestamp();
        var frames = new ArrayBufferWriter<byte>(WriteSize);
        try
        {
            while (IsOpen)
            {
                if (_requests.TryDequeue(out var request))
                {
                    SendQueued(request, frames);
                    continue;
                }
                if (_service.Clock.GetElapsedTime(pingedAt).TotalMilliseconds > _service.Timeout)
                {
                    SendPing(frames);
                    pingedAt = _service.Clock.GetTimestamp();
                }
                _requestQueued.Wait(ClientService.TickRateInterval);
            }
        }
        catch (Exception e) when (e is SocketException or ObjectDisposedException)
        {
            Logger.Debug(e);
        }
        catch (Exception e)
        {
            Logger.Exception(e);
        }
    }

    /// <summary>Sends all queued requests with a single write.</summary>
    private void SendQueued(RpcRequest first, ArrayBufferWriter<byte> frames)
    {
        frames.ResetWrittenCount();
        var request = first;
        do
        {
            var before = frames.WrittenCount;
            Frame.Write(frames, request);
            if (Logger.LogDebug)
                Logger.Debug(
                    $"Write request {frames.WrittenCount - before} bytes: {request.ServiceName}.{request.MethodName} ({request.Id})"
                );
        } while (frames.WrittenCount < WriteSize && _requests.TryDequeue(out request));
        Write(frames.WrittenSpan);
    }

    private void SendPing(ArrayBufferWriter<byte> frames)
    {
        // Reset before the ping is sent. Otherwise a fast answer would be lost.
        _pongSignal = false;
        frames.ResetWrittenCount();
        Frame.Write(frames, [_service.PongSignal]);
        Write(frames.WrittenSpan);
        Logger.Debug("Ping sent successfully!");
    }

    private void Write(ReadOnlySpan<byte> bytes)
    {
        // Writes small parts, so that the timeout only affects servers that read nothing at all, not slow connections.
        while (!bytes.IsEmpty)
            bytes = bytes[_socket!.Send(bytes[..Math.Min(bytes.Length, SendSize)])..];
    }

    private void ReceiveLoop()
    {
        var buffer = new byte[ReceiveBufferSize];
        var filled = 0;
        try
        {
            while (IsOpen)
            {
                var received = _socket!.Receive(buffer.AsSpan(filled));
                if (received == 0)
                    throw new SocketException((int)SocketError.Disconnecting);
                ReceivePong();
                filled += received;
                filled = TakeFrames(buffer, filled);
                buffer = WithRoom(buffer, filled);
            }
        }
        catch (Exception e) when (e is SocketException or ObjectDisposedException)
        {
            Logger.Debug(e);
        }
        catch (Exception e)
        {
            Logger.Exception(e);
        }
    }

    /// <summary>Handles all complete frames, moves the rest to the front and returns its size.</summary>
    private int TakeFrames(byte[] buffer, int filled)
    {
        var start = 0;
        while (filled - start >= Frame.HeaderSize)
        {
            var body = start + Frame.HeaderSize;
            var length = Frame.ReadHeader(buffer.AsSpan(start, Frame.HeaderSize));
            if (filled - body < length)
                break;
            // An empty body or a single byte is the answer to a ping.
            if (length > 1)
                ReceiveResponse(buffer, body, length);
            start = body + length;
        }
        if (start > 0)
            Buffer.BlockCopy(buffer, start, buffer, 0, filled - start);
        return filled - start;
    }

    /// <summary>Grows with the received data, not with the announced length, and shrinks after a large response.</summary>
    private static byte[] WithRoom(byte[] buffer, int filled)
    {
        if (filled == buffer.Length)
            Array.Resize(ref buffer, buffer.Length * 2);
        return filled == 0 && buffer.Length > ReceiveBufferSize * 16 ? new byte[ReceiveBufferSize] : buffer;
    }

    private void ReceivePong()
    {
        if (_pongSignal)
            return;
        Logger.Debug("Pong received successfully!");
        _pongSignal = true;
    }

    private void ReceiveResponse(byte[] buffer, int start, int length)
    {
        ResponseMessage message;
        try
        {
            message = ResponseMessage.Parser.ParseFrom(buffer, start, length);
        }
        catch (InvalidProtocolBufferException e)
        {
            Logger.Exception(e);
            return;
        }
        if (message.RpcResponse is { } response)
        {
            if (Logger.LogDebug)
                Logger.Debug("RpcResponse " + response.Id + " from server");
            Responses.Add(response, _service.Timeout);
        }
        else if (message.EventResponse is { } happening)
        {
            if (Logger.LogDebug)
                Logger.Debug("EventResponse" + happening.ListenerName + "." + happening.EventName + " from server");
            Events.Add(happening);
            _eventQueued.Set();
        }
        else
            Logger.Error("Invalid response message, response and command is null");
    }

    private void EventNotifyLoop()
    {
        while (IsOpen)
        {
            if (_service.ProcessEvents)
                Events.Process();
            _eventQueued.Wait(ClientService.TickRateInterval);
        }
    }
}
