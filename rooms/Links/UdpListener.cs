using System.Collections.Concurrent;
using System.Net;
using System.Net.NetworkInformation;
using System.Net.Sockets;

namespace Korvanth.Rooms.Links;

/// <summary>Accepts connections over UDP.</summary>
public sealed class UdpListener : ILinkListener
{
    private readonly ConcurrentQueue<ILink> _waiting = [];
    private readonly UdpEndpoint _endpoint;

    /// <param name="address">The local address only accepts this computer, <see cref="IPAddress.Any"/> also accepts others.</param>
    /// <param name="port">0 selects any free port.</param>
    public UdpListener(IPAddress address, int port)
    {
        _endpoint = new UdpEndpoint(LocalListener.ServerTimeoutMs, _waiting.Enqueue);
        // Windows and macOS allow one server for this computer and one for others at the same port.
        var isTaken = port != 0 && IPGlobalProperties.GetIPGlobalProperties().GetActiveUdpListeners().Any(other => other.Port == port);
        if (isTaken || !_endpoint.Open(address, port))
            throw new SocketException((int)SocketError.AddressAlreadyInUse, $"UDP port {port} is taken.");
    }

    public int Port => _endpoint.Port;

    public bool Accept(out ILink link) => _waiting.TryDequeue(out link!);

    public void Close() => _endpoint.Close();
}
