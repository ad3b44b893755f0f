using System.Buffers;
using System.Collections.Concurrent;
using System.Net;
using System.Net.Sockets;
using Google.Protobuf;
using Korvanth.RpcSupport;
using Korvanth.RpcSupport.Protobuf;
using Exception = System.Exception;
using Failure = Korvanth.RpcSupport.Protobuf.Exception;

namespace BackendClient.Tests;

/// <summary>
/// A server whose answers a test defines. Calls without a defined answer return an empty value, which clients read as zero, an empty text,
/// an empty list or an empty message.
/// </summary>
internal sealed class ScriptedServer : IDisposable
{
    public const string Key = "0123456789abcdef";
    public const string Iv = "fedcba9876543210";

    private static readonly HashSet<string> _enciphered = ["encryptedAuth", "getGameSettingsEncrypted"];

    private readonly TcpListener _listener = new(IPAddress.Loopback, 0);
    private readonly Encryption _encryption = new(Key, Iv);
    private readonly ConcurrentDictionary<string, Func<RpcRequest, object?>> _answers = new();
    private readonly ConcurrentDictionary<Socket, byte> _lines = new();
    private int _connections;
    private int _pings;
    private int _waiting;
    private int _mostWaiting;

    /// <summary>All calls in the order of their arrival, with decrypted arguments.</summary>
    public ConcurrentQueue<RpcRequest> Calls { get; } = new();

    public int Port => ((IPEndPoint)_listener.LocalEndpoint).Port;

    /// <summary>How many connections the server has accepted. A client is connected a little earlier.</summary>
    public int Connections => Volatile.Read(ref _connections);

    public int Pings => Volatile.Read(ref _pings);

    /// <summary>The greatest number of calls that have waited for their answers at the same time.</summary>
    public int MostWaiting => Volatile.Read(ref _mostWaiting);

    /// <summary>The delay of each answer. Several calls can wait at the same time.</summary>
    public TimeSpan Delay { get; set; }

    /// <summary>If true, nothing is answered, not even pings.</summary>
    public volatile bool IsSilent;

    /// <summary>The answer to calls without a defined one.</summary>
    public Func<RpcRequest, object?> Otherwise { get; set; } = _ => new BinaryValue();

    public ScriptedServer()
    {
        // The player has no clan.
        On("getClan", (object?)null);
        _listener.Start();
        _ = Accept();
    }

    public IEnumerable<string> CalledMethods => Calls.Select(call => call.MethodName);

    /// <summary>
    /// Defines the answer to a call. Null returns nothing, a <see cref="Failure"/> refuses the call, and <see cref="Nothing"/> sends no
    /// answer.
    /// </summary>
    public ScriptedServer On(string method, Func<RpcRequest, object?> answer)
    {
        _answers[method] = answer;
        return this;
    }

    public ScriptedServer On(string method, object? answer) => On(method, _ => answer);

    public static readonly object Nothing = new();

    public void Push(string listener, string name, params object?[] values)
    {
        var response = new EventResponse { ListenerName = listener, EventName = name };
        response.Params.AddRange(values.Select(Encode));
        SendMessage(new ResponseMessage { EventResponse = response });
    }

    public void Answer(RpcRequest call, object? value) =>
        SendMessage(
            new ResponseMessage
            {
                RpcResponse = new RpcResponse { Id = call.Id, Return = Encode(value) },
            }
        );

    public void SendMessage(IMessage message)
    {
        var frame = new ArrayBufferWriter<byte>();
        Frame.Write(frame, message);
        SendBytes(frame.WrittenSpan);
    }

    public void SendBytes(ReadOnlySpan<byte> bytes)
    {
        foreach (var line in _lines.Keys)
            Send(line, bytes);
    }

    /// <summary>Closes all connections. New ones are still accepted.</summary>
    public void Cut()
    {
        foreach (var line in _lines.Keys)
            line.Close();
    }

    public void Dispose()
    {
        _listener.Stop();
        Cut();
    }

    private static BinaryValue Encode(object? value) =>
        value switch
        {
            null => new BinaryValue { IsNull = true },
            BinaryValue encoded => encoded,
            _ => ProtoReflectionUtils.GetToBytesMethod(value.GetType()).ToBytes(value),
        };

    private async Task Accept()
    {
        try
        {
            while (true)
            {
                var line = await _listener.AcceptSocketAsync();
                line.NoDelay = true;
                _lines[line] = 0;
                Interlocked.Increment(ref _connections);
                _ = Task.Run(() => Serve(line));
            }
        }
        catch (Exception e) when (e is SocketException or ObjectDisposedException or InvalidOperationException) { }
    }

    private async Task Serve(Socket line)
    {
        try
        {
            await using var stream = new NetworkStream(line);
            var header = new byte[Frame.HeaderSize];
            while (true)
            {
                await stream.ReadExactlyAsync(header);
                var body = new byte[Frame.ReadHeader(header)];
                await stream.ReadExactlyAsync(body);
                if (body.Length == 1)
                    Interlocked.Increment(ref _pings);
                if (IsSilent)
                    continue;
                if (body.Length == 1)
                    Send(line, [0, 0, 0, 1, 1]);
                else
                    _ = Handle(line, RpcRequest.Parser.ParseFrom(body));
            }
        }
        catch (Exception e) when (e is IOException or SocketException or ObjectDisposedException) { }
        finally
        {
            _lines.TryRemove(line, out _);
        }
    }

    private async Task Handle(Socket line, RpcRequest call)
    {
        var enciphered = _enciphered.Contains(call.MethodName);
        if (enciphered)
            for (var i = 0; i < call.Params.Count; i++)
                call.Params[i] = _encryption.Decrypt(call.Params[i]);
        Calls.Enqueue(call);
        if (Delay > TimeSpan.Zero)
            await Wait();

        var result = (_answers.GetValueOrDefault(call.MethodName) ?? Otherwise)(call);
        if (result == Nothing)
            return;
        var response = new RpcResponse { Id = call.Id };
        if (result is Failure failure)
            response.Exception = failure;
        else
        {
            var value = Encode(result);
            response.Return = enciphered ? _encryption.Encrypt(value) : value;
        }
        var frame = new ArrayBufferWriter<byte>();
        Frame.Write(frame, new ResponseMessage { RpcResponse = response });
        Send(line, frame.WrittenSpan);
    }

    private async Task Wait()
    {
        lock (_lines)
            _mostWaiting = Math.Max(_mostWaiting, ++_waiting);
        await Task.Delay(Delay);
        lock (_lines)
            _waiting--;
    }

    private static void Send(Socket line, ReadOnlySpan<byte> bytes)
    {
        lock (line)
        {
            try
            {
                while (!bytes.IsEmpty)
                    bytes = bytes[line.Send(bytes)..];
            }
            catch (Exception e) when (e is SocketException or ObjectDisposedException) { }
        }
    }
}
