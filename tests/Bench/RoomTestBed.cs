using System.Net;
using Korvanth.Rooms;
using Korvanth.Rooms.Links;
using Korvanth.Rooms.Server;
using Microsoft.Extensions.Time.Testing;

namespace Korvanth.Tests;

/// <summary>
/// A server and any number of clients in lock-step on a clock moved by hand: the same seed and steps give the same run. With
/// <paramref name="overUdp"/> they talk over real sockets, in real time.
/// </summary>
public sealed class RoomTestBed : IDisposable
{
    private const int StepMs = 10;

    private readonly FakeTimeProvider? _hand;
    private readonly List<RoomClient> _clients = [];
    private readonly ILinkListener _listener;

    public RoomTestBed(LinkConditions? conditions = null, RoomServerOptions? options = null, bool overUdp = false)
    {
        _hand = overUdp ? null : new FakeTimeProvider();
        Server = new RoomServer(options ?? new RoomServerOptions { AllowGuests = true }, Clock);
        Local = new LocalListener(Clock) { Conditions = conditions ?? LinkConditions.Clean };
        _listener = overUdp ? new UdpListener(IPAddress.Loopback, 0) : Recording.Of(Local);
        Server.Listen(_listener);
    }

    public TimeProvider Clock => _hand ?? TimeProvider.System;
    public RoomServer Server { get; private set; }

    /// <summary>Its conditions hold for the links that are dialled next.</summary>
    public LocalListener Local { get; }

    /// <summary>Everything that the clients have sent so far; not over UDP.</summary>
    public Recording? Recorded => _listener as Recording;

    /// <summary>Runs between taking in and sending, once a step: the frame of the game.</summary>
    public event Action? Frame;

    /// <summary>A client of this server, served in each step. It is not connected yet.</summary>
    public RoomClient Add(IRoomHost host)
    {
        var client = new RoomClient(host, Clock, _hand == null ? null : Local);
        _clients.Add(client);
        return client;
    }

    public bool Connect(RoomClient client) => client.Connect("127.0.0.1", _listener.Port, "1.0");

    /// <summary>The client's process is gone: nobody serves it any more, and its link says nothing.</summary>
    public void Kill(RoomClient client)
    {
        _clients.Remove(client);
        client.CutLink();
    }

    public void Advance(int milliseconds)
    {
        for (var passed = 0; passed < milliseconds; passed += StepMs)
        {
            if (_hand == null)
                Thread.Sleep(StepMs);
            else
                _hand.Advance(TimeSpan.FromMilliseconds(StepMs));
            foreach (var client in _clients)
                client.Service();
            Frame?.Invoke();
            foreach (var client in _clients)
                client.Flush();
            Server.Step();
        }
    }

    /// <summary>Goes on until something is so.</summary>
    public void Until(Func<bool> isSo, string what, int withinMs = 5000)
    {
        for (var passed = 0; !isSo(); passed += StepMs)
        {
            if (passed >= withinMs)
                throw new TimeoutException($"After {withinMs} ms still not: {what}");
            Advance(StepMs);
        }
    }

    public void Dispose()
    {
        foreach (var client in _clients)
            client.Disconnect();
        Server.Close();
    }
}
