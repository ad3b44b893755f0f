using System.Text.Json;
using Korvanth.Zenk.Accounts;

namespace Korvanth.Zenk.Server;

/// <summary>The file <c>join.json</c>: how a game reaches a backend, with the keys that it shares with its players.</summary>
/// <param name="RoomsPort">0 for the usual one.</param>
public sealed record JoinFile(string Name, string Host, int Port, string Key, string Iv, int RoomsPort = 0)
{
    private static readonly JsonSerializerOptions _format = new() { WriteIndented = true };

    private static string In(string folder) => Path.Combine(folder, "join.json");

    /// <summary>Null where there is none.</summary>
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
}
