using System.Net;
using Korvanth.Rooms;
using Korvanth.Rooms.Links;
using Korvanth.Rooms.Server;
using Microsoft.Extensions.Time.Testing;

namespace Korvanth.Tests;

/// <summary>A room server with any number of clients. Time only passes in steps, so the same seed and steps give the same run.</summary>
public sealed class RoomTestBed : IDisposable
{
    private const int StepMs = 10;

    private readonly FakeTimeProvider? _hand;
    private readonly List<RoomClient> _clients = [];
    private readonly ILinkListener _listener;

    /// <param name="overUdp">Use real sockets and real time.</param>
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

    /// <summary>The listener for connections within this process. New connections get its current conditions.</summary>
    public LocalListener Local { get; }

    /// <summary>Everything that the clients have sent. Null over UDP.</summary>
    public Recording? Recorded => _listener as Recording;

    /// <summary>Raised in each step between receiving and sending, like a frame of the game.</summary>
    public event Action? Frame;

    /// <summary>Adds a client, which is not connected yet.</summary>
    public RoomClient Add(IRoomHost host)
    {
        var client = new RoomClient(host, Clock, _hand == null ? null : Local);
        _clients.Add(client);
        return client;
    }

    public bool Connect(RoomClient client) => client.Connect("127.0.0.1", _listener.Port, "1.0");

    /// <summary>Simulates the crash of a client's process. Its connection stays open but silent.</summary>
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

    /// <summary>Runs steps until a condition is true.</summary>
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
