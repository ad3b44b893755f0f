namespace Korvanth.Engine;

/// <summary>Loads and unloads scenes in their stage of the frame: first all unloads, then all loads in the requested order.</summary>
internal sealed class SceneLoader(World world)
{
    private static readonly PerApp<SceneLoader> _current = new(() => new SceneLoader(World.Current));

    public static SceneLoader Current => _current.Value;

    private readonly List<SceneOperation> _unloads = [];
    private readonly List<SceneOperation> _loads = [];

    /// <summary>Raised after all objects of the scene were destroyed.</summary>
    public Action<Scene>? Unloaded;

    public Operation Load(string name, bool additive, bool inBackground)
    {
        var store = Assets.Store;
        var load = new SceneOperation(store.FindScene(name), additive) { MayWait = inBackground };
        load.Reading = inBackground ? Background.Run(() => store.PrepareAll(load.Entry!)) : Task.CompletedTask;
        _loads.Add(load);
        return load;
    }

    public Operation Unload(Scene scene)
    {
        var unload = new SceneOperation(scene);
        _unloads.Add(unload);
        return unload;
    }

    public void Run()
    {
        // Requests during this loop wait for the next frame.
        foreach (var unload in Take(_unloads, _unloads.Count))
        {
            if (world.Scenes.Contains(unload.Scene!))
                End(unload.Scene!);
            unload.IsDone = true;
        }
        // A load that must complete now also completes all earlier ones. Otherwise an older one could replace it.
        var due = _loads.FindLastIndex(l => !l.MayWait) + 1;
        while (due < _loads.Count && _loads[due].Reading.IsCompleted)
            due++;
        foreach (var load in Take(_loads, due))
        {
            Guard.Try(load, Begin);
            load.IsDone = true;
        }
    }

    private static SceneOperation[] Take(List<SceneOperation> from, int count)
    {
        if (count == 0)
            return [];
        var taken = from.GetRange(0, count).ToArray();
        from.RemoveRange(0, count);
        return taken;
    }

    private void Begin(SceneOperation load)
    {
        // Errors in the content must appear before anything is destroyed.
        var template = Assets.Store.Scene(load.Entry!);
        if (!load.IsAdditive)
            foreach (var scene in world.Scenes.ToArray())
                End(scene);
        var made = new Scene(load.Entry!.Path) { Surroundings = Cloning.CopyRecord(template.Surroundings) };
        world.Scenes.Add(made);
        if (!load.IsAdditive || world.Scenes.Count == 1)
            world.ActiveScene = made;
        var roots = Cloning.CopyTrees(template.Roots);
        foreach (var root in roots)
            made.Adopt(root);
        SceneObject.Awaken(roots);
    }

    private void End(Scene scene)
    {
        world.DestroyScene(scene);
        world.Scenes.Remove(scene);
        if (ReferenceEquals(world.ActiveScene, scene) && world.Scenes.Count > 0)
            world.ActiveScene = world.Scenes[0];
        foreach (var listener in Unloaded?.GetInvocationList() ?? [])
            Guard.Try(() => ((Action<Scene>)listener)(scene), scene);
    }

    private sealed class SceneOperation : Operation
    {
        public readonly ContentEntry? Entry;
        public readonly Scene? Scene;
        public readonly bool IsAdditive;

        /// <summary>The scene may still be loading.</summary>
        public bool MayWait;
        public Task Reading = Task.CompletedTask;

        public SceneOperation(ContentEntry entry, bool additive) => (Entry, IsAdditive) = (entry, additive);

        public SceneOperation(Scene scene) => Scene = scene;

        public override float Progress =>
            IsDone ? 1
            : Reading.IsCompleted ? 0.9f
            : 0;

        public override string ToString() => Entry?.Path ?? Scene!.Path;
    }
}
