using System.Text.Json.Serialization;

namespace Korvanth.Zenk.Api;

/// <summary>An event that the game has counted for its developers.</summary>
/// <param name="Type">0 adds to the day's value, 1 replaces it.</param>
public sealed record AnalyticsCounter(
    [property: JsonPropertyName("type")] int Type,
    [property: JsonPropertyName("category")] string? Category,
    [property: JsonPropertyName("event")] string? Event,
    [property: JsonPropertyName("count")] int Count
);
