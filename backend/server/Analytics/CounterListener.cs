/*
 * Takes batches of counters by HTTP POST on the loopback address and adds them to one table row
 * per day, category and event. TryStart opens the port and starts the accepting loop, which hands
 * over each request without waiting for its answer. A request must carry the right key, get one of
 * four places and deliver its body in time. Its batch is then stored as one transaction through
 * the delegate, before the sender gets its OK.
 */
using System.Net;
using System.Text.Json;

namespace Korvanth.Zenk.Server.Analytics;

/// <summary>
/// Receives the metrics of the games on this computer over HTTP and stores them by day. If its port is in use the backend runs without it.
/// </summary>
internal sealed class CounterListener : IDisposable
{
    /// <summary>
    /// A body must stay below this: one of 16,384 bytes fills the buffer and is refused, one of
    /// 16,383 passes.
    /// </summary>
    private const int LargestBatch = 16 * 1024;
    private const int LongestName = 200;
    private const int MostNamesADay = 5000;
    private const int MostAtOnce = 4;
    private const long Day = 24L * 60 * 60 * 1000;

    /// <summary>For waiting and for reading.</summary>
    private static readonly TimeSpan _patience = TimeSpan.FromSeconds(5);

    private readonly Backend _backend;
    private readonly Func<Func<object?>, Task<object?>> _run;
    private readonly HttpListener _listener = new();
    private readonly SemaphoreSlim _places = new(MostAtOnce);

    public int Port { get; }

    private CounterListener(Backend backend, Func<Func<object?>, Task<object?>> run, int port)
    {
        (_backend, _run, Port) = (backend, run, port);
        _listener.Prefixes.Add($"http://{IPAddress.Loopback}:{port}/push/");
        _listener.Start();
        _ = Task.Run(Accept);
    }

    /// <param name="run">Runs a transaction on the world's thread.</param>
    public static CounterListener? TryStart(Backend backend, Func<Func<object?>, Task<object?>> run, int port)
    {
        try
        {
            return new CounterListener(backend, run, port);
        }
        catch (HttpListenerException e)
        {
            backend.Log(LogLevel.Warning, $"No counters are taken: port {port} is not free ({e.Message})");
            return null;
        }
    }

    public void Dispose() => _listener.Close();

    private async Task Accept()
    {
        // Closing the listener makes the pending wait throw, and this condition then ends the
        // loop.
        while (_listener.IsListening)
        {
            try
            {
                _ = Answer(await _listener.GetContextAsync());
            }
            catch (Exception e) when (e is HttpListenerException or ObjectDisposedException or IOException or InvalidOperationException) { }
        }
    }

    private async Task Answer(HttpListenerContext context)
    {
        var status =
            !HasKey(context.Request) ? HttpStatusCode.Forbidden
            : context.Request.HttpMethod == "POST" ? await Take(context.Request.InputStream)
            : HttpStatusCode.BadRequest;
        context.Response.StatusCode = (int)status;
        // The listener would wait for the rest of a refused request.
        context.Response.KeepAlive = status == HttpStatusCode.OK;
        context.Response.Close();
    }

    /// <summary>
    /// The key is the last segment of the path. With a slash after it, it no longer parses as a
    /// GUID and the request is refused.
    /// </summary>
    private bool HasKey(HttpListenerRequest request) =>
        Guid.TryParse(request.Url?.Segments[^1], out var key) && key == _backend.Settings.MetricsProject;

    /// <summary>Senders wait for one another, so that many or slow ones do not keep the backend from its players.</summary>
    private async Task<HttpStatusCode> Take(Stream input)
    {
        // Stands before the try, because a request that got no place must not release one.
        if (!await _places.WaitAsync(_patience))
            return HttpStatusCode.TooManyRequests;
        try
        {
            if (await Read(input) is not { } batch)
                return HttpStatusCode.BadRequest;
            // The place stays taken until the transaction has ended, so at most four batches wait
            // for the world's thread.
            await _run(() => Keep(batch));
            return HttpStatusCode.OK;
        }
        catch (Exception e) when (e is TimeoutException or IOException or HttpListenerException or ObjectDisposedException)
        {
            return HttpStatusCode.RequestTimeout;
        }
        finally
        {
            _places.Release();
        }
    }

    // The length of the request is unknown, so it is limited while reading.
    private static async Task<AnalyticsCounter[]?> Read(Stream input)
    {
        var body = new byte[LargestBatch];
        // Reads until the body ends or the buffer is full. A timeout throws, and Take turns that
        // into a status.
        var length = await input.ReadAtLeastAsync(body, body.Length, throwOnEndOfStream: false).AsTask().WaitAsync(_patience);
        if (length == body.Length)
            return null;
        try
        {
            return JsonSerializer.Deserialize<AnalyticsCounter[]>(body.AsSpan(0, length));
        }
        catch (JsonException)
        {
            return null;
        }
    }

    private object? Keep(AnalyticsCounter[] batch)
    {
        var (db, today) = (_backend.Db, _backend.World.Now / Day);
        var newNames = MostNamesADay - db.Long($"SELECT COUNT(*) FROM counter WHERE day = {today}");
        // The pattern also drops null entries and counters with a null category or event.
        foreach (var counter in batch.Where(counter => counter is { Category.Length: <= LongestName, Event.Length: <= LongestName }))
        {
            // Type 0 adds to the stored value, others replace it: with 7 stored and a count of 3,
            // the result is 10 or 3.
            var isKnown =
                db.Execute(
                    $"""
                    UPDATE counter SET value = {counter.Count} + CASE {counter.Type} WHEN 0 THEN value ELSE 0 END
                    WHERE day = {today} AND category = {counter.Category} AND event = {counter.Event}
                    """
                ) > 0;
            // Beyond the limit, only names already stored today are updated. With 4,999 rows, the
            // first new name is inserted and the second is dropped.
            if (!isKnown && newNames-- > 0)
                db.Execute($"INSERT INTO counter VALUES ({today}, {counter.Category}, {counter.Event}, {counter.Count})");
        }
        return null;
    }
}
