using System.Net;
using Korvanth.Rooms.Links;

namespace Korvanth.Rooms.Server;

/// <summary>Runs a room service on its own thread, for clients in this process and others.</summary>
public sealed class RoomServerThread : IDisposable
{
    // Half of the longest additional delay of a message.
    private const int StepMs = 5;

    private readonly Thread _thread;
    private readonly ManualResetEventSlim _stop = new();

    /// <param name="address">The local address only accepts this computer, <see cref="IPAddress.Any"/> also accepts others.</param>
    public RoomServerThread(RoomServerOptions options, IPAddress address, int port)
    {
        Server = new RoomServer(options, TimeProvider.System);
        var overNetwork = new UdpListener(address, port);
        Port = overNetwork.Port;
        Server.Listen(overNetwork);
        Server.Listen(new LocalListener(TimeProvider.System, Port));
        _thread = new Thread(Run) { IsBackground = true, Name = "Rooms" };
        _thread.Start();
    }

    public RoomServer Server { get; }
    public int Port { get; }

    /// <summary>Notifies all clients, then stops.</summary>
    public void Dispose()
    {
        _stop.Set();
        _thread.Join();
        _stop.Dispose();
    }

    private void Run()
    {
        while (!_stop.Wait(StepMs))
            try
            {
                Server.Step();
            }
            catch (Exception failure)
            {
                EngineLog.Exception(failure, "room server");
            }
        Server.Close();
    }
}
