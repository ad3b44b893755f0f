namespace Korvanth.Vashmere.Matchmaking;

/// <summary>The room server of a region.</summary>
public sealed class PhotonServer
{
    public string Dns = "";

    /// <summary>The code of the region, such as "ams". Rooms and settings store it.</summary>
    public string Location = "";
    public string DisplayName = "";
    public string Ip = "";
    public bool Online;
    public bool Enabled;

    public PhotonServer() { }

    public PhotonServer(string location, string displayName, string dns, string ip) =>
        (Location, DisplayName, Dns, Ip) = (location, displayName, dns, ip);

    public bool IsValid => Location.Length > 0 && DisplayName.Length > 0 && Dns.Length > 0 && Ip.Length > 0;

    public override string ToString() => $"Dns: {Dns}, Location: {Location}, DisplayName: {DisplayName}, Ip: {Ip}";
}
