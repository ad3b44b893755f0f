/*
 * Posts batches of counters to the backend's HTTP port as a game client would, and checks the
 * stored values, the status codes and the effect on players who sign in meanwhile.
 * StartWithCounters supplies a Town whose counters really listen on a known port, since the tests
 * need that port for their own connections.
 */
using System.Diagnostics;
using System.Net;
using System.Net.Http.Json;
using System.Net.Sockets;
using System.Text;

namespace Korvanth.Zenk.Server.Tests;

public class CounterTests
{
    [Fact]
    public async Task Counters_add_up_or_replace_each_other_by_day()
    {
        using var town = StartWithCounters(out var port);
        using var http = new HttpClient();
        var address = $"http://127.0.0.1:{port}/push/{town.Server.Settings.MetricsProject}";
        Task<HttpResponseMessage> Push(string batch, string? to = null) =>
            http.PostAsync(to ?? address, new StringContent(batch, Encoding.UTF8, "application/json"));

        const string entry = """{"type":0,"category":"shop","event":"opened","count":2}""";
        Assert.Equal(HttpStatusCode.OK, (await Push($"[{entry},{entry}]")).StatusCode);
        Assert.Equal(
            HttpStatusCode.OK,
            (
                await Push(
                    """[{"type":1,"category":"frames","event":"low","count":7},{"type":1,"category":"frames","event":"low","count":5}]"""
                )
            ).StatusCode
        );
        Assert.Equal(HttpStatusCode.BadRequest, (await Push("nonsense")).StatusCode);
        Assert.Equal(HttpStatusCode.OK, (await Push("""[null,{"type":0}]""")).StatusCode);
        // An unknown project is refused, and its count of 2 must not be added to the shop counter
        // below.
        Assert.Equal(HttpStatusCode.Forbidden, (await Push($"[{entry}]", $"http://127.0.0.1:{port}/push/{Guid.NewGuid()}")).StatusCode);
        // The game sends its data in chunks, without a length.
        using var inPieces = await http.PostAsJsonAsync(
            address,
            new[]
            {
                new
                {
                    type = 0,
                    category = "shop",
                    @event = "opened",
                    count = 3,
                },
            }
        );
        Assert.Equal(HttpStatusCode.OK, inPieces.StatusCode);

        long Get(string category) => town.Server.Do(backend => backend.Db.Long($"SELECT value FROM counter WHERE category = {category}"));
        // Type 0 adds up: 2 + 2 from the first batch and 3 from the one in chunks make 7. Type 1
        // replaces, so the later 5 stands instead of 7.
        Assert.Equal((7, 5), (Get("shop"), Get("frames")));
    }

    [Fact]
    public void Half_sent_requests_do_not_delay_the_players()
    {
        using var town = StartWithCounters(out var port);
        // Measured before the load, as a yardstick for the speed of the machine.
        var calm = MeasureSignIn("ada");
        // Announces 5000 bytes but sends a single one, so the server has to wait for the rest.
        var request = $"POST /push/{town.Settings.MetricsProject} HTTP/1.1\r\nHost: 127.0.0.1\r\nContent-Length: 5000\r\n\r\n[";
        // If these were handled one after another at five seconds each, bo would wait up to 25
        // minutes.
        var open = Enumerable.Range(0, 300).Select(_ => new TcpClient("127.0.0.1", port)).ToArray();
        foreach (var line in open)
            line.GetStream().Write(Encoding.ASCII.GetBytes(request));

        // Each request may last five seconds.
        Assert.InRange(MeasureSignIn("bo"), TimeSpan.Zero, 3 * calm + TimeSpan.FromSeconds(5));
        foreach (var line in open)
            line.Dispose();

        TimeSpan MeasureSignIn(string name)
        {
            var start = Stopwatch.GetTimestamp();
            town.SignIn(name);
            return Stopwatch.GetElapsedTime(start);
        }
    }

    [Fact]
    public void If_another_program_uses_the_port_the_backend_runs_without_counters()
    {
        using var other = new TcpListener(IPAddress.Loopback, 0);
        other.Start();
        // The listener still holds this port, so the counters cannot start. The Town must come up
        // all the same and report 0 as its port.
        using var town = new Town(options => options with { AnalyticsPort = ((IPEndPoint)other.LocalEndpoint).Port });
        Assert.Equal(0, town.Server.MetricsPort);
    }

    /// <summary>The counters cannot choose a free port themselves, and another test may take it before them.</summary>
    private static Town StartWithCounters(out int port)
    {
        // Tries again with a new port until the counters have got theirs. The copy in free is
        // needed because a lambda cannot capture an out parameter.
        while (true)
        {
            var free = port = FindFreePort();
            var town = new Town(options => options with { AnalyticsPort = free });
            if (town.Server.MetricsPort == port)
                return town;
            town.Dispose();
        }
    }

    private static int FindFreePort()
    {
        // Port 0 lets the system choose. The port is released on return, so that the counters can
        // bind to it.
        using var listener = new TcpListener(IPAddress.Loopback, 0);
        listener.Start();
        return ((IPEndPoint)listener.LocalEndpoint).Port;
    }
}
