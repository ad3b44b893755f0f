using System.Diagnostics;
using System.Text;

namespace Benchmarks;

/// <summary>Reading the text of a screen, copying its objects, and a frame in which nothing happens.</summary>
public sealed class ObjectsBenchmark : IBenchmark
{
    private const int Rows = 100;

    public string Name => "objects";

    public sealed class Row : Component
    {
        public string Title = "";
        public float Height = 48;
        public Vector3 Offset;
        public Color Tint = Color.White;
        public bool IsOpen;
        public RowPart[] Parts = [];
        public Transform? Icon;
        public Row? Next;

        protected internal override void OnFrame() => Height += 0;
    }

    public sealed class RowPart
    {
        public string Name = "";
        public float Width;
    }

    public void Run(Results results)
    {
        var folder = TemporaryFolder.Create();
        Directory.CreateDirectory(Path.Combine(folder, "content", "UI"));
        File.WriteAllText(Path.Combine(folder, "content", "UI", "List.xml"), Text());
        using var app = new App(new AppOptions { DataFolder = folder, ContentFolder = Path.Combine(folder, "content") });
        using var _ = app.Enter();
        Measure(results, app);
    }

    private static void Measure(Results results, App app)
    {
        var watch = Stopwatch.StartNew();
        var list = Assets.Load<SceneObject>("UI/List")!;
        results.Add($"first load of {Rows * 3} objects", watch.Elapsed.TotalMilliseconds, "ms");
        var loads = Median(
            30,
            () =>
            {
                Assets.Unload(list);
                list = Assets.Load<SceneObject>("UI/List")!;
            }
        );
        results.AtMost(20, "load one object and its component again", loads * 1e6 / (Rows * 3), "µs");
        var copies = Median(50, () => EngineObject.DestroyNow(EngineObject.Clone(list)));
        results.AtMost(4, "copy, begin and end one object and its component", copies * 1e6 / (Rows * 3), "µs");

        for (int i = 0; i < 10; i++)
            EngineObject.Clone(list);
        for (int i = 0; i < 100; i++)
            app.Step(1 / 60.0);
        var before = GC.GetAllocatedBytesForCurrentThread();
        for (int i = 0; i < 100; i++)
            app.Step(1 / 60.0);
        results.AlwaysAtMost(0, "memory a frame", (GC.GetAllocatedBytesForCurrentThread() - before) / 100.0, "bytes");
        results.AtMost(0.2, $"frame of {Rows * 10} components that do nothing", Median(300, () => app.Step(1 / 60.0)) * 1000, "ms");
    }

    private static double Median(int times, Action work)
    {
        times = BriefRun.Times(times);
        var seconds = new double[times];
        for (int i = 0; i < times; i++)
        {
            var start = Stopwatch.GetTimestamp();
            work();
            seconds[i] = Stopwatch.GetElapsedTime(start).TotalSeconds;
        }
        Array.Sort(seconds);
        return seconds[times / 2];
    }

    private static string Text()
    {
        var text = new StringBuilder("<Object Name=\"List\">\n");
        for (int i = 0; i < Rows; i++)
            text.Append(
                $"""
                <Object Name="Row{i}" Position="0 {i * 48} 0" Layer="Fps">
                  <Row Title="Number {i}" Height="40" Offset="1 2 3" Tint="#FF8800" Icon="#Row{i}/Icon" Next="#Row{(i + 1) % Rows}">
                    <Parts><Item Name="Left" Width="20"/><Item Name="Right" Width="30"/></Parts>
                  </Row>
                  <Object Name="Icon" Position="4 4 0"/>
                  <Object Name="Line" Active="false"/>
                </Object>

                """
            );
        return text.Append("</Object>").ToString();
    }
}
