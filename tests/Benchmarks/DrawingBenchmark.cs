using System.Diagnostics;
using Korvanth.Engine.Drawing;
using Korvanth.Workshop;
using Korvanth.Workshop.Levels;

namespace Benchmarks;

/// <summary>
/// Complete frames of a match in the yard of Saltgate, with nine other players and a weapon. Without a screen: <c>xvfb-run -a -s "-screen 0
/// 1280x720x24" dotnet run -c Release --project tests/Benchmarks drawing</c>.
/// </summary>
public sealed class DrawingBenchmark : IBenchmark
{
    private static readonly int Frames = BriefRun.Times(30);

    public string Name => "drawing";

    public void Run(Results results)
    {
        if (GraphicsDevice.Any is not { } device)
        {
            Console.WriteLine("There is no screen to draw for.");
            return;
        }
        using var app = new App(new AppOptions { DataFolder = TemporaryFolder.Create(), Seed = 1 });
        using var _ = app.Enter();
        Recipes.Open();
        Scenes.Load("Levels/Saltgate", additive: false);
        app.Step(1 / 60.0);
        var eye = Eye();
        for (int i = 0; i < 9; i++)
            Person(i, eye);
        Weapon(eye);

        var own = new double[BriefRun.Times(600)];
        for (int i = 0; i < own.Length; i++)
            own[i] = Time(() => app.Step(1 / 60.0));
        Array.Sort(own);
        results.AtMost(2, "all but drawing, nine animated people", own[own.Length / 2], "ms a frame");

        foreach (var level in Enum.GetValues<QualityLevel>().Reverse())
        {
            Quality.Level = level;
            var (median, allocated) = Draw(device, app);
            if (level == QualityLevel.Low && device.IsSoftware)
                results.AtMost(1000 / 30.0, $"a frame in quality {level}, median", median, "ms");
            else
                results.Add($"a frame in quality {level}, median", median, "ms");
            results.AlwaysAtMost(0, "  allocated", allocated, "bytes a frame");
        }
    }

    private static (double Median, long Allocated) Draw(GraphicsDevice device, App app)
    {
        var times = new double[Frames];
        long allocated = 0;
        device.Run(() =>
        {
            using var _ = app.Enter();
            DrawnWorld.Current.With(
                device,
                drawer =>
                {
                    // The first frames are slow, because textures are uploaded and shaders compiled.
                    for (int i = -10; i < Frames; i++)
                    {
                        var before = GC.GetAllocatedBytesForCurrentThread();
                        var start = Stopwatch.GetTimestamp();
                        drawer.DrawFrame();
                        device.Gl.Finish();
                        if (i < 0)
                            continue;
                        times[i] = Stopwatch.GetElapsedTime(start).TotalMilliseconds;
                        allocated += GC.GetAllocatedBytesForCurrentThread() - before;
                    }
                }
            );
        });
        Array.Sort(times);
        return (times[Frames / 2], allocated / Frames);
    }

    private static double Time(Action work)
    {
        var start = Stopwatch.GetTimestamp();
        work();
        return Stopwatch.GetElapsedTime(start).TotalMilliseconds;
    }

    private static Transform Eye()
    {
        var level = Assets.Load<Level>("Levels/Saltgate")!;
        var view = level.All<Korvanth.Workshop.Levels.Pieces.View>().First(v => v.Name == "match");
        var at = level.Ground(view);
        var eye = new SceneObject("Eye") { Tag = "MainCamera" }.AddComponent<Camera>();
        (eye.FieldOfView, eye.Mask) = (58, ~Physics.Mask("Fps"));
        eye.Transform.Position = at.Translation + new Vector3(0, view.High, 0);
        eye.Transform.EulerAngles = new(view.Pitch, MathF.Atan2(at.M31, at.M33) * Maths.RadToDeg, 0);
        return eye.Transform;
    }

    private static void Person(int number, Transform eye)
    {
        var ahead = eye.Forward;
        var right = eye.Right;
        var at = eye.Position + ahead * (7 + number % 3 * 4) + right * (number * 1.2f - 5);
        var person = EngineObject.Clone(Assets.Load<SceneObject>("Player/CharacterModel")!);
        person.Transform.Position = at with { Y = 0 };
        person.Transform.EulerAngles = new(0, number * 60, 0);
        var outfit = number % 2 == 0 ? "Guard/Harbour" : "Raider/Dust";
        var body = person.GetComponentInChildren<SkinnedRenderer>()!;
        body.Mesh = Mesh(1);
        body.CoarseMesh = Mesh(3);
        body.Material = Assets.Load<Material>($"Characters/{outfit}_Diffuse");
        var animator = person.AddComponent<Animator>();
        animator.Skeleton = Assets.Load<Skeleton>("Motion/Character");
        animator.Graph = Assets.Load<AnimatorGraph>("Motion/Body");
        animator.SetInt("WeaponNO", 46);
        animator.SetTrigger("TakeWeapon");

        Mesh Mesh(int level) =>
            Assets.Load<SceneObject>($"Characters/{outfit}/LOD{level}_{outfit.Split('/')[1]}")!.GetComponent<SkinnedRenderer>()!.Mesh!;
    }

    private static void Weapon(Transform eye)
    {
        var hands = new SceneObject("Hands").AddComponent<Camera>();
        (hands.Depth, hands.Clear, hands.Mask, hands.FieldOfView, hands.Near, hands.Far) = (
            1,
            ClearMode.Depth,
            Physics.Mask("Fps"),
            52,
            0.02f,
            10
        );
        hands.Transform.SetParent(eye, false);
        var weapon = EngineObject.Clone(Assets.Load<SceneObject>("Weapons/AKR/AKR_Model/L0_LOD0")!, hands.Transform);
        weapon.Transform.LocalPosition = new(0.16f, -0.17f, 0.42f);
        foreach (var renderer in weapon.GetComponentsInChildren<Renderer>())
            renderer.SceneObject.Layer = Physics.Layer("Fps");
    }
}
