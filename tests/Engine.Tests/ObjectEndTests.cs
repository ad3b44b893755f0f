/*
 * Checks that the object tree stays consistent when it changes in the middle of its own creation
 * or teardown. A test builds a small tree with New, hangs actions on the Actors' Creates, Enables
 * or Ends, and then triggers the hooks by activating, destroying or disposing the client. Actor
 * notes the hook before it runs the action, so nested hooks appear after the one that caused them.
 * Calls returns the notes and empties the list.
 */
namespace Korvanth.Tests.Engine;

/// <summary>Hooks that destroy, disable and copy other objects while those are created or destroyed.</summary>
public class ObjectEndTests
{
    private static readonly PerApp<List<string>> _calls = new(() => []);

    private sealed class Actor : Component
    {
        [Runtime]
        public Action? Creates,
            Enables,
            Ends;

        private void Note(string hook, Action? also)
        {
            _calls.Value.Add($"{Name}.{hook}");
            also?.Invoke();
        }

        protected internal override void OnCreated() => Note("Created", Creates);

        protected internal override void OnEnabled() => Note("Enabled", Enables);

        protected internal override void OnQuit() => Note("Quit", null);

        protected internal override void OnDestroyed() => Note("Destroyed", Ends);
    }

    private static string Calls()
    {
        var calls = string.Join(' ', _calls.Value);
        _calls.Value.Clear();
        return calls;
    }

    /// <summary>
    /// The active state and the parent are set before the Actor is added, because on an active
    /// object AddComponent already runs Created and Enabled. Actions assigned to the result come
    /// too late for those two unless the object or a parent is inactive.
    /// </summary>
    private static Actor New(string name, Transform? parent = null, bool on = true)
    {
        var o = new SceneObject(name);
        o.SetActive(on);
        o.Transform.SetParent(parent, false);
        return o.AddComponent<Actor>();
    }

    [Fact]
    public void A_component_can_deactivate_others_before_they_are_created()
    {
        using var client = new Client();
        var root = New("A", on: false);
        var (off, own) = (New("B", root.Transform), New("C", root.Transform));
        var below = New("D", own.Transform);
        Assert.Equal("", Calls());
        root.Creates = () => off.SceneObject.SetActive(false);
        // C switches itself off while it is being enabled, so D below it is created but not
        // enabled.
        own.Enables = () => own.SceneObject.SetActive(false);
        root.SceneObject.SetActive(true);
        // The whole tree is created before anything is enabled, which lets A's Created hook take B
        // out in time. B gets its Created only once it is activated itself.
        Assert.Equal("A.Created C.Created D.Created A.Enabled C.Enabled", Calls());
        Assert.False(own.Running || below.Running || off.Running);
        off.SceneObject.SetActive(true);
        Assert.Equal("B.Created B.Enabled", Calls());
    }

    [Fact]
    public void Each_component_is_destroyed_only_once()
    {
        using var client = new Client();
        var root = New("A");
        var (one, two) = (New("B", root.Transform), New("C", root.Transform));
        var beside = root.AddComponent<Actor>();
        Calls();
        one.Ends = () => EngineObject.DestroyNow(root.SceneObject);
        two.Ends = () => EngineObject.DestroyNow(two.SceneObject);
        beside.Ends = () => EngineObject.Destroy(root);
        EngineObject.Destroy(beside);
        // Destroying B runs its hook, which destroys the root and with it B's own parent, while B
        // is still being destroyed. C then asks for its own destruction again, and the second
        // Actor on A for that of the first.
        EngineObject.DestroyNow(one.SceneObject);
        client.Step(2);
        // Sorted, because only the number of calls matters here. A appears twice since it carries
        // two Actors.
        Assert.Equal("A.Destroyed A.Destroyed B.Destroyed C.Destroyed", string.Join(' ', Calls().Split(' ').Order()));
        Assert.True(root == null && one == null && two == null && beside == null);
    }

    [Fact]
    public void A_component_can_be_copied_while_another_one_is_destroyed()
    {
        using var client = new Client();
        var body = new SceneObject("A", typeof(Actor), typeof(PointLight));
        var light = body.GetComponent<PointLight>()!;
        light.Range = 7;
        // Destroy takes effect in a later step, so the Actor is still waiting for its end when the
        // light is cloned.
        EngineObject.Destroy(body.GetComponent<Actor>());
        Assert.Equal(7, EngineObject.Clone(light).Range);
    }

    [Fact]
    public void Objects_created_at_the_end_are_destroyed_too_and_kept_objects_last()
    {
        List<string> calls;
        using (var client = new Client())
        {
            New("Kept").SceneObject.KeepAcrossScenes();
            New("A").Ends = () => New("Late");
            Calls();
            // The list belongs to the client's app, so it is fetched before the client is disposed
            // and read afterwards.
            calls = _calls.Value;
        }
        // Quit reaches the existing objects before the first one is destroyed. Late is born during
        // the teardown, so it gets no Quit but is still destroyed, ahead of the kept object.
        Assert.Equal("A.Quit Kept.Quit A.Destroyed Late.Created Late.Enabled Late.Destroyed Kept.Destroyed", string.Join(' ', calls));
    }
}
