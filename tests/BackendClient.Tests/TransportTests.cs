/*
 * Checks the connection underneath the services: matching answers to calls, timeouts, lost
 * connections, pings, events and malformed data. The constructor connects a ClientService to a
 * ScriptedServer and creates an EchoRemoteService on it, whose three calls are declared at the
 * end. Calls block their thread until an answer, a timeout, a cancellation or the end of the
 * connection, so tests that need a waiting call run it in a task and wait until the server has
 * seen it. Events take the other direction, from Push through ClientService to a Listener, and are
 * held back while ProcessEvents is false.
 */
using System.Collections.Concurrent;
using System.Net;
using System.Net.Sockets;
using Google.Protobuf;
using Korvanth.RpcSupport;
using Korvanth.RpcSupport.Protobuf;
using Microsoft.Extensions.Time.Testing;
using static BackendClient.Tests.Eventually;
using Exception = System.Exception;
using Failure = Korvanth.RpcSupport.Protobuf.Exception;
using Text = Korvanth.RpcSupport.Protobuf.String;

namespace BackendClient.Tests;

public sealed class TransportTests : IDisposable
{
    private readonly ScriptedServer _server = new();
    private readonly ClientService _client = new();
    private readonly EchoRemoteService _echo;

    public TransportTests()
    {
        // The keys have to be set before the service is created, since Create fails without them.
        _client.SetKeys(ScriptedServer.Key, ScriptedServer.Iv);
        _client.Connect("127.0.0.1", _server.Port);
        // A connection is open before the server knows it.
        Patience.Until(() => _server.Connections == 1, () => { });
        _echo = _client.Create<EchoRemoteService>();
    }

    public void Dispose()
    {
        _client.Disconnect();
        _server.Dispose();
    }

    [Fact]
    public async Task Answers_in_another_order_reach_the_right_calls()
    {
        // The server records the calls but leaves them open, so that the test can answer them
        // itself.
        _server.On("echo", ScriptedServer.Nothing);
        // Echo blocks until its answer arrives, so each call gets a thread of its own; on the
        // thread pool, twenty blocked calls might start only slowly.
        var calls = Enumerable
            .Range(0, 20)
            .Select(i => Task.Factory.StartNew(() => _echo.Echo("call " + i, default), TaskCreationOptions.LongRunning))
            .ToArray();
        await Until(() => _server.Calls.Count == 20);

        // The last call is answered first, each with its own text. A client that matched answers
        // by their order would return call 19 for call 0.
        foreach (var call in _server.Calls.Reverse())
            _server.Answer(call, Text.Parser.ParseFrom(call.Params[0].One).Value);

        Assert.Equal(Enumerable.Range(0, 20).Select(i => "call " + i), await Task.WhenAll(calls));
        Assert.Equal(20, _server.Calls.Select(call => call.Id).Distinct().Count());
        // An answered call must leave the table of waiting ones, or it would grow with each
        // request.
        Assert.Equal(0, _client.ResponseQueueCount);
    }

    [Fact]
    public async Task A_call_fails_after_its_timeout_or_when_it_is_cancelled()
    {
        _server.On("echo", ScriptedServer.Nothing);
        _client.RequestTimeout = 200;
        var late = Assert.Throws<RequestTimeoutException>(() => _echo.Echo("?", default));
        Assert.Equal("EchoRemoteService.echo timeout 200", late.Message);

        // The limit is raised far above the 100 milliseconds of the token, so that only the
        // cancellation can end this call.
        _client.RequestTimeout = 10000;
        using var given = new CancellationTokenSource(100);
        await Assert.ThrowsAnyAsync<OperationCanceledException>(() => Task.Run(() => _echo.Echo("?", given.Token)));
    }

    [Fact]
    public async Task A_lost_connection_fails_all_open_calls_and_is_reported_once()
    {
        var causes = new ConcurrentQueue<DisconnectCause>();
        _client.ConnectionFailed += causes.Enqueue;
        _server.On("echo", ScriptedServer.Nothing);
        var waiting = Task.Run(() => _echo.Echo("?", default));
        // The call must have reached the server before the cut; otherwise it would fail for want
        // of a connection and not as an open call.
        await Until(() => !_server.Calls.IsEmpty);

        _server.Cut();

        await Assert.ThrowsAsync<ConnectionFailedException>(() => waiting);
        await Until(() => !causes.IsEmpty);
        // Leaves time for a second report, which Assert.Single would then notice.
        await Task.Delay(150);
        // The loss can be noticed in more than one way, so either cause is accepted.
        Assert.Contains(Assert.Single(causes), new[] { DisconnectCause.NetworkClosed, DisconnectCause.SocketClosed });
        Assert.Equal(ConnectionState.ConnectionFailed, _client.ConnectionState);
        Assert.Throws<ConnectionFailedException>(() => _echo.Echo("?", default));
    }

    [Fact]
    public async Task A_call_ends_with_its_connection_even_if_the_client_reconnects_at_once()
    {
        _server.On("echo", ScriptedServer.Nothing);
        var waiting = Task.Run(() => _echo.Echo("?", default));
        await Until(() => !_server.Calls.IsEmpty);

        // Nothing waits between the two lines, so the new connection may be open before the old
        // call notices its end. That call must fail all the same and not wait for an answer on the
        // new connection.
        _client.Disconnect();
        _client.Connect("127.0.0.1", _server.Port);

        await Assert.ThrowsAsync<ConnectionFailedException>(() => waiting);
        _server.On("echo", "again");
        Assert.Equal("again", _echo.Echo("?", default));
    }

    [Fact]
    public async Task Disconnecting_cancels_an_attempt_to_connect_at_once()
    {
        // A server that accepts no connections and has a full queue.
        using var deaf = new Socket(AddressFamily.InterNetwork, SocketType.Stream, ProtocolType.Tcp);
        // Port 0 lets the system choose a free one, which is read back below.
        deaf.Bind(new IPEndPoint(IPAddress.Loopback, 0));
        deaf.Listen(0);
        var port = ((IPEndPoint)deaf.LocalEndPoint!).Port;
        // These clients fill the queue of the listening socket, so that one further attempt stays
        // pending and is neither accepted nor refused.
        var queue = Enumerable.Range(0, 4).Select(_ => new TcpClient()).ToArray();
        foreach (var waiting in queue)
            _ = waiting.ConnectAsync(IPAddress.Loopback, port);
        await Task.Delay(100);

        // Without a limit on the time, only End can finish the attempt.
        var client = new ClientService { ConnectionTimeout = int.MaxValue };
        var attempt = Task.Run(() => client.Connect("127.0.0.1", port));
        await Task.Delay(100);
        client.End();
        await Assert.ThrowsAsync<ConnectionAbortedException>(() => attempt);
        // End is final, unlike Disconnect: even a server that does listen cannot be reached with
        // this client any more.
        Assert.Throws<ConnectionAbortedException>(() => client.Connect("127.0.0.1", _server.Port));
        foreach (var waiting in queue)
            waiting.Dispose();
    }

    [Fact]
    public void An_attempt_that_has_timed_out_reports_no_error_later()
    {
        var late = new ConcurrentQueue<string>();
        void Note(object? sender, UnobservedTaskExceptionEventArgs e) => late.Enqueue(e.Exception.ToString());
        // The event is static and covers the whole process, so the handler has to be removed again
        // below.
        TaskScheduler.UnobservedTaskException += Note;
        for (var i = 0; i < 20; i++)
            // Nobody listens on this port.
            Assert.ThrowsAny<Exception>(() => new ClientService { ConnectionTimeout = 0 }.Connect("127.0.0.1", 1));

        // First the abandoned attempts need time to fail. The runtime reports an unobserved
        // exception only when its task is finalised, so a collection has to be forced as well.
        Thread.Sleep(200);
        GC.Collect();
        GC.WaitForPendingFinalizers();
        TaskScheduler.UnobservedTaskException -= Note;
        // Tasks of other tests may end up here too, so only errors whose trace mentions
        // ClientService count.
        Assert.DoesNotContain(late, error => error.Contains(nameof(ClientService)));
    }

    [Fact]
    public async Task A_failing_listener_does_not_affect_the_others()
    {
        var heard = new TaskCompletionSource();
        // Added first, so that its exception comes before the second listener is called.
        _client.ConnectionFailed += _ => throw new InvalidOperationException("clumsy");
        _client.ConnectionFailed += _ => heard.SetResult();
        _server.Cut();
        await Until(() => heard.Task.IsCompleted);
    }

    [Fact]
    public async Task A_silent_server_is_disconnected_after_one_unanswered_ping()
    {
        var causes = new ConcurrentQueue<DisconnectCause>();
        // This clock moves only when the test advances it, so no test time is spent on real
        // timeouts.
        var clock = new FakeTimeProvider();
        using var client = new Disposable(new ClientService { Clock = clock });
        client.Service.ConnectionFailed += causes.Enqueue;
        client.Service.SetKeys(ScriptedServer.Key, ScriptedServer.Iv);
        client.Service.Connect("127.0.0.1", _server.Port);
        // One millisecond past the limit, so that the silence counts as too long.
        void Wait() => clock.Advance(TimeSpan.FromMilliseconds(client.Service.Timeout + 1));
        for (var pings = 1; pings <= 3; pings++)
        {
            Wait();
            await Until(() => _server.Pings == pings);
            // The answer to the ping comes before this one.
            client.Service.Create<EchoRemoteService>().Echo("?", default);
        }
        Assert.Equal(ConnectionState.Connected, client.Service.ConnectionState);

        _server.IsSilent = true;

        // The clock is advanced again and again, because one step makes the client send a ping and
        // only a further one shows that it went unanswered.
        Patience.Until(() => !causes.IsEmpty, Wait);
        Assert.Equal(DisconnectCause.ClientTimeout, Assert.Single(causes));
    }

    [Fact]
    public void A_failed_connection_names_the_address()
    {
        using var client = new Disposable(new ClientService());
        int port;
        // A server that has just been disposed leaves a port on which nobody listens.
        using (var gone = new ScriptedServer())
            port = gone.Port;
        var failure = Assert.Throws<ConnectionFailedException>(() => client.Service.Connect("127.0.0.1", port));
        Assert.Equal($"Can't connect to 127.0.0.1:{port}", failure.Message);
        Assert.Equal(ConnectionState.ConnectionFailed, client.Service.ConnectionState);

        // A failed attempt does not use up the client; it can connect again, here to a live
        // server.
        client.Service.Connect("127.0.0.1", _server.Port);
        Assert.Equal(ConnectionState.Connected, client.Service.ConnectionState);
    }

    public static TheoryData<string, bool> Nonsense =>
        new()
        {
            // Messages have four bytes for their length, followed by the content. True if the stream can still be read after the message.
            { "FFFFFFFF", false },
            { "7FFFFFFF", false },
            { "00000000", true },
            { "0000000107", true },
            { "00000003FFFFFF", true },
            { "000000020A00", true },
            { "000000023000", true },
            { "000000041A02FFFF", true },
        };

    [Theory]
    [MemberData(nameof(Nonsense))]
    public async Task Invalid_data_from_the_server_neither_blocks_nor_crashes_the_client(string bytes, bool survives)
    {
        _server.On("echo", "well");
        _server.SendBytes(Convert.FromHexString(bytes));
        // If the stream can still be read, the same connection has to carry the next call. If not,
        // the client must give up the connection by itself and not wait for more bytes.
        if (survives)
        {
            Assert.Equal("well", _echo.Echo("?", default));
            return;
        }
        await Until(() => _client.ConnectionState == ConnectionState.ConnectionFailed);
    }

    [Fact]
    public void An_answer_of_the_wrong_type_only_fails_its_call()
    {
        // These bytes cannot be parsed as a message. The error belongs to the caller, and the
        // connection stays usable, as the last call shows.
        _server.On("echo", new BinaryValue { One = ByteString.CopyFrom(0xFF, 0xFF) });
        Assert.Throws<InvalidProtocolBufferException>(() => _echo.Echo("?", default));
        _server.On("count", new BinaryValue { One = ByteString.CopyFrom(1, 2, 3) });
        Assert.ThrowsAny<Exception>(() => _echo.Count([1], default));
        _server.On("echo", "fine");
        Assert.Equal("fine", _echo.Echo("?", default));
    }

    [Fact]
    public void A_large_answer_arrives_completely()
    {
        // Far more than a single read from a socket delivers, so the answer has to be pieced
        // together. The small answer afterwards shows that no bytes were left over.
        var large = new string('x', 5_000_000);
        _server.On("echo", large);
        Assert.Equal(large, _echo.Echo("?", default));
        _server.On("echo", "small");
        Assert.Equal("small", _echo.Echo("?", default));
    }

    [Fact]
    public void An_error_code_becomes_its_exception()
    {
        // Numbers may have spaces around them, so " 12 " gives 12, while an unreadable or missing
        // one gives 0.
        _server.On(
            "echo",
            new Failure
            {
                Id = 7,
                Code = 404,
                Params =
                {
                    ["count"] = " 12 ",
                    ["bad"] = "abc",
                    ["yes"] = "True",
                },
            }
        );
        var known = Assert.Throws<RpcNotFoundException>(() => _echo.Echo("?", default));
        Assert.Equal("RpcException (Id: 7, Code: 404)", known.Message);
        Assert.Equal((12, 0, 0), (known.GetIntParameter("count"), known.GetIntParameter("bad"), known.GetIntParameter("none")));
        Assert.True(known.GetBoolParameter("yes"));

        _server.On("echo", new Failure { Code = 777 });
        // Assert.Throws accepts no derived type, so an unknown code must give the plain
        // RpcException and keep its number.
        Assert.Equal(777, Assert.Throws<RpcException>(() => _echo.Echo("?", default)).Code);
    }

    [Fact]
    public async Task Events_are_raised_in_order_once_they_can_be_processed()
    {
        var listener = new Listener();
        _client.AddEventListener(listener);
        _client.ProcessEvents = false;
        for (var i = 0; i < 100; i++)
            _server.Push("EchoListener", "onEcho", "event " + i, (byte)i);
        // Enough time for the events to arrive, so that the empty list shows that they are held
        // back.
        await Task.Delay(120);
        Assert.Empty(listener.Heard);

        _client.ProcessEvents = true;

        await Until(() => listener.Heard.Count == 100);
        Assert.Equal(Enumerable.Range(0, 100).Select(i => $"event {i} {i}"), listener.Heard);
    }

    [Fact]
    public async Task The_last_event_arrives_even_if_the_server_closes_the_connection_at_once()
    {
        // Counted with Interlocked, because the report may come on another thread.
        var failures = 0;
        _client.ConnectionFailed += _ => Interlocked.Increment(ref failures);
        for (var i = 1; i <= 10; i++)
        {
            // Listeners from earlier rounds stay registered, so each round looks only at its own.
            // The byte is the number of the round and tells the events apart.
            var listener = new Listener();
            _client.AddEventListener(listener);
            _client.ProcessEvents = false;
            _server.Push("EchoListener", "onEcho", "goodbye", (byte)i);
            await Task.Delay(20);
            // Processing is allowed just before the cut, so the waiting event and the end of the
            // connection compete. The event must have been raised by the time the failure is
            // reported.
            _client.ProcessEvents = true;
            _server.Cut();

            await Until(() => Volatile.Read(ref failures) == i);
            Assert.Equal($"goodbye {i}", Assert.Single(listener.Heard));
            _client.Connect("127.0.0.1", _server.Port);
            // The server counts all connections so far: one from the constructor and one for each
            // round.
            await Until(() => _server.Connections == i + 1);
        }
    }

    [Fact]
    public async Task An_unreadable_event_is_skipped()
    {
        var listener = new Listener();
        _client.AddEventListener(listener);
        // Four events that cannot be delivered: an argument is missing, an argument is unreadable,
        // the name differs in case, and the listener throws.
        _server.Push("EchoListener", "onEcho", "too few");
        _server.Push("EchoListener", "onEcho", new BinaryValue { One = ByteString.CopyFrom(0xFF) }, (byte)1);
        _server.Push("EchoListener", "OnEcho", "wrong case", (byte)1);
        _server.Push("EchoListener", "onEcho", "fail", (byte)1);
        _server.Push("EchoListener", "onEcho", "fine", (byte)1);
        // Events keep their order, so once the fifth is heard the four before it have been dealt
        // with.
        await Until(() => !listener.Heard.IsEmpty);
        Assert.Equal("fine 1", Assert.Single(listener.Heard));

        _client.RemoveEventListener(listener);
        _server.Push("EchoListener", "onEcho", "gone", (byte)1);
        await Task.Delay(120);
        Assert.Single(listener.Heard);
        // An object without an event listener interface is refused at once, as nothing could ever
        // be delivered to it.
        Assert.Throws<InvalidOperationException>(() => _client.AddEventListener(new object()));
    }

    [Fact]
    public void Encrypted_calls_need_keys()
    {
        // The handler reads the text in the clear, and the added mark proves that the answer comes
        // from it.
        _server.On("encryptedAuth", call => Text.Parser.ParseFrom(call.Params[0].One).Value + "!");
        Assert.Equal("psst!", _echo.EncryptedAuth("psst", default));
        var failure = Assert.ThrowsAny<Exception>(() => new ClientService().Create<EchoRemoteService>());
        // The error may arrive wrapped in another exception, so the inner one is examined if there
        // is one.
        Assert.Equal("Encryption service is not initialized", (failure.InnerException ?? failure).Message);
    }

    /// <summary>
    /// Lets a using statement disconnect a client even when an assertion fails.
    /// </summary>
    private sealed record Disposable(ClientService Service) : IDisposable
    {
        public void Dispose() => Service.Disconnect();
    }

    [EventListener("EchoListener")]
    private interface IEchoListener
    {
        [Event("onEcho")]
        void OnEcho(string text, byte number);
    }

    private sealed class Listener : IEchoListener
    {
        /// <summary>
        /// Concurrent, because events may arrive on another thread while the test reads.
        /// </summary>
        public readonly ConcurrentQueue<string> Heard = new();

        public void OnEcho(string text, byte number)
        {
            if (text == "fail")
                throw new InvalidOperationException(text);
            Heard.Enqueue($"{text} {number}");
        }
    }
}

/// <summary>
/// The names in the attributes are those that go over the wire, so they have to match what the
/// tests script with On, including upper and lower case.
/// </summary>
[RpcService("EchoRemoteService")]
public interface IEchoRemoteService
{
    [Rpc("echo")]
    string Echo(string text, CancellationToken ct);

    [Rpc("count")]
    int Count(int[] numbers, CancellationToken ct);

    [Rpc("encryptedAuth", Encryption = true)]
    string EncryptedAuth(string text, CancellationToken ct);
}

public sealed partial class EchoRemoteService(ClientService client) : RpcService(client), IEchoRemoteService;
