/*
 * Follows scene objects from creation to destruction, including reparenting, templates, required
 * components and lookups. Witness notes its hooks in a list, and Calls returns and empties it, so
 * an expected string covers just the time since the last call. Created and Enabled run at once on
 * an active object, whereas Started and Frame wait for the client's Step. Destroy only dooms an
 * object: it stays usable until a step carries out the destruction, after which it compares equal
 * to null.
 */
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
    public void Objects_are_created_when_they_are_activated_and_destroyed_parents_first()
    {
        using var client = new Client();
        var parent = new SceneObject("A");
        parent.SetActive(false);
        var child = new SceneObject("B", typeof(Witness));
        Assert.Equal("B.Created B.Enabled", Calls());
        child.Transform.SetParent(parent.Transform, false);
        // Moving below an inactive parent disables B at once, though B itself is still switched
        // on.
        Assert.Equal("B.Disabled", Calls());
        parent.AddComponent<Witness>();
        parent.SetActive(true);
        // B was created earlier, so activating the parent only enables it again, while A gets both
        // hooks.
        Assert.Equal("A.Created A.Enabled B.Enabled", Calls());
        client.Step();
        // B comes before its parent A here: it was created first, and the hierarchy does not
        // decide the order of these hooks.
        Assert.Equal("B.Started A.Started B.Frame A.Frame", Calls());
        EngineObject.Destroy(parent);
        Assert.True(child != null);
        client.Step();
        // There is no Frame in this step, because doomed objects are left out of it. Parents go
        // before their children.
        Assert.Equal("A.Disabled A.Destroyed B.Disabled B.Destroyed", Calls());
        Assert.True(child == null && parent == null);
        // The variable still refers to the C# object, so the call reaches it and throws
        // DestroyedException, not a null reference error.
        Assert.Throws<DestroyedException>(() => child!.AddComponent<Witness>());
    }

    [Needs(typeof(Witness)), OnePerObject]
    private class Lonely : Component;

    private sealed class Lonelier : Lonely;

    [Fact]
    public void Required_components_are_added_first_and_some_only_once()
    {
        using var client = new Client();
        var o = new SceneObject("A");
        var first = o.AddComponent<Lonelier>();
        // The limit set on Lonely also covers derived classes, so the Lonelier already there is
        // returned in place of a new component.
        Assert.Same(first, o.AddComponent<Lonely>());
        Assert.Equal([typeof(Transform), typeof(Witness), typeof(Lonelier)], o.GetComponents<Component>().Select(c => c.GetType()));
    }

    [Fact]
    public void A_doomed_object_can_be_used_but_is_no_longer_called()
    {
        using var client = new Client();
        var parent = new SceneObject("A", typeof(Witness));
        var child = new SceneObject("B", typeof(Witness));
        child.Transform.SetParent(parent.Transform, false);
        var rescuer = parent.AddComponent<Rescuer>();
        client.Step();
        Calls();
        EngineObject.Destroy(parent);
        Assert.True(SceneObject.Find("B") == child && parent.GetComponent<Witness>() != null);
        parent.AddComponent<Witness>();
        child.AddComponent<Witness>();
        // Components added to doomed objects may or may not get Created, and both outcomes pass.
        // Any other hook, such as Enabled, fails the test.
        Assert.Equal("", Calls().Replace("A.Created", "").Replace("B.Created", "").Trim());
        client.Step();
        // Rescuer moves B to the root while A is being destroyed, so B escapes although it was
        // doomed along with A.
        Assert.True(parent == null && child != null && child.Transform.Parent == null);
        // A destroyed object equals null but must keep working as a key, so its hash code and
        // equality have to survive destruction.
        Assert.True(new Dictionary<object, int> { [parent!] = 1 }.ContainsKey(parent!));
        // Cast to object, == would compare plain references and miss the destruction, hence
        // IsAlive.
        Assert.True(!((object)rescuer).IsAlive() && ((object)child).IsAlive());
    }

    private sealed class Rescuer : Component
    {
        protected internal override void OnDestroyed() => Transform.GetChild(0).SetParent(null, true);
    }

    [Fact]
    public void A_template_is_never_called_and_later_copies_contain_its_changes()
    {
        using var client = new Client(
            null,
            ("Door", """<Object Name="Door" Tag="Wood" Layer="Player" Position="1 0 0"><ObjectLifeTests.Witness/></Object>""")
        );
        var door = Assets.Load<SceneObject>("Door")!;
        var knob = new SceneObject("Knob", typeof(Witness));
        Calls();
        knob.Transform.SetParent(door.Transform, false);
        // Knob was active on its own, and becoming part of a template disables it. Its Started,
        // still due, does not come in the next step either.
        Assert.Equal("Knob.Disabled", Calls());
        client.Step();
        Assert.Equal("", Calls());
        var frame = new SceneObject("Frame");
        frame.Transform.Position = new(0, 5, 0);
        frame.SetActive(false);
        // The clone lands below an inactive frame, so its hooks wait until the frame is activated.
        var copy = EngineObject.Clone(door, frame.Transform);
        Assert.Equal("", Calls());
        frame.SetActive(true);
        Assert.Equal("Door.Created Knob.Created Door.Enabled Knob.Enabled", Calls());
        // The local position (1, 0, 0) is added to the frame's (0, 5, 0), and the layer named
        // Player has the number 12.
        Assert.Equal((new Vector3(1, 5, 0), "Wood", 12), (copy.Transform.Position, copy.Tag, copy.Layer));
        // With keepWorld the copy's local (1, 0, 0) becomes the world position of the new clone,
        // so the frame's offset is not added.
        Assert.Equal(new Vector3(1, 0, 0), EngineObject.Clone(copy, frame.Transform, keepWorld: true).Transform.Position);
    }

    [Fact]
    public void Lookups_have_a_fixed_order_and_skip_inactive_children()
    {
        using var client = new Client();
        SceneObject Below(string name, SceneObject? parent, bool on = true)
        {
            var o = new SceneObject(name, typeof(Witness));
            if (parent != null)
                o.Transform.SetParent(parent.Transform, false);
            o.SetActive(on);
            return o;
        }
        var a = Below("A", null);
        // The tree is A with the children B and D, and C below B. C is switched on itself but
        // inactive through B.
        var b = Below("B", a, on: false);
        var c = Below("C", b);
        Below("D", a);
        string Names(Witness[] found) => string.Concat(found.Select(w => w.Name));
        // An inactive child hides everything below it unless inactive ones are asked for. The
        // object where the search starts is exempt, so starting at B finds B and C.
        Assert.Equal(
            ("AD", "ABCD", "BC"),
            (
                Names(a.GetComponentsInChildren<Witness>()),
                Names(a.GetComponentsInChildren<Witness>(true)),
                Names(b.GetComponentsInChildren<Witness>())
            )
        );
        // On the way up only B is skipped, and the search still goes on to A.
        Assert.Equal(("CA", "CBA"), (Names(c.GetComponentsInParents<Witness>()), Names(c.GetComponentsInParents<Witness>(true))));
        Assert.Equal(("AD", "ABCD"), (Names(Scenes.FindAll<Witness>()), Names(Scenes.FindAll<Witness>(true))));
        Assert.True(a.GetComponent<Lonely>() == null && a.GetComponents<Lonely>().Length == 0 && a.Transform.Find("B/C") == c.Transform);
    }

    [Fact]
    public void A_child_with_a_new_parent_survives_the_old_one()
    {
        using var client = new Client();
        var parent = new SceneObject("A");
        var child = new SceneObject("B", typeof(Witness));
        child.Transform.SetParent(parent.Transform, true);
        EngineObject.Destroy(parent);
        // Destruction takes the children present when it is carried out, not when Destroy was
        // called, so leaving before the step is enough to survive.
        child.Transform.SetParent(null, true);
        Calls();
        client.Step(2);
        // Two steps give two Frames but one Started, and no Disabled, as the move to the root
        // leaves B active.
        Assert.Equal("B.Started B.Frame B.Frame", Calls());
        Assert.True(parent == null && child != null);
    }
}
