/*
 * Measures the time and the memory that posing ten animated characters takes in a frame. Run
 * builds them with Person, warms up with Step, and then repeats the same work with Move kept
 * outside of the stopwatch. The allocation count spans the whole measured loop, Move included, so
 * a new allocation in either method breaks the limit of 0 bytes.
 */
using System.Diagnostics;
using Korvanth.Workshop;

namespace Benchmarks;

/// <summary>Animating ten players who run and shoot.</summary>
public sealed class AnimatorBenchmark : IBenchmark
{
    private const int People = 10;
    private const float Frame = 1 / 60f;

    public string Name => "animator";

    public void Run(Results results)
    {
        using var app = new App(new AppOptions { DataFolder = TemporaryFolder.Create() });
        using var _ = app.Enter();
        Recipes.Open();
        var people = Enumerable.Range(0, People).Select(Person).ToArray();
        // The warm-up is long enough for the just-in-time compiler.
        for (int i = 0; i < BriefRun.Times(6000); i++)
        {
            // Takes the same path as the measured loop, so that its methods are compiled before
            // the first measurement.
            Step(people, i);
            if (i % 2000 == 0)
                Thread.Sleep(200);
        }

        // The list gets its full capacity before the allocation counter is read; growing later
        // would count as allocated memory.
        var times = new List<double>(3000);
        var allocated = GC.GetAllocatedBytesForCurrentThread();
        for (int i = 0; i < BriefRun.Times(3000); i++)
        {
            Move(people, i);
            var start = Stopwatch.GetTimestamp();
            foreach (var person in people)
                person.Pose(Frame);
            times.Add(Stopwatch.GetElapsedTime(start).TotalMicroseconds);
        }
        allocated = GC.GetAllocatedBytesForCurrentThread() - allocated;
        // Sorted after the last reading of the counter, so that the median can be taken by index.
        times.Sort();
        results.AtMost(30, "ten people posed, median", times[times.Count / 2], "us a frame");
        results.AlwaysAtMost(0, "allocated meanwhile", allocated, "bytes");
    }

    private static Animator Person(int number)
    {
        var person = new SceneObject($"Person{number}");
        person.Transform.Position = new(number, 0, 0);
        EngineObject.Clone(Assets.Load<SceneObject>("Player/CharacterBones")!, person.Transform);
        var animator = person.AddComponent<Animator>();
        animator.Skeleton = Assets.Load<Skeleton>("Motion/Character");
        animator.Graph = Assets.Load<AnimatorGraph>("Motion/Body");
        animator.SetInt("WeaponNO", 46);
        animator.SetTrigger("TakeWeapon");
        return animator;
    }

    private static void Step(Animator[] people, int frame)
    {
        Move(people, frame);
        foreach (var person in people)
            person.Pose(Frame);
    }

    /// <summary>All of them run in circles and shoot sometimes.</summary>
    private static void Move(Animator[] people, int frame)
    {
        for (int i = 0; i < people.Length; i++)
        {
            // Person i is i radians ahead on the circle and moves i % 5 units a second: 0 and 5
            // stand still, 4 and 9 are the fastest.
            var (sin, cos) = MathF.SinCos(frame * 0.02f + i);
            people[i].Transform.Position += new Vector3(sin, 0, cos) * (i % 5 * Frame);
            // Each shoots once in 90 frames, 7 frames apart from the next: person 0 at frame 0,
            // person 1 at frame 83.
            if ((frame + i * 7) % 90 == 0)
                people[i].SetTrigger("Shoot");
        }
    }
}
