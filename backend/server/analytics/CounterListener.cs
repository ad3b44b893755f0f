/*
 * Takes batches of counters by HTTP POST and adds them up per UTC day in the table counter.
 * TryStart opens the port and sets off the accept loop, which hands each request to a pool task of
 * its own. That task checks the key, reads and parses the body, and picks the status code. The
 * database belongs to the world's thread, so Keep only posts the write there and does not wait for
 * it.
 */
using System.Net;
using System.Text.Json;
using System.Text.Json.Serialization;

namespace Korvanth.Zenk.Server.Analytics;

/// <summary>Receives the game's metrics over HTTP and stores them by day. If its port is in use the backend runs without it.</summary>
internal sealed class CounterListener : IDisposable
{
    private const int LargestBatch = 64 * 1024;
    private const int LongestName = 200;
    private const long Day = 24L * 60 * 60 * 1000;

    private readonly Backend _backend;
    private readonly HttpListener _listener = new();

    public int Port { get; }

    private CounterListener(Backend backend, string address, int port)
    {
        (_backend, Port) = (backend, port);
        _listener.Prefixes.Add($"http://{address}:{port}/push/");
        // Throws when the port cannot be opened. The accept loop starts after it, so a failed
        // start leaves no loop behind.
        _listener.Start();
        _ = Task.Run(Accept);
    }

    public static CounterListener? TryStart(Backend backend, bool isLocal, int port)
    {
        try
        {
            return new CounterListener(backend, isLocal ? "127.0.0.1" : "*", port);
        }
        catch (HttpListenerException e)
        {
            backend.Log(LogLevel.Warning, $"No counters are taken: port {port} is not free ({e.Message})");
            return null;
        }
    }

    /// <summary>
    /// Closing makes the pending GetContextAsync throw and IsListening false, and that is how
    /// Accept ends.
    /// </summary>
    public void Dispose() => _listener.Close();

    private async Task Accept()
    {
        while (_listener.IsListening)
        {
            try
            {
                var context = await _listener.GetContextAsync();
                // A slow sender must not block others.
                _ = Task.Run(() => Answer(context));
            }
            catch (Exception e) when (e is HttpListenerException or ObjectDisposedException or IOException or InvalidOperationException) { }
        }
    }

    private void Answer(HttpListenerContext context)
    {
        context.Response.StatusCode = (int)(
            !HasKey(context.Request) ? HttpStatusCode.Forbidden
            : context.Request.HttpMethod == "POST" && Read(context.Request.InputStream) is { } batch ? Keep(batch)
            : HttpStatusCode.BadRequest
        );
        context.Response.Close();
    }

    /// <summary>
    /// The key is the last segment of the path, as in /push/key. A missing or malformed one does
    /// not parse and counts as wrong.
    /// </summary>
    private bool HasKey(HttpListenerRequest request) =>
        Guid.TryParse(request.Url?.Segments[^1], out var key) && key == _backend.Settings.MetricsProject;

    // The length of the request is unknown, so it is limited while reading.
    private static Counter[]? Read(Stream input)
    {
        var body = new byte[LargestBatch];
        var length = input.ReadAtLeast(body, body.Length, throwOnEndOfStream: false);
        // A full buffer means that the body has 65536 bytes or more, so the largest accepted batch
        // has 65535.
        if (length == body.Length)
            return null;
        try
        {
            return JsonSerializer.Deserialize<Counter[]>(body.AsSpan(0, length));
        }
        catch (JsonException)
        {
            return null;
        }
    }

    private HttpStatusCode Keep(Counter[] batch)
    {
        _backend.World.Post(() =>
            _backend.Attempt(() =>
            {
                // A counter with a missing or overlong name is skipped, and the rest of the batch
                // is kept. With 5 stored for the day, a count of 3 makes 8 for type 0 and 3 for
                // any other type.
                foreach (
                    var counter in batch.Where(counter => counter.Category?.Length <= LongestName && counter.Event?.Length <= LongestName)
                )
                    _backend.Db.Execute(
                        $"""
                        INSERT INTO counter VALUES ({_backend.World.Now / Day}, {counter.Category}, {counter.Event}, {counter.Count})
                        ON CONFLICT DO UPDATE SET value = {counter.Count} + CASE {counter.Type} WHEN 0 THEN value ELSE 0 END
                        """
                    );
            })
        );
        // Says that the batch was readable, not that it is already stored.
        return HttpStatusCode.OK;
    }

    /// <param name="Type">0 adds to the day's value, 1 replaces it.</param>
    private sealed record Counter(
        [property: JsonPropertyName("type")] int Type,
        [property: JsonPropertyName("category")] string? Category,
        [property: JsonPropertyName("event")] string? Event,
        [property: JsonPropertyName("count")] int Count
    );
}
