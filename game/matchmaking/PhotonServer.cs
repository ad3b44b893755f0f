namespace Korvanth.Vashmere.Matchmaking;

/// <summary>Where the rooms of one region are.</summary>
public sealed class PhotonServer
{
    public string Dns = "";

    /// <summary>By this code rooms and settings know the region.</summary>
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
