using System.Net;
using System.Net.Sockets;
using Korvanth.Rooms.Links;
using Korvanth.Rooms.Server;

namespace Korvanth.Vashmere.Photon;

/// <summary>
/// The room service is part of the game. The first window on a computer runs it, and others connect to it. When that window closes, the
/// next one that connects runs it.
/// </summary>
public static class EmbeddedRooms
{
    private static readonly PerApp<RoomServerOptions?> _options = new();
    private static readonly PerApp<RoomServerThread?> _running = new();
    private static readonly PerApp<Action?> _serve = new();
    private static readonly PerApp<int> _port = new(() => PhotonConstants.EuropePort);

    /// <summary>The port of this machine's room service.</summary>
    public static int Port
    {
        get => _port.Value;
        set => _port.Value = value;
    }

    /// <summary>
    /// Lets this client start the room service itself when it connects to its own machine and no service is running there.
    /// </summary>
    public static void Enable(RoomServerOptions options) => _options.Value = options with { AllowGuests = true };

    /// <summary>The same, with the caller's own way to start the service.</summary>
    public static void Enable(Action serve) => _serve.Value = serve;

    internal static void ServeIfNobodyDoes(string address, int port)
    {
        if (!IPAddress.TryParse(address, out var ip) || !IPAddress.IsLoopback(ip) || LocalListener.At(port) != null)
            return;
        _serve.Value?.Invoke();
        if (_options.Value is not { } options)
            return;
        try
        {
            _running.Value = new RoomServerThread(options, IPAddress.Loopback, port);
        }
        catch (SocketException)
        {
            // Another window uses the port, so the service is already running there.
        }
    }

    internal static void Close()
    {
        _running.Value?.Dispose();
        _running.Value = null;
    }
}
