/*
 * Tests the tools that the other tests rely on: Client, which runs one player, and Bench, which
 * runs several with a server and a backend on a shared clock. The clock advances only when the
 * test asks for it, so hours can pass in a moment and a run can be repeated exactly. Code that
 * belongs to one client goes through Do, so that App.Current and Time refer to that client.
 */
namespace Korvanth.Tests.Engine;

public class BenchTests
{
    /// <summary>
    /// The sum depends on the number of frames and on the client's random numbers, so a difference
    /// in either shows up in it.
    /// </summary>
    private sealed class Dice : Component
    {
        public int Sum;

        protected internal override void OnFrame() => Sum += Rand.Range(0, 100);
    }

    private static int[] Play()
    {
        using var bench = new Bench(clients: 3);
        var turns = 0;
        bench.AddServer(() => turns++);
        foreach (var client in bench.Clients)
            client.Do(() => new SceneObject("Dice", typeof(Dice)));
        bench.Run(seconds: 2);
        // Two seconds of 60 steps each.
        Assert.Equal(120, turns);
        bench.Until(() => bench[2].Do(() => Time.Now) > 2.5f, seconds: 1);
        return [.. bench.Clients.Select(c => c.Find<Dice>()!.Sum)];
    }

    [Fact]
    public void Several_clients_share_a_clock_and_the_same_steps_give_the_same_result()
    {
        var first = Play();
        // Different sums show that the clients do not share one sequence of random numbers, and
        // the second run that these sequences do not vary between runs.
        Assert.Equal(3, first.Distinct().Count());
        Assert.Equal(first, Play());
    }

    [PictureFact]
    public void A_picture_of_a_client_or_a_part_of_it_can_be_saved()
    {
        using var client = new Client();
        var screen = new SceneObject("Screen", typeof(Canvas));
        var panel = new SceneObject("Panel", typeof(Button), typeof(Panel));
        panel.Transform.SetParent(screen.Transform, false);
        var rect = panel.GetComponent<CanvasRect>()!;
        rect.AnchorMin = rect.AnchorMax = new(0.5f);
        rect.SizeDelta = new(300, 150);
        (panel.GetComponent<Panel>()!.Color, panel.GetComponent<Panel>()!.TakesPointer) = (Color.Parse("#FF0000"), true);
        var clicks = 0;
        panel.GetComponent<Button>()!.Clicked += () => clicks++;
        client.Input.Click(rect);
        client.Step();
        Assert.Equal(1, clicks);
        var file = Path.Combine(client.App.DataFolder, "panel.png");
        Assert.True(client.SavePicture(file, rect));
        var picture = new Texture(1, 1);
        Assert.True(picture.Decode(File.ReadAllBytes(file), 1000));
        // The canvas has 1080 units on 720 pixels, so 300 by 150 units become 200 by 100 pixels.
        Assert.Equal((200, 100), (picture.Width, picture.Height));
        // The pixel in row 50 and column 100, the middle of the picture.
        Assert.True(picture.GetPixels()[50 * 200 + 100] is { R: > 0.9f, G: < 0.1f });
    }

    [Fact]
    public async Task A_bench_has_a_backend_and_rooms_that_know_its_players()
    {
        using var bench = new Bench();
        Assert.Null(await bench.Backend.MatchBackend.Authenticate("forged"));
        Assert.True(bench.Backend.Port > 0 && bench.RoomPort > 0);
        bench.Run(0.5);
    }

    [Fact]
    public void An_unexpected_error_fails_the_test()
    {
        // There is no using here, because Dispose is the call that has to throw.
        var client = new Client();
        EngineLog.Error("unheard of");
        Assert.ThrowsAny<Xunit.Sdk.XunitException>(client.Dispose);
    }

    [Fact]
    public async Task Delays_follow_the_client_clock()
    {
        using var bench = new Bench();
        var delay = bench[0].Do(() => Task.Delay(TimeSpan.FromHours(1), App.Current.Clock));
        bench.Run(1);
        Assert.False(delay.IsCompleted);
        // With frames of half an hour, 3600 seconds take two steps instead of 216,000.
        bench.FrameTime = 1800;
        bench.Run(3600);
        await delay;
    }
}
