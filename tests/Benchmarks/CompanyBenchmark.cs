using Korvanth.Engine.Drawing;
using Korvanth.Vashmere.Level;
using Korvanth.Vashmere.Player;
using Korvanth.Vashmere.Tools;
using Korvanth.Workshop;
using Korvanth.Workshop.Levels;
using View = Korvanth.Workshop.Levels.Pieces.View;

namespace Benchmarks;

/// <summary>
/// Ten players in Saltgate, each in a complete client, who run around at random. Measures how much the nine others cost the one with a
/// window. Each frame is drawn with and without them, so other programs don't affect the difference.
/// </summary>
public sealed class CompanyBenchmark : IBenchmark
{
    private static readonly int Players = BriefRun.IsOn ? 2 : 10;
    private static readonly int Seconds = BriefRun.Times(60);

    /// <summary>After this number of frames, players change their direction, and one frame is drawn.</summary>
    private const int Stride = 6;

    private static readonly Key[] _keys = [Key.W, Key.A, Key.S, Key.D, Key.Space, Key.LeftControl];

    public string Name => "company";

    public void Run(Results results)
    {
        if (GraphicsDevice.Any is not { } device)
        {
            Console.WriteLine("There is no screen to draw for.");
            return;
        }
        using var bench = Gather(Players, "Saltgate", device.IsSoftware ? QualityLevel.Low : null);

        var busy = bench.Clients.Skip(1).Sum(client => client.Busy.TotalSeconds);
        var frames = new List<(double Alone, double Added)>();
        var dice = new Random(1);
        for (var frame = 0; frame < Seconds * 60; frame += Stride)
        {
            RunAbout(bench[dice.Next(Players)], dice);
            for (var i = 0; i < Stride; i++)
                bench.Step();
            frames.Add(Compare(device, bench[0]));
        }
        busy = bench.Clients.Skip(1).Sum(client => client.Busy.TotalSeconds) - busy;
        results.AtMost(10, "of a core for each of the others", busy / Seconds / (Players - 1) * 100, "%");
        results.Add("drawing a frame alone, median", Median(frames.Select(f => f.Alone)), "ms");
        results.AtMost(3, "  what nine who run about add, median", Median(frames.Select(f => f.Added)), "ms");
        results.AtMost(3, "  in one frame of ten more than", frames.Select(f => f.Added).Order().ElementAt(frames.Count * 9 / 10), "ms");

        GatherBefore(bench);
        frames.Clear();
        for (var frame = 0; frame < BriefRun.Times(60); frame++)
        {
            bench.Step();
            frames.Add(Compare(device, bench[0]));
        }
        results.Add("drawing a frame alone in the yard, median", Median(frames.Select(f => f.Alone)), "ms");
        results.AtMost(3, "  what nine who stand close by add, median", Median(frames.Select(f => f.Added)), "ms");
    }

    /// <param name="quality">The quality of the first client's picture. Null for the game's own choice.</param>
    internal static Bench Gather(int players, string level, QualityLevel? quality)
    {
        var bench = new Bench(players);
        foreach (var client in bench.Clients)
            client.Do(() =>
            {
                Recipes.Open();
                // As on a computer for which this is the first level: its own settings are made for it, too.
                if (client == bench[0] && quality is { } wanted)
                    Quality.Settings.Pick(Quality.Settings.First = wanted);
                EmbeddedRooms.Port = bench.RoomPort;
                LevelTesting.Begin(LevelCatalog.GetLevel(level));
            });
        bench.Until(() => bench.Clients.All(client => HasAllPlayers(client, players)), 120);
        return bench;
    }

    private static bool HasAllPlayers(Client client, int players) =>
        client.Do(() => PlayerManager.HasInstance && PlayerManager.Instance.Players.Count == players);

    internal static void RunAbout(Client client, Random dice)
    {
        foreach (var key in _keys)
            if (dice.Next(key == Key.W ? 2 : 5) == 0)
                client.Input.Press(key);
            else
                client.Input.Release(key);
        client.Input.Move(dice.Next(-300, 300), 0);
    }

    /// <summary>Places the others in three rows in front of the first player.</summary>
    private static void GatherBefore(Bench bench)
    {
        var place = bench[0]
            .Do(() =>
            {
                var level = Assets.Load<Level>("Levels/Saltgate")!;
                return level.Ground(level.All<View>().First(view => view.Name == "match"));
            });
        for (var i = 0; i < Players; i++)
        {
            foreach (var key in _keys)
                bench[i].Input.Release(key);
            var at = i == 0 ? Vector3.Zero : new((i - 5) * 0.9f, 0, 4 + i % 3 * 2);
            var turn = MathF.Atan2(place.M31, place.M33) * Maths.RadToDeg;
            bench[i]
                .Do(() =>
                {
                    var player = PlayerManager.Instance.LocalPlayer!;
                    player.Transform.Position = Vector3.Transform(at, place) + new Vector3(0, 0.1f, 0);
                    var look = player.Aim.AimAngles;
                    player.ApplyInput(new() { Look = new(look.X, turn + i * 40 - look.Y) }, 1 / 60f);
                });
        }
        bench.Run(1.5);
    }

    private static (double Alone, double Added) Compare(GraphicsDevice device, Client client) =>
        client.Do(() =>
        {
            var others = PlayerManager
                .Instance.RemotePlayers.SelectMany(player => player.GetComponentsInChildren<Renderer>())
                .Where(renderer => renderer.Enabled)
                .ToArray();
            var with = Draw(device, client);
            foreach (var renderer in others)
                renderer.Enabled = false;
            var without = Draw(device, client);
            foreach (var renderer in others)
                renderer.Enabled = true;
            return (without, with - without);
        });

    /// <summary>The fastest of three tries, because other programs can only slow them down.</summary>
    internal static double Draw(GraphicsDevice device, Client client)
    {
        var best = double.MaxValue;
        device.Run(() =>
            client.Do(() =>
                DrawnWorld.Current.With(
                    device,
                    drawer =>
                    {
                        for (var i = 0; i < 3; i++)
                        {
                            var time = ProcessorTime.OfDrawing(() =>
                            {
                                drawer.DrawFrame();
                                device.Gl.Finish();
                            });
                            best = Math.Min(best, time);
                        }
                    }
                )
            )
        );
        return best;
    }

    internal static double Median(IEnumerable<double> times) => times.Order().ElementAt(times.Count() / 2);
}
