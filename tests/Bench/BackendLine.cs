using System.Buffers;
using System.Collections.Concurrent;
using System.Net;
using System.Net.Sockets;
using Google.Protobuf;
using Korvanth.RpcSupport;
using Korvanth.RpcSupport.Protobuf;
using Failure = Korvanth.RpcSupport.Protobuf.Exception;

namespace Korvanth.Tests;

/// <summary>The connections between clients and their backend. A test can cut and delay them, and let calls fail.</summary>
public sealed class BackendLine : IDisposable
{
    private readonly Func<int> _backendPort;
    private readonly TimeProvider _clock;
    private readonly ConcurrentDictionary<Socket, byte> _ends = new();

    // Keeps the port while the line is cut. The line of another test could get it otherwise, and clients would return to that backend.
    private readonly Socket _place = new(AddressFamily.InterNetwork, SocketType.Stream, ProtocolType.Tcp);
    private volatile TcpListener? _listener;

    /// <param name="backendPort">Read for each new connection, because the backend can restart with another port.</param>
    /// <param name="clock">The test's clock.</param>
    public BackendLine(Func<int> backendPort, TimeProvider clock)
    {
        (_backendPort, _clock) = (backendPort, clock);
        SharePort(_place);
        _place.Bind(new IPEndPoint(IPAddress.Loopback, 0));
        Port = ((IPEndPoint)_place.LocalEndPoint!).Port;
        Mend();
    }

    public int Port { get; }

    /// <summary>How much longer each call takes, on the test's clock.</summary>
    public TimeSpan Delay { get; set; }

    /// <summary>Returns the error code with which a method fails, or null to let the call through.</summary>
    public Func<string, int?> Refuse { get; set; } = _ => null;

    /// <summary>Returns true for a method whose answer is lost. The backend has done what was asked.</summary>
    public Func<string, bool> LoseAnswer { get; set; } = _ => false;

    /// <summary>The methods that were called, in order.</summary>
    public ConcurrentQueue<string> Calls { get; } = new();

    /// <summary>The number of calls without an answer.</summary>
    public int Pending => _pending.Count;

    /// <summary>The number of calls whose delay is not over. They need the test's clock to move.</summary>
    public int Delayed => _pending.Values.Count(call => call.IsDelayed);

    private readonly ConcurrentDictionary<string, Call> _pending = new();

    private sealed record Call(string Method, Socket Client)
    {
        public volatile bool IsDelayed;
    }

    /// <summary>Closes all connections and accepts no new ones.</summary>
    public void Cut()
    {
        _listener?.Stop();
        _listener = null;
        HangUp();
    }

    /// <summary>Closes all connections. Clients can connect again at once.</summary>
    public void HangUp()
    {
        foreach (var end in _ends.Keys)
            end.Close();
    }

    public void Mend()
    {
        if (_listener != null)
            return;
        _listener = new TcpListener(IPAddress.Loopback, Port);
        SharePort(_listener.Server);
        _listener.Start();
        // The connection can outlive the client that created it.
        _ = Task.Run(() => Accept(_listener));
    }

    public void Dispose()
    {
        Cut();
        _place.Dispose();
    }

    private static void SharePort(Socket socket) => socket.SetSocketOption(SocketOptionLevel.Socket, SocketOptionName.ReuseAddress, true);

    private async Task Accept(TcpListener listener)
    {
        try
        {
            while (true)
                _ = Task.Run(Join(listener, await listener.AcceptSocketAsync()));
        }
        catch (System.Exception e) when (e is SocketException or ObjectDisposedException or InvalidOperationException) { }
    }

    private Func<Task> Join(TcpListener listener, Socket client) =>
        async () =>
        {
            var backend = new Socket(AddressFamily.InterNetwork, SocketType.Stream, ProtocolType.Tcp) { NoDelay = true };
            client.NoDelay = true;
            _ends[client] = _ends[backend] = 0;
            // The line may have been cut while this connection was being accepted.
            if (_listener != listener)
                Close();
            try
            {
                await backend.ConnectAsync(IPAddress.Loopback, _backendPort());
                Task[] directions = [Task.Run(() => CarryCalls(client, backend)), Task.Run(() => CarryAnswers(backend, client))];
                await Task.WhenAny(directions);
                Close();
                await Task.WhenAll(directions);
            }
            catch (System.Exception e) when (e is SocketException or ObjectDisposedException) { }
            Close();
            // Nobody waits for these answers any more.
            foreach (var (id, call) in _pending)
                if (call.Client == client)
                    _pending.TryRemove(id, out _);

            void Close()
            {
                foreach (var end in (Socket[])[client, backend])
                {
                    _ends.TryRemove(end, out _);
                    end.Close();
                }
            }
        };

    private async Task CarryCalls(Socket client, Socket backend)
    {
        await foreach (var body in Read(client))
        {
            var call = body.Length > 1 ? RpcRequest.Parser.ParseFrom(body) : null;
            if (call != null)
            {
                Calls.Enqueue(call.MethodName);
                _pending[call.Id] = new(call.MethodName, client);
            }
            // Calls stay in order, but don't wait for each other.
            if (Delay > TimeSpan.Zero)
                PassLater(client, backend, body, call);
            else
                Pass(client, backend, body, call);
        }
    }

    private void PassLater(Socket client, Socket backend, byte[] body, RpcRequest? call)
    {
        var pending = call == null ? null : _pending.GetValueOrDefault(call.Id);
        pending?.IsDelayed = true;
        Task.Delay(Delay, _clock)
            .ContinueWith(
                _ =>
                {
                    pending?.IsDelayed = false;
                    Pass(client, backend, body, call);
                },
                TaskContinuationOptions.ExecuteSynchronously
            );
    }

    private void Pass(Socket client, Socket backend, byte[] body, RpcRequest? call)
    {
        if (call != null && Refuse(call.MethodName) is { } code)
        {
            var answer = new RpcResponse
            {
                Id = call.Id,
                Exception = new Failure { Code = code },
            };
            _pending.TryRemove(call.Id, out _);
            Write(client, new ResponseMessage { RpcResponse = answer }.ToByteArray());
        }
        else
            Write(backend, body);
    }

    private async Task CarryAnswers(Socket backend, Socket client)
    {
        await foreach (var body in Read(backend))
        {
            if (
                body.Length > 1
                && ResponseMessage.Parser.ParseFrom(body).RpcResponse is { } answer
                && _pending.TryRemove(answer.Id, out var call)
                && LoseAnswer(call.Method)
            )
                continue;
            Write(client, body);
        }
    }

    private static async IAsyncEnumerable<byte[]> Read(Socket from)
    {
        var header = new byte[Frame.HeaderSize];
        while (await Fill(from, header))
        {
            var body = new byte[Frame.ReadHeader(header)];
            if (!await Fill(from, body))
                yield break;
            yield return body;
        }
    }

    private static async Task<bool> Fill(Socket from, Memory<byte> buffer)
    {
        try
        {
            while (!buffer.IsEmpty)
            {
                var received = await from.ReceiveAsync(buffer);
                if (received == 0)
                    return false;
                buffer = buffer[received..];
            }
            return true;
        }
        catch (System.Exception e) when (e is SocketException or ObjectDisposedException)
        {
            return false;
        }
    }

    private static void Write(Socket to, byte[] body)
    {
        var frame = new ArrayBufferWriter<byte>(Frame.HeaderSize + body.Length);
        Frame.Write(frame, body);
        lock (to)
        {
            try
            {
                for (var rest = frame.WrittenSpan; !rest.IsEmpty; )
                    rest = rest[to.Send(rest)..];
            }
            catch (System.Exception e) when (e is SocketException or ObjectDisposedException) { }
        }
    }
}
