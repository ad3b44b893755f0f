using System.Security.Cryptography;
using System.Text.Json;

namespace Korvanth.Zenk.Server;

/// <summary>The file <c>backend.json</c>, made at the first start: the keys of this backend, and switches for whoever runs it.</summary>
public sealed record BackendSettings
{
    private static readonly JsonSerializerOptions _format = new() { WriteIndented = true };

    public string Name { get; init; } = "Vashmere";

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

    public static BackendSettings Load(string path)
    {
        if (File.Exists(path))
            return JsonSerializer.Deserialize<BackendSettings>(File.ReadAllText(path))
                ?? throw new InvalidDataException($"{path} holds no settings");
        var settings = new BackendSettings();
        // Half a file would lose the keys, and every client with them.
        File.WriteAllText(path + ".new", JsonSerializer.Serialize(settings, _format));
        File.Move(path + ".new", path, overwrite: true);
        return settings;
    }

    private static string RandomText(int length) =>
        RandomNumberGenerator.GetString("ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789", length);
}
