using System.Net;

namespace Korvanth.Zenk.Server.Accounts;

/// <summary>
/// Knows which addresses lead to this server. A sign-in code names the address to which its player has connected. If that is another server,
/// it has passed the code on to sign in here as its guest.
/// </summary>
internal static class OwnAddresses
{
    /// <param name="address">The host and the port.</param>
    /// <param name="joinHost">The host in the <c>join.json</c> of this server.</param>
    /// <param name="here">The end of the connection on this computer. Behind a router, that is its address at home.</param>
    public static bool Contain(string address, string joinHost, IPEndPoint here, IPAddress caller)
    {
        var colon = address.LastIndexOf(':');
        if (colon < 0)
            return false;
        var host = address[..colon];
        // A router can lead from any port to this server.
        if (Is(joinHost))
            return true;
        if (address[(colon + 1)..] != $"{here.Port}")
            return false;
        // Other homes have the same private addresses and names. There, they can lead to a hostile server.
        if (IPAddress.TryParse(host, out var ip))
            return ip.Equals(here.Address) && (!IsPrivate(ip) || IsPrivate(caller));
        if (Is("localhost"))
            return IPAddress.IsLoopback(caller);
        return IsPrivate(caller) && (Is(Dns.GetHostName()) || Is(Dns.GetHostName() + ".local"));

        bool Is(string name) => host.Equals(name, StringComparison.OrdinalIgnoreCase);
    }

    private static bool IsPrivate(IPAddress address) =>
        IPAddress.IsLoopback(address)
        || address.IsIPv6LinkLocal
        || address.IsIPv6UniqueLocal
        || address.GetAddressBytes()
            is [10, _, _, _]
                or [172, >= 16 and < 32, _, _]
                or [192, 168, _, _]
                or [169, 254, _, _]
                or [100, >= 64 and < 128, _, _];
}
