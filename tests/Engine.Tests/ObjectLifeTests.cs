namespace Korvanth.Tests.Engine;

public class ObjectLifeTests
{
    private static readonly PerApp<List<string>> _calls = new(() => []);

    private sealed class Witness : Component
    {
        private void Note(string hook) => _calls.Value.Add($"{Name}.{hook}");

        protected internal override void OnCreated() => Note("Created");

        protected internal override void OnEnabled() => Note("Enabled");

        protected internal override void OnStarted() => Note("Started");

        protected internal override void OnFrame() => Note("Frame");

        protected internal override void OnDisabled() => Note("Disabled");

        protected internal override void OnDestroyed() => Note("Destroyed");
    }

    private static string Calls()
    {
        var calls = string.Join(' ', _calls.Value);
        _calls.Value.Clear();
        return calls;
    }

    [Fact]
    public void A_tree_is_created_when_it_is_switched_on_and_ends_parents_first()
    {
        using var client = new Client();
        var parent = new SceneObject("A");
        parent.SetActive(false);
        var child = new SceneObject("B", typeof(Witness));
        Assert.Equal("B.Created B.Enabled", Calls());
        child.Transform.SetParent(parent.Transform, false);
        Assert.Equal("B.Disabled", Calls());
        parent.AddComponent<Witness>();
        parent.SetActive(true);
        Assert.Equal("A.Created A.Enabled B.Enabled", Calls());
        client.Step();
        Assert.Equal("B.Started A.Started B.Frame A.Frame", Calls());
        EngineObject.Destroy(parent);
        Assert.True(child != null);
        client.Step();
        Assert.Equal("A.Disabled A.Destroyed B.Disabled B.Destroyed", Calls());
        Assert.True(child == null && parent == null);
        Assert.Throws<DestroyedException>(() => child!.AddComponent<Witness>());
    }

    [Fact]
    public void A_child_that_is_moved_away_survives_its_parent()
    {
        using var client = new Client();
        var parent = new SceneObject("A");
        var child = new SceneObject("B", typeof(Witness));
        child.Transform.SetParent(parent.Transform, true);
        EngineObject.Destroy(parent);
        child.Transform.SetParent(null, true);
        Calls();
        client.Step(2);
        Assert.Equal("B.Started B.Frame B.Frame", Calls());
        Assert.True(parent == null && child != null);
    }
}
