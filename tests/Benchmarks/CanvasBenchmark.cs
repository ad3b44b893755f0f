/*
 * Measures two sample screens, each in an app of its own. Measure copies the screen, steps the app
 * until its pictures are finished, and then reports its quads, draw calls, layout time and
 * allocations. MeasurePicture adds the cost of drawing if there is a graphics device. Time uses
 * the real clock for work on one thread, while Effort counts the processor time of the whole
 * process.
 */
using System.Diagnostics;
using Korvanth.Engine.Drawing;
using Korvanth.Workshop;

namespace Benchmarks;

/// <summary>A full screen of the interface: its layout, its geometry and its drawing.</summary>
public sealed class CanvasBenchmark : IBenchmark
{
    public string Name => "canvas";

    public void Run(Results results)
    {
        foreach (var screen in new[] { "UI/Samples/InPlay", "UI/Samples/Home" })
            Measure(screen, results);
    }

    private static void Measure(string path, Results results)
    {
        using var app = new App(new AppOptions { DataFolder = TemporaryFolder.Create() });
        using var _ = app.Enter();
        Recipes.Open();
        var template = Assets.Load<SceneObject>(path)!;
        var name = path[(path.LastIndexOf('/') + 1)..];
        var screen = new SceneObject("Screen", typeof(Canvas));
        // Each run includes destroying the copy, so that no copies pile up. The one that is
        // measured later is made afterwards.
        var copying = Time(20, () => EngineObject.DestroyNow(EngineObject.Clone(template, screen.Transform)));
        EngineObject.Clone(template, screen.Transform);
        do
        {
            app.Step(1 / 60.0);
            Thread.Sleep(10);
        } while (!Recipes.FinishPictures());

        var batch = new QuadBatch();
        var canvases = DrawnWorld.Current.Canvases!;
        void Fill()
        {
            // The batch is reused, because the allocation check below also covers Fill.
            batch.Clear();
            canvases.Fill(batch, int.MinValue, int.MaxValue);
        }

        // Fills the batch once, since the next two results read its counts.
        Fill();
        // Four entries make a quad: a count of 4000 means 1000 quads.
        results.Add($"{name}: its parts", batch.Count / 4, "quads");
        results.AlwaysAtMost(30, $"{name}: drawn in", batch.Runs.Count, "calls");
        results.Add($"{name}: copied from its template", copying, "ms");
        results.AtMost(1, $"{name}: everything moved, laid out anew", Time(200, () => Layout.Rebuild(screen.CanvasRect)), "ms");
        results.AtMost(1, $"{name}: quads of a frame", Time(200, Fill), "ms");

        long before = 0;
        // The first 100 frames are a warm-up. The counter is read at frame 0, so the division by
        // 100 fits the frames after it.
        for (int i = -100; i < 100; i++)
        {
            if (i == 0)
                before = GC.GetAllocatedBytesForCurrentThread();
            app.Step(1 / 60.0);
            Fill();
        }
        results.AlwaysAtMost(0, $"{name}: allocated in a frame", (GC.GetAllocatedBytesForCurrentThread() - before) / 100, "bytes");
        MeasurePicture(app, name, results);
    }

    private static void MeasurePicture(App app, string name, Results results)
    {
        if (GraphicsDevice.Any is not { } device)
            return;
        device.Run(() =>
        {
            using var _ = app.Enter();
            DrawnWorld.Current.With(
                device,
                drawer =>
                {
                    void Draw()
                    {
                        drawer.DrawFrame();
                        // Waits until the commands are carried out; otherwise their work could
                        // fall outside of the measurement.
                        device.Gl.Finish();
                    }

                    // An empty frame only clears the screen. The interface is the difference to it.
                    Draw();
                    // Has to be measured before the canvas is switched off, since the second
                    // Effort gives the empty frame that is subtracted.
                    var full = Effort(60, Draw);
                    Scenes.FindFirst<Canvas>()!.SceneObject.SetActive(false);
                    results.AtMost(2, $"{name}: drawn at 1280 x 720", full - Effort(60, Draw), "ms");
                }
            );
        });
    }

    /// <summary>
    /// The time of a run if all cores were free. A software renderer uses all cores, so the real time would depend on other programs.
    /// </summary>
    private static double Effort(int runs, Action work)
    {
        runs = BriefRun.Times(runs);
        using var process = Process.GetCurrentProcess();
        var before = process.TotalProcessorTime;
        for (int i = 0; i < runs; i++)
            work();
        // Process keeps the values that it has read, so the new processor time needs a refresh.
        process.Refresh();
        // 4800 ms of processor time in 60 runs on 8 cores give 10 ms a run.
        return (process.TotalProcessorTime - before).TotalMilliseconds / runs / Environment.ProcessorCount;
    }

    /// <summary>One of the fastest runs, because other programs can only slow it down.</summary>
    private static double Time(int runs, Action work)
    {
        runs = BriefRun.Times(runs);
        var times = new double[runs];
        for (int i = 0; i < runs; i++)
        {
            long start = Stopwatch.GetTimestamp();
            work();
            times[i] = Stopwatch.GetElapsedTime(start).TotalMilliseconds;
        }
        Array.Sort(times);
        // Skips the fastest tenth: index 20 of 200 runs, index 2 of 20. With fewer than ten runs
        // it is the fastest.
        return times[runs / 10];
    }
}
