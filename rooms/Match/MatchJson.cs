using System.Text.Encodings.Web;
using System.Text.Json;
using System.Text.Json.Serialization;

namespace Korvanth.Rooms.Match;

/// <summary>Records that clients read as JSON. Members keep their names.</summary>
internal static class MatchJson
{
    private static readonly JsonSerializerOptions _all = new() { Encoder = JavaScriptEncoder.UnsafeRelaxedJsonEscaping };
    private static readonly JsonSerializerOptions _given = new(_all) { DefaultIgnoreCondition = JsonIgnoreCondition.WhenWritingNull };

    public static string Write<T>(T record) => JsonSerializer.Serialize(record, _all);

    /// <summary>Members that are null are left out.</summary>
    public static string WriteGiven<T>(T record) => JsonSerializer.Serialize(record, _given);
}
