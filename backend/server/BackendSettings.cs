using System.Security.Cryptography;
using System.Text.Json;
using Korvanth.Zenk.Accounts;

namespace Korvanth.Zenk.Server;

/// <summary>The file <c>backend.json</c>, created at the first start: the keys of this backend, and switches for its operator.</summary>
public sealed record BackendSettings
{
    private static readonly JsonSerializerOptions _format = new() { WriteIndented = true };

    public string Name { get; init; } = "Vashmere";

    /// <summary>The name or address under which friends reach this machine; empty for the machine's own name.</summary>
    public string Host { get; init; } = "";

    /// <summary>The pair that enciphers sign-ins, 16 characters each. Clients need the same.</summary>
    public string Key { get; init; } = RandomText(16);
    public string Iv { get; init; } = RandomText(16);

    /// <summary>What a room server shows to be taken for one.</summary>
    public string ApiKey { get; init; } = RandomText(32);
    public bool AllowRemoteRoomServers { get; init; }

    /// <summary>Practice players and developers sign in with a plain token, from this machine only.</summary>
    public bool AllowTokenSignIn { get; init; } = true;

    /// <summary>"free" or "off".</summary>
    public string Purchases { get; init; } = "free";

    /// <summary>Public ids of the players who may change challenges and see all of them.</summary>
    public string[] Testers { get; init; } = [];

    /// <summary>Words that no clan may bear.</summary>
    public string[] RestrictedWords { get; init; } = [];

    /// <summary>Banned players. Additions take effect while the backend runs.</summary>
    public Ban[] Bans { get; init; } = [];

    public static BackendSettings Load(string path, Func<BackendSettings> first)
    {
        if (File.Exists(path))
            return JsonSerializer.Deserialize<BackendSettings>(File.ReadAllText(path))
                ?? throw new InvalidDataException($"{path} holds no settings");
        var settings = first();
        PrivateFile.Write(path, JsonSerializer.Serialize(settings, _format));
        return settings;
    }

    private static string RandomText(int length) =>
        RandomNumberGenerator.GetString("ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789", length);
}

/// <param name="Uid">The player's public id; empty for the ban of a device.</param>
/// <param name="Device">The device's id.</param>
/// <param name="Code">A number by which the player can ask about it.</param>
public sealed record Ban(string Uid, DateTimeOffset Until, string Reason = "", int Code = 1, string Device = "");
