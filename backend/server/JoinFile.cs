using System.Net;
using System.Text.Json;
using System.Text.Json.Serialization;
using Korvanth.Zenk.Accounts;

namespace Korvanth.Zenk.Server;

/// <summary>The file <c>join.json</c> with the address and the keys of a backend, for players on other computers.</summary>
/// <param name="RoomsPort">0 for the default port.</param>
/// <param name="MetricsPort">0 if the backend does not accept metrics.</param>
/// <param name="Server">The public key of the backend. Null in files of older servers, with which nobody can sign in any more.</param>
/// <param name="HostSignature">The backend's signature of the host.</param>
/// <param name="HomeSignature">The backend's signature of its computer's name, which others in its home may enter as the host.</param>
public sealed record JoinFile(
    string Name,
    string Host,
    int Port,
    string Key,
    string Iv,
    int RoomsPort = 0,
    int MetricsPort = 0,
    Guid MetricsProject = default,
    byte[]? Server = null,
    string HostSignature = "",
    string HomeSignature = ""
)
{
    private static readonly JsonSerializerOptions _format = new() { WriteIndented = true };

    /// <summary>
    /// False if somebody else has changed the host. A hostile server could wait there, and sign in at the real one as its guest. At home, players
    /// may enter any address, because many routers don't lead back from the public one.
    /// </summary>
    [JsonIgnore]
    public bool IsHostGenuine => Server != null && (IsAtHome(Host) || IsSigned(HostSignature) || IsSigned(HomeSignature));

    private bool IsSigned(string signature) => AccountProof.IsSigned(WithoutCase(Host), signature, Server!);

    public static string Sign(string host, AccountKey server) => server.Sign(WithoutCase(host));

    private static string WithoutCase(string host) => host.ToLowerInvariant().TrimEnd('.');

    private static string In(string folder) => Path.Combine(folder, "join.json");

    /// <summary>Returns null if the file does not exist.</summary>
    public static JoinFile? Read(string folder)
    {
        if (!File.Exists(In(folder)))
            return null;
        try
        {
            return JsonSerializer.Deserialize<JoinFile>(File.ReadAllText(In(folder)));
        }
        catch (JsonException e)
        {
            throw new InvalidDataException($"{In(folder)} can't be read: {e.Message}", e);
        }
    }

    public void Write(string folder) => PrivateFile.Write(In(folder), JsonSerializer.Serialize(this, _format));

    private static bool IsAtHome(string host)
    {
        if (!IPAddress.TryParse(host, out var address))
        {
            // Names of computers are only known there. They have no dot, except for those of Macs.
            var name = host.EndsWith(".local", StringComparison.OrdinalIgnoreCase) ? host[..^".local".Length] : host;
            return name.All(letter => char.IsAsciiLetterOrDigit(letter) || letter is '-' or '_');
        }
        return IPAddress.IsLoopback(address)
            || address.IsIPv6LinkLocal
            || address.IsIPv6UniqueLocal
            || address.GetAddressBytes()
                is [10, _, _, _]
                    or [172, >= 16 and < 32, _, _]
                    or [192, 168, _, _]
                    or [169, 254, _, _]
                    or [100, >= 64 and < 128, _, _];
    }
}
