using System.Globalization;
using Korvanth.Engine.Animation;

namespace Korvanth.Engine;

/// <summary>States and the ways between them, by layers; and the parameters by which game code chooses among them.</summary>
public sealed class AnimatorGraph : DataAsset, IAfterLoad
{
    /// <summary>What its clips move.</summary>
    public GraphTarget Moves;

    public ParameterNames Parameters = new();

    [Items]
    private Layer[] _layers = [];

    private readonly Dictionary<int, int> _places = [];

    internal List<AnimatorParameter> Known { get; } = [];

    /// <summary>Values with which a parameter begins.</summary>
    internal List<float> FirstValues { get; } = [];

    internal Layer[] Layers => _layers;

    /// <summary>What can happen in a layer.</summary>
    public IReadOnlyList<State> StatesOf(string layer) =>
        Array.Find(_layers, l => l.Name == layer)?.States ?? throw new ArgumentException($"the graph has no layer {layer}", nameof(layer));

    /// <summary>The parts that its clips name, if it moves parts.</summary>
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

    /// <summary>Names with blanks between; "StandType:1" gives one its first value.</summary>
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

    /// <summary>Where a parameter's value lies; below 0 for one that the graph does not know.</summary>
    internal int Place(int hash) => _places.TryGetValue(hash, out var place) ? place : -1;

    internal int Place(string name) =>
        Place(NameHash.Of(name)) is >= 0 and var place
            ? place
            : throw new FormatException($"the graph has no parameter \"{name}\"{Names.Suggest(name, Known.Select(p => p.Name))}");

    /// <summary>The number of a part in the rows of this graph.</summary>
    internal int PartNumber(string part)
    {
        if (!Parts.Contains(part))
            Parts.Add(part);
        return Parts.IndexOf(part);
    }
}

public enum GraphTarget
{
    /// <summary>Named parts: of screens, cameras, anything.</summary>
    Parts,

    /// <summary>People: the whole body, or the arms that its owner sees, as the animator's skeleton says.</summary>
    Person,

    /// <summary>A weapon below somebody's right hand, with its magazine and bolt.</summary>
    Weapon,
}

/// <summary>Names of parameters by kind, with blanks between.</summary>
public sealed class ParameterNames
{
    public string Float = "";
    public string Int = "";
    public string Bool = "";
    public string Trigger = "";
}
