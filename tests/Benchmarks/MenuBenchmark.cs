using Korvanth.Engine.Drawing;
using Korvanth.Vashmere.Main;
using Korvanth.Vashmere.Tests.Menu;
using Korvanth.Zenk.Inventory;

namespace Benchmarks;

/// <summary>
/// How fast the menu is for the player: the time from a click to the new page, the scrolling of the longest list, and no allocations while
/// nothing happens.
/// </summary>
public sealed class MenuBenchmark : IBenchmark
{
    private static readonly string[] _tabs = ["Inventory", "Profile", "Friends", "Clan", "Messages", "Settings", "Play"];
    private static readonly int Frames = BriefRun.Times(60);

    /// <summary>In canvas units a frame: two pages a second.</summary>
    private const float ScrollSpeed = 30;
    private static readonly int Items = BriefRun.Times(2000);

    private GraphicsDevice _device = null!;
    private Client _client = null!;

    public string Name => "menu";

    public void Run(Results results)
    {
        if (GraphicsDevice.Any is not { } device)
        {
            Console.WriteLine("There is no screen to draw for.");
            return;
        }
        var residents = new Residents("Ada");
        (_device, _client) = (device, residents[0]);
        FillInventory(residents);
        if (device.IsSoftware)
            _client.Do(() => Quality.Level = QualityLevel.Low);
        using var menu = new MenuBed(residents, 1);
        Settle(menu);
        foreach (var tab in _tabs)
        {
            var button = _client.Do(() => Scenes.FindFirst<Sidebar>()!.Transform.Find(tab)!.GetComponent<Button>()!);
            _client.Input.Click(button);
            // A click happens when the button is released.
            results.AtMost(200, $"{tab}: from the click to its page", Frame() + Frame(), "ms");
            Settle(menu);
            var times = Enumerable.Range(0, Frames).Select(_ => Frame()).Order().ToArray();
            results.AtMost(1000 / 60.0, "  a frame, median", times[Frames / 2], "ms");
            results.AlwaysAtMost(0, "  allocated while it stands still", AllocatedWhenStill(menu), "bytes");
            if (LongestList() is not { } list)
                continue;
            times = [.. Enumerable.Range(0, Frames).Select(i => Scroll(list, i)).Order()];
            results.AtMost(
                1000 / 60.0,
                $"  while a list of {list.Content.Height:0} units scrolls, median",
                times[Frames / 2],
                "ms a frame"
            );
            results.Add("  the slowest", times[^1], "ms");
        }
    }

    private void FillInventory(Residents residents)
    {
        var player = residents.IdOf(0);
        residents.Backend.Do(backend =>
        {
            var kinds = backend.Catalogue.All.Where(item => item.IsTradable).ToArray();
            return Enumerable.Range(0, Items).Select(i => backend.Belongings.Give(player, kinds[i % kinds.Length].Id)).ToArray();
        });
        _client.Do(() => ZenkInventoryService.Instance!.Load());
    }

    /// <summary>Waits until the page has its data and all pictures are drawn.</summary>
    private void Settle(MenuBed menu)
    {
        for (var i = 0; i < BriefRun.Times(20); i++)
        {
            menu.Run(0.1);
            Frame();
        }
    }

    /// <summary>How long the frame and its picture take, in milliseconds.</summary>
    private double Frame()
    {
        var before = _client.Busy;
        _client.Step();
        var drawing = 0.0;
        _device.Run(() => drawing = ProcessorTime.OfDrawing(Draw));
        return (_client.Busy - before).TotalMilliseconds + drawing;
    }

    private void Draw()
    {
        _client.Do(() => DrawnWorld.Current.With(_device, drawer => drawer.DrawFrame()));
        _device.Gl.Finish();
    }

    private double Scroll(ScrollArea list, int frame)
    {
        _client.Do(() => list.Position = 1 - Math.Min(1, frame * ScrollSpeed / (list.Content.Height - list.CanvasRect.Height)));
        return Frame();
    }

    /// <summary>On a busy computer, the last data and pictures of a page may come late.</summary>
    private long AllocatedWhenStill(MenuBed menu)
    {
        var allocated = Allocated();
        for (var tries = 0; tries < 20 && allocated > 0; tries++)
        {
            Settle(menu);
            allocated = Allocated();
        }
        return allocated;
    }

    /// <summary>The bytes allocated by many frames, including their drawing.</summary>
    private long Allocated()
    {
        var still = BriefRun.Times(300);
        var step = _client.Do(() =>
        {
            var before = GC.GetAllocatedBytesForCurrentThread();
            _client.Step(still);
            return GC.GetAllocatedBytesForCurrentThread() - before;
        });
        long drawing = 0;
        _device.Run(() =>
            _client.Do(() =>
                DrawnWorld.Current.With(
                    _device,
                    drawer =>
                    {
                        drawer.DrawFrame();
                        var before = GC.GetAllocatedBytesForCurrentThread();
                        for (var i = 0; i < still; i++)
                            drawer.DrawFrame();
                        drawing = GC.GetAllocatedBytesForCurrentThread() - before;
                    }
                )
            )
        );
        return step + drawing;
    }

    private ScrollArea? LongestList() =>
        _client.Do(() =>
            Scenes.FindAll<ScrollArea>().Where(list => list.Content.Height > list.CanvasRect.Height).MaxBy(list => list.Content.Height)
        );
}
