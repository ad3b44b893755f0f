/*
 * Checks what the client keeps at the backend: settings, which it only reads, files, which hold
 * the player's records, and counters, which it posts in batches over HTTP. Settings and files go
 * through a ScriptedServer, while the metrics tests open a local HttpListener and pass its address
 * to GameClient. Saving a file and sending counters go on in the background, so the tests poll
 * with Until before they look at the result. CloudKeyValueStorage is created anew for each access
 * and still sees earlier records, so its data lives outside the object.
 */
using System.Collections;
using System.Collections.Concurrent;
using System.Net;
using System.Text;
using Google.Protobuf;
using Korvanth.Zenk.Analytics;
using Korvanth.Zenk.Protobuf;
using Korvanth.Zenk.Settings;
using Korvanth.Zenk.Storage;
using static BackendClient.Tests.Eventually;
using Bytes = Korvanth.RpcSupport.Protobuf.ByteArray;
using Failure = Korvanth.RpcSupport.Protobuf.Exception;
using Text = Korvanth.RpcSupport.Protobuf.String;

namespace BackendClient.Tests;

/// <summary>What the client stores at the backend: settings, files and counters.</summary>
public sealed class StoresTests : IDisposable
{
    private readonly ScriptedServer _server = new ScriptedServer().On("encryptedAuth", new GoogleAuthResponse { Ticket = "T" });

    public void Dispose() => _server.Dispose();

    [Fact]
    public async Task Settings_are_replaced_as_a_whole_or_not_at_all()
    {
        _server.On(
            "getGameSettingsEncrypted",
            Settings(
                new GameSetting { Key = "limit", IntValue = 5 },
                new GameSetting { Key = "name", Value = "x" },
                new GameSetting { Key = "record", Value = """{"Level":7}""" }
            )
        );
        using var client = new GameClient(_server);
        await client.SignIn();
        client.Do(() =>
        {
            var settings = ZenkSettingsService.Instance!;
            // A setting that exists without a number gives 0 and not the fallback; only a missing
            // key gives the 9. So limit is 5, name is 0 and none is 9.
            Assert.Equal(
                (5, 0, 9),
                (settings.GetIntSetting("limit", 9), settings.GetIntSetting("name", 9), settings.GetIntSetting("none", 9))
            );
            Assert.Equal(("x", null), (settings.GetSetting("name"), settings.GetSetting("none")));
            Assert.Equal(7, settings.GetJsonSetting<Record>("record")!.Level);
            // The setting exists but holds no JSON text, which gives null and no exception.
            Assert.Null(settings.GetJsonSetting<Record>("limit"));
        });

        // A key that occurs twice makes the whole answer unusable. The reconnection fails, and the
        // settings loaded before must remain, so limit is still found.
        _server.On("getGameSettingsEncrypted", Settings(new GameSetting { Key = "twice" }, new GameSetting { Key = "twice" }));
        await Assert.ThrowsAsync<ArgumentException>(() => client.Reconnect());
        Assert.True(client.Do(() => ZenkSettingsService.Instance!.ContainsSetting("limit")));
    }

    [Fact]
    public async Task Records_are_stored_as_files_of_the_player()
    {
        // Plays the backend's disk: writeFile fills it and readAllFiles lists it again at the next
        // connection. It is concurrent because the server's handlers and the test both use it.
        var files = new ConcurrentDictionary<string, byte[]>();
        _server
            .On(
                "readAllFiles",
                _ => files.Select(file => new Storage { Filename = file.Key, File = ByteString.CopyFrom(file.Value) }).ToArray()
            )
            .On(
                "writeFile",
                call =>
                {
                    files[Text.Parser.ParseFrom(call.Params[0].One).Value] = Bytes.Parser.ParseFrom(call.Params[1].One).Value.ToByteArray();
                    return null;
                }
            )
            .On("readFile", "from the server"u8.ToArray());
        using var client = new GameClient(_server);
        await client.SignIn();

        client.Do(() => Step(new CloudKeyValueStorage().Save("play", new Record { Level = 3 })));
        // Running the routine to its end does not have to mean that the upload is done, so the key
        // is awaited before the stored file is examined.
        await Until(() => client.Do(() => new CloudKeyValueStorage().HasKey("play")));
        Assert.Equal("""{"Level":3}""", Encoding.UTF8.GetString(files["play"]));
        // The client loads all files again, so the level read next has made the whole trip to the
        // server and back.
        await client.Reconnect();
        Assert.Equal(3, client.Do(() => new CloudKeyValueStorage().Load<Record>("play")!.Level));

        // Saving null writes an empty file and does not delete it. An empty file then counts as no
        // record: HasKey is false and Load returns the default, here with level 1.
        await client.Do(() => new CloudKeyValueStorage().SaveAsync<Record>("play", null));
        Assert.Empty(files["play"]);
        Assert.False(client.Do(() => new CloudKeyValueStorage().HasKey("play")));
        Assert.Equal(1, client.Do(() => new CloudKeyValueStorage().Load("play", new Record { Level = 1 })!.Level));
        // This asks the server again and does not use the loaded copy, which is empty by now.
        Assert.Equal("from the server", await client.Do(() => ZenkStorageService.Instance!.LoadStringAsync("play")));
        // The script would answer any name with the same text, so the empty string shows that an
        // unknown file is not requested.
        Assert.Equal("", await client.Do(() => ZenkStorageService.Instance!.LoadStringAsync("unknown")));
    }

    [Fact]
    public async Task A_failed_upload_is_repeated_and_not_reported_as_saved()
    {
        var calls = 0;
        // Only the first upload is refused; the second one and later ones succeed.
        _server.On("writeFile", _ => ++calls == 1 ? new Failure { Code = 4001 } : null);
        using var client = new GameClient(_server);
        await client.SignIn();
        client.Do(() => Step(new CloudKeyValueStorage().Save("play", new Record())));
        await Until(() => client.Log.Any(line => line.Contains("Files play save failed")));
        Assert.DoesNotContain(client.Log, line => line.Contains("successfully saved"));
        // Nobody saves again here, so the key can only appear because the client repeats the
        // upload by itself. Two calls in total means that it stops after the success.
        await Until(() => client.Do(() => new CloudKeyValueStorage().HasKey("play")));
        Assert.Equal(2, calls);
    }

    [Fact]
    public async Task Counters_are_sent_in_batches_and_only_once()
    {
        using var metrics = Listen(out var address);
        var project = Guid.NewGuid();
        using var client = new GameClient(_server, settings => settings with { Metrics = new(address), MetricsProject = project });
        client.Do(() =>
        {
            // Quotes, a backslash and letters outside ASCII check the escaping and the encoding of
            // the body. With the 49 values from the loop there are 50 events.
            ZenkAnalytics.Instance!.SendEventInc("a \"b\" \\", "ключ", 1);
            for (var i = 1; i < 50; i++)
                ZenkAnalytics.Instance.SendEventValue("c", "e", -i);
        });
        await client.SignIn();

        var bodies = new List<string>();
        for (var i = 0; i < 3; i++)
        {
            var request = Eventually.Result(metrics.GetContextAsync());
            Assert.Equal($"/push/{project}", request.Request.Url!.AbsolutePath);
            bodies.Add(await new StreamReader(request.Request.InputStream, Encoding.UTF8).ReadToEndAsync());
            // The second batch is refused. It must not be sent again, because the server may have
            // counted it already.
            request.Response.StatusCode = i == 1 ? 500 : 200;
            request.Response.Close();
        }
        Assert.StartsWith(
            """[{"type":0,"category":"a \"b\" \\","event":"ключ","count":1},{"type":1,"category":"c","event":"e","count":-1},""",
            bodies.Single(b => b.Contains("ключ"))
        );
        // Each event has one type key, and splitting at it gives one piece more than there are
        // events, hence the subtraction.
        int[] sizes = [.. bodies.Select(body => body.Split("\"type\"").Length - 1)];
        // 8 + 21 + 21 = 50, so no event is missing or sent twice. The sizes are sorted because the
        // batches may arrive in any order.
        Assert.Equal([8, 21, 21], sizes.Order());
        await Until(() => client.Log.Any(line => line.Contains($"Failed to send {sizes[1]} events! InternalServerError")));
        // The project id is part of the request's path, so a logged address would give it away.
        Assert.DoesNotContain(client.Log, line => line.Contains(project.ToString()));
    }

    [Fact]
    public async Task A_closed_port_for_metrics_is_one_warning_and_no_error()
    {
        // Opening and closing a listener yields an address at which nobody answers.
        Listen(out var address).Close();
        using var client = new GameClient(_server, settings => settings with { Metrics = new(address) });
        client.Do(() =>
        {
            for (var i = 0; i < 100; i++)
                ZenkAnalytics.Instance!.SendEventInc("c", "e", 1);
        });
        await client.SignIn();
        // Several attempts have to fail first; after a single one, a warning that is repeated each
        // time would go unnoticed.
        await Until(() => client.Log.Count(line => line.Contains("POST")) >= 5);
        await Until(() => client.Log.Any(line => line.Contains("No metrics reach")));
        Assert.Single(client.Log, line => line.StartsWith("Warning") || line.StartsWith("Error"));
    }

    /// <summary>An HTTP server cannot choose a free port itself.</summary>
    private static HttpListener Listen(out string address)
    {
        while (true)
        {
            var listener = new HttpListener();
            // The upper bound is exclusive, so ports from 20000 to 59999 are tried until one is
            // free.
            address = $"http://127.0.0.1:{Random.Shared.Next(20000, 60000)}/";
            listener.Prefixes.Add(address);
            try
            {
                listener.Start();
                return listener;
            }
            catch (HttpListenerException)
            {
                // The port is in use.
            }
        }
    }

    private static GetGameSettingsResponse Settings(params GameSetting[] settings) => new() { GameSettings = { settings } };

    private static void Step(IEnumerator routine)
    {
        // Runs a coroutine to its end without waiting between the steps; the values it yields are
        // ignored.
        while (routine.MoveNext()) { }
    }

    private sealed class Record
    {
        public int Level;
    }
}
