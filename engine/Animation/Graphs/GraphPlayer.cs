/*
 * Runs the layers of one graph and combines their poses. Advance moves the layers on in time and
 * collects due events, and Show then lays their poses over each other and puts the Additions on
 * top. All layers read and write the same Situation.Values, so parameters set from outside,
 * triggers used by transitions and values animated by clips meet there.
 */
namespace Korvanth.Engine.Animation;

/// <summary>Plays a graph for one animator.</summary>
internal sealed class GraphPlayer
{
    private readonly AnimatorGraph _graph;
    private readonly Pose _pose;

    public GraphPlayer(AnimatorGraph graph, Situation situation)
    {
        _graph = graph;
        Situation = situation;
        // Copies the first values, so that players of the same graph do not change each other's
        // parameters.
        situation.Values = [.. graph.FirstValues];
        Layers = [.. graph.Layers.Select(l => new LayerPlayer(l, situation, graph))];
        _pose = Pose.Of(graph);
    }

    public AnimatorGraph Graph => _graph;
    public Situation Situation { get; }
    public LayerPlayer[] Layers { get; }
    public Additions Additions { get; } = new();

    /// <summary>The hold of the current weapon.</summary>
    public Hold? HoldNow
    {
        get
        {
            // Searches from the last layer down, as later layers override earlier ones.
            for (int i = Layers.Length - 1; i >= 0; i--)
                if (Layers[i].Hold is { } hold)
                    return hold;
            return null;
        }
    }

    /// <summary>The person stands or walks on the ground.</summary>
    public bool IsOnGround => Layers[0].IsOnGround;

    public void Set(int hash, float value, ParameterKind kind)
    {
        // An unknown parameter or one of another kind is ignored.
        var place = _graph.Place(hash);
        if (place >= 0 && _graph.Known[place].Kind == kind)
            Situation.Values[place] = value;
    }

    public float Get(int hash) => _graph.Place(hash) is >= 0 and var place ? Situation.Values[place] : 0;

    public void Reset()
    {
        foreach (var layer in Layers)
            layer.Reset();
        // A trigger left set could open a transition right after the reset. Other parameters keep
        // their values.
        for (int i = 0; i < _graph.Known.Count; i++)
            if (_graph.Known[i].Kind == ParameterKind.Trigger)
                Situation.Values[i] = 0;
    }

    public void Advance(float seconds, List<Event> due)
    {
        // The order matters: a trigger used by one layer is already 0 for the layers after it.
        foreach (var layer in Layers)
            layer.Advance(seconds, due);
        Additions.Advance(seconds);
    }

    /// <summary>Returns the pose of all layers. Later ones override earlier ones.</summary>
    public Pose Show()
    {
        // Clear would reset only the written flags, but the poses of people are added onto Row,
        // which must start at zero.
        _pose.Empty();
        foreach (var layer in Layers)
            _pose.Lay(layer.Show(), layer.Weight, layer.Only);
        Additions.Show(_pose);
        for (int i = 0; i < _graph.Parts.Count; i++)
        {
            // Value is the last channel in the block of each part.
            var place = i * PartsMotion.Channels + (int)Channel.Value;
            // An animated Value sets the float parameter named like its part, which conditions can
            // read in the next Advance.
            if (_graph.Moves == GraphTarget.Parts && _pose.IsWritten[place])
                Set(NameHash.Of(_graph.Parts[i]), _pose.Row[place], ParameterKind.Float);
        }
        return _pose;
    }
}
