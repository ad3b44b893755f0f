using System.Collections.Concurrent;
using System.Net.Http.Json;
using System.Text.Encodings.Web;
using System.Text.Json;
using Korvanth.Base;
using Korvanth.RpcSupport;
using Korvanth.Zenk.Api;

namespace Korvanth.Zenk.Analytics;

/// <summary>
/// Sends analytics events. They are queued on any thread and sent in small batches while the client is connected. Events that cannot be
/// delivered are dropped.
/// </summary>
public sealed class ZenkAnalytics : ZenkService<ZenkAnalytics>
{
    private const int BatchSize = 21;

    // Item names may contain any character. Only those that would break the text are escaped.
    private static readonly JsonSerializerOptions _json = new() { Encoder = JavaScriptEncoder.UnsafeRelaxedJsonEscaping };

    private readonly ConcurrentQueue<AnalyticEvent> _queue = new();
    private readonly HttpClient _httpClient = new();
    private bool _hasWarned;

    public ZenkAnalytics()
    {
        ZenkApi api = ZenkPlayerApi.IsInitialized ? ZenkPlayerApi.Instance : ZenkGameServerApi.Instance;
        api.AddJob(ProcessQueue);
    }

    /// <summary>Increases a counter.</summary>
    public void SendEventInc(string category, string name, int count) => _queue.Enqueue(new AnalyticEvent(category, name, count, true));

    /// <summary>Records a value.</summary>
    public void SendEventValue(string category, string name, int value) => _queue.Enqueue(new AnalyticEvent(category, name, value, false));

    public override void Load() { }

    public override void Destroy()
    {
        base.Destroy();
        _httpClient.Dispose();
    }

    private void ProcessQueue()
    {
        var batch = new List<AnalyticsCounter>();
        while (batch.Count < BatchSize && _queue.TryDequeue(out var next))
            batch.Add(new AnalyticsCounter(next.Increment ? 0 : 1, next.Category, next.Event, next.Value));
        // The server may change whenever the client reconnects.
        if (batch.Count > 0 && ZenkSettings.Instance is { Metrics: { } server, MetricsProject: var project })
            _ = Send(batch, server, project);
    }

    private async Task Send(List<AnalyticsCounter> batch, Uri server, Guid project)
    {
        try
        {
            // The path contains the key of the project and must not be logged.
            if (Logger.LogDebug)
                Logger.Debug($"POST {server} {JsonSerializer.Serialize(batch, _json)}");
            using var response = await _httpClient.PostAsJsonAsync(new Uri(server, $"push/{project}"), batch, _json);
            if (response.IsSuccessStatusCode)
                Logger.Debug($"{batch.Count} events were successfully sent!");
            else
                Logger.Error($"Failed to send {batch.Count} events! {response.StatusCode}: {response.ReasonPhrase}");
        }
        catch (Exception e)
        {
            // A game that closes does not wait for the last batch. If the server's port is closed, all batches fail.
            if (Instance != null && !Interlocked.Exchange(ref _hasWarned, true))
                EngineLog.Warning($"No metrics reach {server}: {e.Message}", ZenkEngineBridge.Tag);
        }
    }

    private sealed record AnalyticEvent(string Category, string Event, int Value, bool Increment);
}
