namespace Korvanth.Engine.Animation;

/// <summary>Plays one state at a time. Layers run in parallel, and later ones override earlier ones.</summary>
public sealed class Layer
{
    public string Name = "";

    /// <summary>The strength relative to the layers below.</summary>
    public float Weight = 1;

    /// <summary>The names of the parts that the layer animates, including everything below them. Empty for all.</summary>
    public string[] Mask = [];

    [Items]
    private GraphStep[] _steps = [];

    private readonly Dictionary<int, State> _byHash = [];

    internal List<State> States { get; } = [];

    /// <summary>Reads the elements of the layer, and repeats its blocks for all their names.</summary>
    internal void Index(AnimatorGraph graph)
    {
        States.Clear();
        _byHash.Clear();
        GraphStep[] steps = [.. _steps.SelectMany(s => s is Each each ? each.Copies : [s])];
        foreach (var state in steps.OfType<State>())
        {
            state.Index(this, graph);
            States.Add(state);
            if (!_byHash.TryAdd(state.Hash, state))
                throw new FormatException($"the layer {Name} has two states called {state.Name}");
            _byHash.TryAdd(state.FullHash, state);
        }
        if (States.Count == 0)
            throw new FormatException($"the layer {Name} has no state");
        foreach (var go in steps.OfType<Go>())
        {
            go.Index(this, graph);
            foreach (var state in States)
                if (go.LeadsFrom(state))
                    state.Ways.Add(go);
        }
    }

    /// <summary>Accepts the short name or the one with the layer.</summary>
    internal State? Find(int hash) => _byHash.GetValueOrDefault(hash);

    internal State Named(string name) =>
        Find(NameHash.Of(name))
        ?? throw new FormatException($"the layer {Name} has no state \"{name}\"{Names.Suggest(name, States.Select(s => s.Name))}");
}
