using System.Net;

namespace Korvanth.Rooms.Links;

/// <summary>Connects to a server in this process directly, otherwise through UDP.</summary>
public sealed class Dialer : IDialer
{
    public ILink Dial(string address, int port, int timeoutMs)
    {
        var isOwnMachine = address == "localhost" || IPAddress.TryParse(address, out var ip) && IPAddress.IsLoopback(ip);
        return isOwnMachine && LocalListener.At(port) is { } here
            ? here.Dial(address, port, timeoutMs)
            : new UdpEndpoint(timeoutMs, connected: null).Dial(address, port, timeoutMs);
    }
}
