using System.Text.Encodings.Web;
using System.Text.Json;
using System.Text.Json.Serialization;

namespace Korvanth.Rooms.Match;

/// <summary>Writes records that clients read as JSON. The names of members must not change.</summary>
internal static class MatchJson
{
    private static readonly JsonSerializerOptions _all = new() { Encoder = JavaScriptEncoder.UnsafeRelaxedJsonEscaping };
    private static readonly JsonSerializerOptions _given = new(_all) { DefaultIgnoreCondition = JsonIgnoreCondition.WhenWritingNull };

    public static string Write<T>(T record) => JsonSerializer.Serialize(record, _all);

    /// <summary>Leaves out members that are null.</summary>
    public static string WriteGiven<T>(T record) => JsonSerializer.Serialize(record, _given);
}
