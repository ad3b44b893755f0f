using System.Text.Json;
using Korvanth.Zenk.Accounts;

namespace Korvanth.Zenk.Server;

/// <summary>The file <c>join.json</c> with the address and the keys of a backend, for players on other computers.</summary>
/// <param name="RoomsPort">0 for the default port.</param>
/// <param name="MetricsPort">0 if the backend does not accept metrics.</param>
public sealed record JoinFile(
    string Name,
    string Host,
    int Port,
    string Key,
    string Iv,
    int RoomsPort = 0,
    int MetricsPort = 0,
    Guid MetricsProject = default
)
{
    private static readonly JsonSerializerOptions _format = new() { WriteIndented = true };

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
}
