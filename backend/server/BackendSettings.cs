using System.Security.Cryptography;
using System.Text.Json;
using Korvanth.Zenk.Accounts;

namespace Korvanth.Zenk.Server;

/// <summary>
/// The settings in <c>backend.json</c>: the keys of this backend and options for its operator. The file is created at the first start.
/// </summary>
public sealed record BackendSettings
{
    private static readonly JsonSerializerOptions _format = new() { WriteIndented = true };

    public string Name { get; init; } = "Vashmere";

    /// <summary>The name or address of this computer for other players, as in <c>join.json</c>. Empty to use its host name.</summary>
    public string Host { get; init; } = "";

    /// <summary>The keys for encrypted sign-ins, 16 characters each. Clients need the same ones.</summary>
    public string Key { get; init; } = RandomText(16);
    public string Iv { get; init; } = RandomText(16);

    /// <summary>The key of room servers.</summary>
    public string ApiKey { get; init; } = RandomText(32);
    public bool AllowRemoteRoomServers { get; init; }

    /// <summary>The key with which games send their metrics.</summary>
    public Guid MetricsProject { get; init; } = Guid.NewGuid();

    /// <summary>Accepts sign-ins with a plain token from this computer. For bots and developers.</summary>
    public bool AllowTokenSignIn { get; init; } = true;

    /// <summary>Medals, packs and passes are "free" or "off". Does not change <see cref="GoldPerDay"/>.</summary>
    public string Purchases { get; init; } = "free";

    /// <summary>The free gold for each day since a player's first sign-in. A case costs 100. 0 for none.</summary>
    public int GoldPerDay { get; init; } = 100;

    /// <summary>
    /// Bots fill the empty places of matches and ranked searches. Without them, a ranked match needs ten players. In the region for small
    /// ranked matches, two are enough.
    /// </summary>
    public bool Bots { get; init; } = true;

    /// <summary>The public ids of players who can edit challenges and see all of them.</summary>
    public string[] Testers { get; init; } = [];

    /// <summary>The address of a video about the season. Players can open it from the play page. Empty if there is none.</summary>
    public string SeasonVideo { get; init; } = "";

    /// <summary>Words that clan names must not contain.</summary>
    public string[] RestrictedWords { get; init; } = [];

    /// <summary>Banned players. Changes take effect while the backend is running.</summary>
    public Ban[] Bans { get; init; } = [];

    public static BackendSettings Load(string path, Func<BackendSettings> first)
    {
        if (!File.Exists(path))
            PrivateFile.Write(path, JsonSerializer.Serialize(first(), _format));
        try
        {
            return JsonSerializer.Deserialize<BackendSettings>(File.ReadAllText(path)) ?? throw new JsonException("It is empty.");
        }
        catch (JsonException e)
        {
            throw new InvalidDataException($"{path} can't be read: {e.Message}", e);
        }
    }

    private static string RandomText(int length) =>
        RandomNumberGenerator.GetString("ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789", length);
}

/// <param name="Uid">The public id of the player. Empty to ban a device.</param>
/// <param name="Device">The id of the device.</param>
/// <param name="Code">A code that the player can quote to the operator.</param>
public sealed record Ban(string Uid, DateTimeOffset Until, string Reason = "", int Code = 1, string Device = "");
