/*
 * Holds the scenes of a client and carries components from their first frame to their destruction.
 * A component that starts to run is passed to Began, which queues it for CallStarted and enters it
 * in the hook lists its kind needs. Doom only marks objects and components, and DestroyDoomed ends
 * them later, while DestroyNow ends them at once. Whole objects go through DestroyTree, also when
 * DestroyScene empties a scene. The methods called on the way may create, move or mark further
 * objects, so the loops work on copies or look at their lists again.
 */
namespace Korvanth.Engine;

/// <summary>All objects of a client: its scenes, objects that are being created or destroyed, and components with updates.</summary>
internal sealed class World
{
    private static readonly PerApp<World> _current = new(() => new World());

    [PerProcess]
    private static long _serial;

    public static World Current => _current.Value;

    /// <summary>
    /// The increment is atomic, so two threads cannot get the same number. The first call returns
    /// 1.
    /// </summary>
    public static long NextSerial() => Interlocked.Increment(ref _serial);

    /// <summary>In the order of loading.</summary>
    public readonly List<Scene> Scenes = [];

    /// <summary>Contains objects that are kept when scenes change.</summary>
    public readonly Scene Kept = new("Kept");

    public readonly HookList Frame;
    public readonly HookList LateFrame;
    public readonly HookList PhysicsStep;

    /// <summary>Increases whenever an object gets another parent.</summary>
    public long Moves;

    /// <summary>Increases with every pass of the frame's methods.</summary>
    public long Pass;

    /// <summary>
    /// The scene of new objects: the active one. Objects that are created while a scene is unloaded are destroyed with it.
    /// </summary>
    public Scene Landing => _ending ?? _active;

    /// <summary>
    /// Set only while DestroyScene runs. Landing prefers it to the active scene.
    /// </summary>
    private Scene? _ending;
    private Scene _active;
    /// <summary>
    /// Components that run but have not had OnStarted. One can be listed twice if it was disabled
    /// and enabled again before its start.
    /// </summary>
    private List<Component> _toStart = [];
    private readonly List<SceneObject> _doomed = [];
    private readonly List<Component> _doomedComponents = [];

    public World()
    {
        Frame = new(this, static c => c.OnFrame());
        LateFrame = new(this, static c => c.OnLateFrame());
        PhysicsStep = new(this, static c => c.OnPhysicsStep());
        // One scene exists from the beginning, so that Landing has a place for objects created
        // before anything is loaded.
        _active = new Scene("Start");
        Scenes.Add(_active);
    }

    public Scene ActiveScene
    {
        get => _active;
        // Does not add the scene to Scenes. Searches go through Everything, so they would miss the
        // objects of a scene that is not listed there.
        set => _active = value;
    }

    /// <summary>All scenes with objects, the kept ones last.</summary>
    public IEnumerable<Scene> Everything => Scenes.Append(Kept);

    public SceneObject? FindFirst(Predicate<SceneObject> wanted)
    {
        foreach (var scene in Everything)
        foreach (var root in scene.RootPlaces)
            if (FindActive(root, wanted) is { } found)
                return found;
        return null;
    }

    private static SceneObject? FindActive(Transform place, Predicate<SceneObject> wanted)
    {
        // Active includes the state of all parents, so nothing below an inactive object can match
        // and the whole branch is skipped.
        if (!place.SceneObject.Active)
            return null;
        if (wanted(place.SceneObject))
            return place.SceneObject;
        foreach (var child in place.Children)
            if (FindActive(child, wanted) is { } found)
                return found;
        return null;
    }

    /// <summary>A component was enabled.</summary>
    public void Began(Component component)
    {
        // A component that is enabled again after its start is not queued a second time.
        if (component.Kind.HasStarted && !component.IsStarted)
            _toStart.Add(component);
        if (component.Kind.HasFrame)
            Frame.Add(component);
        if (component.Kind.HasLateFrame)
            LateFrame.Add(component);
        if (component.Kind.HasPhysicsStep)
            PhysicsStep.Add(component);
    }

    public void CallStarted()
    {
        while (_toStart.Count > 0)
        {
            // The list is exchanged before the calls, so components that begin to run inside
            // OnStarted enter the new list and get their turn in the next round of the loop.
            var due = _toStart;
            _toStart = [];
            due.Sort(HookList.InOrder);
            foreach (var component in due)
                if (component.Running && !component.IsStarted && !component.SceneObject.IsDoomed && !component.IsDoomed)
                {
                    // Set before the call, so a second entry of the same component is skipped, and
                    // disabling and enabling it inside OnStarted does not queue it again.
                    component.IsStarted = true;
                    Guard.Try(component, static c => c.OnStarted());
                }
        }
    }

    public void Doom(EngineObject o)
    {
        switch (o)
        {
            // A second request for the same object matches no case and does nothing. An object
            // below a marked parent still gets its own entry, so it is destroyed even if it is
            // moved out of that tree first.
            case SceneObject { IsDoomedItself: false } sceneObject:
                _doomed.Add(sceneObject);
                sceneObject.Doom();
                break;
            case Transform:
                throw Inseparable(o);
            case Component component when !component.IsDoomed:
                component.IsDoomed = true;
                _doomedComponents.Add(component);
                // Detaches the component if it is attached. OnDisabled follows only when
                // DestroyDoomed reaches it.
                component.SceneObject.UpdateRunning(component);
                break;
            case not (SceneObject or Component):
                DestroyNow(o);
                break;
        }
    }

    /// <summary>Destroys all marked objects, including those that are marked meanwhile.</summary>
    public void DestroyDoomed()
    {
        while (_doomed.Count + _doomedComponents.Count > 0)
        {
            // Marked components go before marked objects, including components that were marked
            // while the previous object was destroyed.
            if (_doomedComponents.Count > 0)
            {
                var component = _doomedComponents[0];
                if (component != null)
                    DestroyNow(component);
                _doomedComponents.Remove(component!);
                continue;
            }
            // If a parent and its child are both marked, the parent's turn normally ends both. The
            // child's own entry then has no further effect.
            var next = _doomed[0];
            _doomed.RemoveAt(0);
            if (next != null)
                DestroyNow(next);
        }
    }

    private static InvalidOperationException Inseparable(EngineObject transform) =>
        new($"{transform} cannot be destroyed without its object.");

    /// <param name="silent">Does not call its methods, because it was never started.</param>
    public void DestroyNow(EngineObject o, bool silent = false)
    {
        switch (o)
        {
            // The object's own methods have requested its destruction again.
            case SceneObject { IsEnding: true } or Component { IsEnding: true }:
                break;
            case SceneObject sceneObject:
                DestroyTree(sceneObject);
                break;
            // Must stay above the case for components, because a transform is a component too.
            case Transform:
                throw Inseparable(o);
            case Component component:
                // A silent removal skips OnDisabled, Detach and OnDestroyed, but Release is still
                // called. SceneObject uses it when OnCreated has thrown.
                if (!silent)
                    End(component);
                component.SceneObject.Components.Remove(component);
                Guard.Try(component, static c => c.Release());
                component.IsGone = true;
                break;
            default:
                o.Free();
                o.IsGone = true;
                break;
        }
    }

    // Parents are destroyed before their children, so that their methods can still move a child to another parent. All objects work until
    // the last method has been called.
    private static void DestroyTree(SceneObject root)
    {
        var dead = new List<SceneObject>();
        EndTree(root, dead);
        // A method may have added new objects below one that was already handled.
        for (int i = 0; i < dead.Count; i++)
            foreach (var child in dead[i].Transform.Children.ToArray())
                if (child is { IsGone: false, SceneObject.IsEnding: false })
                    EndTree(child.SceneObject, dead);
        // Read only now, because the methods called above may have moved the root. Only the root
        // is unlinked, and the objects below stay linked to each other.
        if (root.Transform.Parent is { } parent)
        {
            parent.Children.Remove(root.Transform);
            parent.OrderChanged();
        }
        else
            root.Scene?.RootPlaces.Remove(root.Transform);
        // Release runs for the whole tree before anything is marked as gone.
        foreach (var o in dead)
        foreach (var component in o.Components)
            Guard.Try(component, static c => c.Release());
        foreach (var o in dead)
        {
            foreach (var component in o.Components)
                component.IsGone = true;
            o.IsGone = true;
        }
    }

    private static void EndTree(SceneObject o, List<SceneObject> dead)
    {
        dead.Add(o);
        // Set before the methods are called, so that a DestroyNow from one of them returns without
        // starting over.
        o.IsEnding = true;
        foreach (var component in o.Components.ToArray())
            if (component != null)
                End(component);
        // The parent is compared again because a method called earlier in this loop may have moved
        // the child elsewhere, which saves it.
        foreach (var child in o.Transform.Children.ToArray())
            if (child != null && child.Parent == o.Transform && !child.SceneObject.IsEnding)
                EndTree(child.SceneObject, dead);
    }

    private static void End(Component component)
    {
        if (component.IsEnding)
            return;
        // Each flag changes before its method is called, so a nested call cannot run the same step
        // twice.
        component.IsEnding = true;
        if (component.Running)
        {
            component.Running = false;
            Guard.Try(component, static c => c.OnDisabled());
        }
        if (component.IsAttached)
        {
            component.IsAttached = false;
            Guard.Try(component, static c => c.Detach());
        }
        Routine.StopAll(component);
        // A component whose object was never active has had no OnCreated, so it gets no
        // OnDestroyed either.
        if (component.IsCreated)
            Guard.Try(component, static c => c.OnDestroyed());
    }

    public void DestroyScene(Scene scene)
    {
        // Objects created by the last methods land in this scene and are destroyed in the next
        // round. If one always creates a successor, the loop gives up after 20 rounds, logs the
        // first remaining root and drops the rest from the list without calling their methods.
        const int patience = 20;
        var before = _ending;
        _ending = scene;
        for (int round = 0; scene.RootPlaces.Count > 0 && round < patience; round++)
            foreach (var root in scene.RootPlaces.ToArray())
                if (root != null && ReferenceEquals(root.SceneObject.Scene, scene))
                    DestroyTree(root.SceneObject);
        // Restores the previous value instead of null, so a call nested in the unloading of
        // another scene leaves that one as the landing place.
        _ending = before;
        if (scene.RootPlaces.Count > 0)
            EngineLog.Error($"{scene} left objects behind that are made anew whenever they are destroyed.", scene.RootPlaces[0]);
        scene.RootPlaces.Clear();
    }

    /// <summary>All components of all scenes, in the order of searches.</summary>
    public List<Component> AllComponents()
    {
        // A new list, which includes components of inactive objects. Those of a parent come before
        // those of its children.
        var all = new List<Component>();
        foreach (var scene in Everything)
        foreach (var root in scene.RootPlaces)
            Collect(root, all);
        return all;
    }

    private static void Collect(Transform place, List<Component> all)
    {
        all.AddRange(place.SceneObject.Components);
        foreach (var child in place.Children)
            Collect(child, all);
    }
}
