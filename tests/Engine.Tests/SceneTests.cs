/*
 * Loads small scenes from XML text and checks the order in which objects are created and
 * destroyed. Registry logs both events to _calls and remembers the latest instance in _instance,
 * which the tests use to see what a load has left behind. A load is requested first and carried
 * out by the next client.Step.
 */
namespace Korvanth.Tests.Engine;

public class SceneTests
{
    private static readonly PerApp<Registry?> _instance = new();
    private static readonly PerApp<List<string>> _calls = new(() => []);

    private sealed class Registry : Component
    {
        public Registry? Other;

        protected internal override void OnCreated()
        {
            _calls.Value.Add($"{SceneObject.Scene}.{Name} {(_instance.Value == null ? "alone" : "second")}");
            _instance.Value = this;
        }

        protected internal override void OnDestroyed()
        {
            _calls.Value.Add($"{Name} ends");
            // Creates an object during destruction on purpose; the test checks that it doesn't end
            // up in the new scene.
            new SceneObject("Echo of " + Name);
        }
    }

    private static readonly (string, string)[] _content =
    [
        (
            "Levels/Yard",
            """
            <Scene FogDensity="0.5">
              <Object Name="One"><Registry Other="#Two"/></Object>
              <Object Name="Two" Active="false"><Registry/></Object>
            </Scene>
            """
        ),
        ("Menu", """<Scene><Object Name="Menu"/></Scene>"""),
    ];

    [Fact]
    public void Loading_a_scene_first_destroys_the_old_one_and_takes_a_frame()
    {
        using var client = new Client(null, _content);
        var kept = new SceneObject("Kept");
        kept.KeepAcrossScenes();
        var lost = new SceneObject("Lost");
        for (int i = 0; i < 2; i++)
        {
            var load = Scenes.Load("Yard", additive: false);
            // In the second round Yard is still loaded from the first, so only round 0 can expect
            // it to be missing.
            Assert.False(load.IsDone || Scenes.IsLoaded("Yard") && i == 0);
            client.Step();
            Assert.True(load is { IsDone: true, Progress: 1 } && Scenes.IsLoaded("Yard") && lost == null && kept != null);
        }
        // Nothing resets _instance, so the second "alone" shows that a destroyed component
        // compares equal to null. Two is inactive and isn't logged, though One's reference to it
        // is set.
        Assert.Equal(["Yard.One alone", "One ends", "Yard.One alone"], _calls.Value);
        Assert.Equal(("Two", 0.5f), (_instance.Value!.Other!.Name, Scenes.Active.Surroundings.FogDensity));
        Assert.Null(Scenes.FindFirst<Transform>()!.GetComponent<Registry>()!.Transform.Find("Echo of One"));
        Assert.Null(SceneObject.Find("Echo of One"));
    }

    [Fact]
    public void Several_scenes_can_be_loaded_at_the_same_time()
    {
        using var client = new Client(null, _content);
        Scene? ended = null;
        Scenes.Unloaded += s => ended = s;
        Scenes.Load("Menu", additive: false);
        var yard = Scenes.LoadAsync("Levels/Yard", additive: true);
        // The client has a seed, so the number of frames must not depend on other threads.
        client.Step();
        Assert.True(yard.IsDone);
        // Yard was added to Menu, so Menu stays the active scene.
        Assert.Equal(("Menu", "Yard"), (Scenes.Active.Name, _instance.Value!.SceneObject.Scene.Name));
        // Unloads and reloads within one frame: the old scene must be reported as ended and the
        // new one be there.
        Scenes.Unload("Yard");
        Scenes.Load("Yard", additive: true);
        client.Step();
        Assert.True(ended!.Name == "Yard" && Scenes.IsLoaded("Yard"));
        // An unknown name throws at the call, not in a later frame.
        Assert.Contains("did you mean", Assert.Throws<ArgumentException>(() => Scenes.Load("Yart", false)).Message);
    }
}
