using System.Diagnostics;
using Korvanth.Vashmere.Effects;
using Korvanth.Vashmere.Occlusion.Dynamic;
using Korvanth.Vashmere.Player;
using Korvanth.Vashmere.Weapons;
using Korvanth.Workshop;

namespace Benchmarks;

/// <summary>Many simultaneous shots in Saltgate, with their collisions, tracers and marks.</summary>
public sealed class ShotsBenchmark : IBenchmark
{
    private const int Players = 10;
    private const int Shots = 50;
    private static readonly int Frames = BriefRun.Times(300);

    private static readonly HitParameters _shot = new(60, 50, 100, 20, new Damage());

    public string Name => "shots";

    public void Run(Results results)
    {
        using var app = new App(new AppOptions { DataFolder = TemporaryFolder.Create(), Seed = 1 });
        using var _ = app.Enter();
        Recipes.Open();
        Quality.MaxLod = 3;
        Scenes.Load("Levels/Saltgate", additive: false);
        app.Step(1 / 60.0);
        WeaponManager.Instance.Init(WeaponResources.LoadParametersOfIds([WeaponId.Knife]), [], 0);
        PlayerManager.Instance.Init("Guard", new("Guard", "Harbour"), Players, "Raider", new("Raider", "Dust"), 0);
        var eye = new SceneObject("Eye", typeof(Camera), typeof(MainCamera), typeof(OcclusionCamera)) { Tag = "MainCamera" };
        eye.Transform.Position = new(40, 2, 24);
        EffectsInitializer.InitializeAll(eye.GetComponent<Camera>()!);
        var players = Enumerable.Range(0, Players).Select(i => Stand(new(38 + i % 5 * 2, 0, 26 + i / 5 * 3))).ToArray();
        app.Step(1 / 60.0);

        var made = Scenes.FindAll<ParticleEffect>(inactive: true).Length;
        var (watch, dice, firing, frame) = (new Stopwatch(), new Random(1), new List<double>(), new List<double>());
        for (var i = 0; i < Frames; i++)
        {
            watch.Restart();
            for (var shot = 0; shot < Shots; shot++)
                Fire(eye.Transform, players[dice.Next(Players)].Transform.Position, dice);
            firing.Add(watch.Elapsed.TotalMilliseconds);
            watch.Restart();
            app.Step(1 / 60.0);
            frame.Add(watch.Elapsed.TotalMilliseconds);
        }
        results.AtMost(2, $"{Shots} shots in one frame, median", Median(firing), "ms");
        results.AtMost(1, "  the frame that shows them, but for its drawing", Median(frame), "ms");
        results.AlwaysAtMost(
            0,
            $"effects made by {Shots * Frames:#,0} shots",
            Scenes.FindAll<ParticleEffect>(inactive: true).Length - made,
            ""
        );
    }

    private static PlayerController Stand(Vector3 place)
    {
        var player = PlayerManager.Instance.TakeFromPool("Ct_Harbour", place, Quaternion.Identity).GetComponent<PlayerController>()!;
        player.Occlusion.SetVisible(true);
        player.SetBodyEnabled(true);
        return player;
    }

    private static void Fire(Transform eye, Vector3 at, Random dice)
    {
        var target = at + new Vector3(dice.NextSingle() * 2 - 1, dice.NextSingle() * 2, dice.NextSingle() * 2 - 1);
        var hits = HitCaster.Cast(eye.Position, target - eye.Position, _shot);
        MuzzleFlashEmitter.Instance.Emit(MuzzleFlashType.RifleType1, eye, isFps: false);
        BulletTraceEmitter.Instance.Emit(eye.Position, hits.End, BulletTraceType.Rifle, true, false, 1);
        SurfaceImpactsEmitter.Instance.EmitImpacts(WeaponId.AKR, hits.SurfaceHits, ViewMode.TPS, 1);
    }

    private static double Median(List<double> values)
    {
        values.Sort();
        return values[values.Count / 2];
    }
}
