/*
 * Checks the order of hooks within a frame, the limits of game time, and what becomes of
 * exceptions and awaited code. Witness writes the hooks it overrides to a list that Calls joins
 * and empties, so an assertion sees just what ran since the last call. Early is a Witness with a
 * different place in the order, and Service marks where frame services receive and send. The tests
 * create a Client first and then drive frames through its Step.
 */
namespace Korvanth.Tests.Engine;

public class FrameTests
{
    private static readonly PerApp<List<string>> _calls = new(() => []);

    private static string Calls()
    {
        var calls = string.Join(' ', _calls.Value);
        _calls.Value.Clear();
        return calls;
    }

    private class Witness : Component
    {
        public bool Begets;
        public string? Fails;

        protected void Note(string hook)
        {
            _calls.Value.Add($"{Name}.{hook}");
            if (Fails == hook)
                throw new InvalidOperationException($"{hook} of {Name} fails");
        }

        protected internal override void OnCreated() => Note("Created");

        protected internal override void OnStarted() => Note("Started");

        protected internal override void OnPhysicsStep() => Note("Step");

        protected internal override void OnFrame()
        {
            Note("Frame");
            if (Begets)
                new SceneObject("New", typeof(Witness));
            Begets = false;
        }

        protected internal override void OnLateFrame() => Note("Late");
    }

    [HookOrder(-20)]
    private sealed class Early : Witness;

    private sealed class Service : IFrameService
    {
        public void Receive() => _calls.Value.Add("Receive");

        public void Send() => _calls.Value.Add("Send");
    }

    [Fact]
    public void New_components_start_in_the_next_frame_in_the_order_of_their_classes()
    {
        using var client = new Client();
        client.App.Add(new Service());
        new SceneObject("A", typeof(Witness)).GetComponent<Witness>()!.Begets = true;
        new SceneObject("B", typeof(Early));
        Assert.Equal("A.Created B.Created", Calls());
        client.App.Post(() => _calls.Value.Add("Posted"));
        client.Step(seconds: 0.02);
        // The 0.02 seconds are enough for one physics step. B precedes A although it was made
        // later, because its class has the order -20. New is created inside A's frame hook, but
        // gets no Started, Frame or Late before the next step.
        Assert.Equal("Receive Posted B.Started A.Started B.Step A.Step B.Frame A.Frame New.Created B.Late A.Late Send", Calls());
        client.Step(seconds: 0.001);
        Assert.Equal("Receive New.Started B.Frame A.Frame New.Frame B.Late A.Late New.Late Send", Calls());
    }

    [Fact]
    public void Game_time_skips_long_frames_and_never_stops_completely()
    {
        using var client = new Client();
        client.Step(seconds: 3);
        // A frame of 3 seconds advances game time by only 0.1, while the unscaled delta keeps the
        // full 3.
        Assert.Equal((0.1f, 3f, 0.1f), (Time.Delta, Time.UnscaledDelta, Time.Now));
        Time.Scale = 0;
        client.Step();
        Assert.True(Time.Delta is > 0 and < 1e-5f);
    }

    [Fact]
    public void An_exception_only_affects_its_component()
    {
        using var client = new Client();
        Assert.Throws<InvalidOperationException>(() => new SceneObject("Broken", typeof(Faulty)));
        Assert.True(SceneObject.Find("Broken") == null);
        Calls();

        var parent = new SceneObject("Parent");
        // While the parent is inactive its components are not created, which leaves time to set
        // Fails before SetActive triggers the failure.
        parent.SetActive(false);
        var bad = parent.AddComponent<Witness>();
        var good = parent.AddComponent<Early>();
        bad.Fails = "Created";
        client.Expect("Created of Parent fails");
        parent.SetActive(true);
        Assert.True(!bad.Enabled && good.Running);
        good.Fails = "Frame";
        client.Expect("[Parent (Early)] Frame of Parent fails");
        client.Expect("posted");
        client.App.Post(() => throw new InvalidOperationException("posted"));
        client.Step(seconds: 0.001);
        // Both components note Created, the bad one just before it throws. The rest comes from
        // Early: its failing Frame does not cost it the Late hook, and the disabled Witness stays
        // silent.
        Assert.Equal("Parent.Created Parent.Created Parent.Started Parent.Frame Parent.Late", Calls());
    }

    private sealed class Faulty : Component
    {
        protected internal override void OnCreated() => throw new InvalidOperationException("broken");
    }

    [Fact]
    public void Code_after_an_await_runs_on_the_main_thread_in_a_later_frame()
    {
        using var client = new Client();
        var thread = Environment.CurrentManagedThreadId;
        var seen = 0;
        async void Work()
        {
            await Task.CompletedTask;
            seen = 1;
            await Task.Run(() => App.Current.DataFolder);
            seen = Environment.CurrentManagedThreadId == thread && ReferenceEquals(App.Current, client.App) ? 2 : -1;
            throw new InvalidOperationException("forgotten");
        }
        Work();
        // Awaiting a finished task continues synchronously, so Work has already passed its first
        // await here.
        Assert.Equal(1, seen);
        client.Expect("forgotten");
        Patience.Until(() => seen != 1, () => client.Step());
        // An exception that leaves an async void method is posted to its synchronization context,
        // so it can take one more frame to surface.
        client.Step();
        Assert.Equal(2, seen);
    }
}
