using System.Globalization;
using Korvanth.Engine.Animation;

namespace Korvanth.Engine;

/// <summary>The states of an animator and their transitions in layers, and the parameters with which game code controls them.</summary>
public sealed class AnimatorGraph : DataAsset, IAfterLoad
{
    /// <summary>What the clips animate.</summary>
    public GraphTarget Moves;

    public ParameterNames Parameters = new();

    [Items]
    private Layer[] _layers = [];

    private readonly Dictionary<int, int> _places = [];

    internal List<AnimatorParameter> Known { get; } = [];

    /// <summary>The initial values of the parameters.</summary>
    internal List<float> FirstValues { get; } = [];

    internal Layer[] Layers => _layers;

    /// <summary>The states of a layer.</summary>
    public IReadOnlyList<State> StatesOf(string layer) =>
        Array.Find(_layers, l => l.Name == layer)?.States ?? throw new ArgumentException($"the graph has no layer {layer}", nameof(layer));

    /// <summary>The parts that the clips animate. Empty for people and weapons.</summary>
    internal List<string> Parts { get; } = [];

    public void AfterLoad()
    {
        Known.Clear();
        FirstValues.Clear();
        Parts.Clear();
        _places.Clear();
        Add(Parameters.Float, ParameterKind.Float);
        Add(Parameters.Int, ParameterKind.Int);
        Add(Parameters.Bool, ParameterKind.Bool);
        Add(Parameters.Trigger, ParameterKind.Trigger);
        foreach (var layer in _layers)
            layer.Index(this);
    }

    /// <summary>Names separated by blanks. "StandType:1" also sets the initial value.</summary>
    private void Add(string names, ParameterKind kind)
    {
        foreach (var text in names.Split((char[]?)null, StringSplitOptions.RemoveEmptyEntries))
        {
            var parts = text.Split(':');
            var hash = NameHash.Of(parts[0]);
            if (!_places.TryAdd(hash, Known.Count))
                throw new FormatException($"the parameter {parts[0]} is there twice");
            Known.Add(new(parts[0], hash, kind));
            FirstValues.Add(parts.Length > 1 ? float.Parse(parts[1], CultureInfo.InvariantCulture) : 0);
        }
    }

    /// <summary>The index of a parameter's value. Negative for an unknown parameter.</summary>
    internal int Place(int hash) => _places.TryGetValue(hash, out var place) ? place : -1;

    internal int Place(string name) =>
        Place(NameHash.Of(name)) is >= 0 and var place
            ? place
            : throw new FormatException($"the graph has no parameter \"{name}\"{Names.Suggest(name, Known.Select(p => p.Name))}");

    /// <summary>The index of a part in the poses of this graph.</summary>
    internal int PartNumber(string part)
    {
        if (!Parts.Contains(part))
            Parts.Add(part);
        return Parts.IndexOf(part);
    }
}

public enum GraphTarget
{
    /// <summary>Named parts of a screen, a camera or any other object.</summary>
    Parts,

    /// <summary>People: the whole body, or the arms in first-person view, depending on the animator's skeleton.</summary>
    Person,

    /// <summary>A weapon in a person's right hand, with its magazine and bolt.</summary>
    Weapon,
}

/// <summary>The names of parameters by type, separated by blanks.</summary>
public sealed class ParameterNames
{
    public string Float = "";
    public string Int = "";
    public string Bool = "";
    public string Trigger = "";
}
