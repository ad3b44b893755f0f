using System.Diagnostics;
using Korvanth.Workshop;
using Korvanth.Workshop.Levels;

namespace Benchmarks;

/// <summary>Ray casts in Saltgate, and complete clients whose players walk there.</summary>
public sealed class PhysicsBenchmark : IBenchmark
{
    private static readonly int Clients = BriefRun.IsOn ? 2 : 10;
    private const int Walkers = 10;

    public string Name => "physics";

    public void Run(Results results)
    {
        using (var app = Start())
        using (app.Enter())
        {
            app.Step(1 / 60.0);
            var dice = new Random(1);
            var rays = Enumerable.Range(0, 4096).Select(_ => (Place(dice), Way(dice))).ToArray();
            results.AtMost(2, "a ray against the whole level", Time(200_000, i => Cast(rays[i & 4095])), "µs");
            results.AtMost(20, "20 hit boxes on, a ray, 20 off", HitBoxes(), "µs");
        }
        WalkTogether(results);
        Fall(results);
    }

    private static Vector3 Place(Random dice) => new(dice.NextSingle() * 60, 0.5f + dice.NextSingle() * 2, dice.NextSingle() * 60);

    private static Vector3 Way(Random dice) => new(dice.NextSingle() - 0.5f, (dice.NextSingle() - 0.5f) * 0.3f, dice.NextSingle() - 0.5f);

    private static void Cast((Vector3 From, Vector3 Way) ray) =>
        Physics.RayCast(ray.From, ray.Way, out _, 100, Physics.Mask("BulletLayer"));

    private static double Time(int count, Action<int> work)
    {
        count = BriefRun.Times(count);
        for (int i = 0; i < count / 10; i++)
            work(i);
        var watch = Stopwatch.StartNew();
        for (int i = 0; i < count; i++)
            work(i);
        return watch.Elapsed.TotalMicroseconds / count;
    }

    private static App Start()
    {
        var app = new App(new AppOptions { DataFolder = TemporaryFolder.Create(), Seed = 1 });
        using var _ = app.Enter();
        Recipes.Open();
        Scenes.Load("Levels/Saltgate", additive: false);
        for (int i = 0; i < 5; i++)
            app.Step(1 / 60.0);
        return app;
    }

    private static double HitBoxes()
    {
        var figure = new SceneObject("Figure");
        figure.Transform.Position = new(30, 5, 30);
        var boxes = new List<Collider>();
        var bone = figure.Transform;
        for (int i = 0; i < 20; i++)
        {
            var next = new SceneObject("Bone") { Layer = Physics.Layer("PlayerHitbox") };
            next.Transform.SetParent(i % 4 == 0 ? figure.Transform : bone, false);
            next.Transform.LocalPosition = new(0, 0.2f, 0);
            bone = next.Transform;
            var box = next.AddComponent<CapsuleCollider>();
            (box.Radius, box.Height) = (0.08f, 0.3f);
            box.Enabled = false;
            boxes.Add(box);
        }
        return Time(
            20_000,
            i =>
            {
                figure.Transform.Position = new(30 + i % 7 * 0.01f, 5, 30);
                foreach (var box in boxes)
                    box.Enabled = true;
                Physics.RayCast(new(30, 5.3f, 20), Vector3.UnitZ, out _, 50, Physics.Mask("PlayerHitbox"));
                foreach (var box in boxes)
                    box.Enabled = false;
            }
        );
    }

    /// <summary>Many clients at the same time, each in its own thread, like in a match with bots.</summary>
    private static void WalkTogether(Results results)
    {
        var frames = BriefRun.Times(600);
        var apps = Enumerable.Range(0, Clients).Select(_ => Start()).ToArray();
        var watch = Stopwatch.StartNew();
        var before = Process.GetCurrentProcess().TotalProcessorTime;
        var threads = apps.Select(app => new Thread(() => Walk(app, frames)) { IsBackground = true }).ToArray();
        foreach (var thread in threads)
            thread.Start();
        foreach (var thread in threads)
            thread.Join();
        var work = Process.GetCurrentProcess().TotalProcessorTime - before;
        results.AtLeast(60, $"{Clients} clients with {Walkers} walkers each: frames a second", frames / watch.Elapsed.TotalSeconds, "");
        results.Add("  processor time for a frame of one of them", work.TotalMicroseconds / frames / Clients, "µs");
        foreach (var app in apps)
            app.Dispose();
    }

    private static void Walk(App app, int frames)
    {
        using var _ = app.Enter();
        var walkers = new List<CharacterCapsule>();
        var places = Scenes.FindFirst<WayPoints>()!.Guide.Points;
        for (int i = 0; i < Walkers; i++)
        {
            var o = new SceneObject("Walker") { Layer = Physics.Layer("Player") };
            o.Transform.Position = places[i * 20];
            walkers.Add(o.AddComponent<CharacterCapsule>());
        }
        for (int frame = 0; frame < frames; frame++)
        {
            app.Step(1 / 60.0);
            for (int i = 0; i < Walkers; i++)
                walkers[i].Move(new(MathF.Sin(i + frame * 0.01f) * 0.08f, -0.005f, MathF.Cos(i + frame * 0.01f) * 0.08f));
        }
    }

    private static void Fall(Results results)
    {
        using var app = Start();
        using var _ = app.Enter();
        for (int figure = 0; figure < 5; figure++)
        {
            Body? above = null;
            for (int i = 0; i < 16; i++)
            {
                var o = new SceneObject("Limb") { Layer = Physics.Layer("Character") };
                o.Transform.Position = new(40 + figure * 3, 3 + i * 0.2f, 25);
                var shape = o.AddComponent<CapsuleCollider>();
                (shape.Radius, shape.Height) = (0.08f, 0.3f);
                var body = o.AddComponent<Body>();
                body.Mass = 5;
                if (above != null)
                    o.AddComponent<LimbJoint>().ConnectedBody = above;
                above = body;
            }
        }
        var worst = 0.0;
        // Wait until the first ones lie on the ground.
        for (int i = 0; i < 60; i++)
            app.Step(0.02);
        var watch = Stopwatch.StartNew();
        for (int i = 0; i < 100; i++)
        {
            var start = watch.Elapsed.TotalMilliseconds;
            app.Step(0.02);
            worst = Math.Max(worst, watch.Elapsed.TotalMilliseconds - start);
        }
        results.Add("a step with 5 falling figures of 16 limbs", watch.Elapsed.TotalMicroseconds / 100, "µs");
        results.Add("  the longest of them", worst * 1000, "µs");
    }
}
