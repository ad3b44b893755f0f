namespace Korvanth.Engine.Animation;

/// <summary>A transition between two states.</summary>
public sealed class Go : GraphStep
{
    /// <summary>The names of states. Empty for any state.</summary>
    public string From = "";
    public string To = "";

    /// <summary>All conditions must be true: "Shoot", "!Aiming", "StateNo=1", "StateNo!1", "Recoil>0.5".</summary>
    public string If = "";

    /// <summary>The earliest time, as a multiple of the old state's length.</summary>
    public float After = -1;

    /// <summary>The duration in seconds.</summary>
    public float Take;

    /// <summary>The start time in the new state, as a multiple of its length.</summary>
    public float Offset;

    /// <summary>The name of the transition for other code.</summary>
    public string Name = "";

    private Condition[] _conditions = [];
    private int[] _from = [];

    internal State Target { get; private set; } = null!;
    internal int Hash { get; private set; }

    internal void Index(Layer layer, AnimatorGraph graph)
    {
        Hash = Name.Length == 0 ? 0 : NameHash.Of(Name);
        Target = layer.Named(To);
        _from = [.. From.Split(' ', StringSplitOptions.RemoveEmptyEntries).Select(n => layer.Named(n).Hash)];
        _conditions = [.. If.Split(' ', StringSplitOptions.RemoveEmptyEntries).Select(c => Condition.Parse(c, graph))];
    }

    /// <summary>
    /// A transition from any state can only restart its own target state with a trigger. Otherwise it would start again every frame.
    /// </summary>
    internal bool LeadsFrom(State state) =>
        _from.Length > 0 ? _from.Contains(state.Hash) : state != Target || _conditions.Any(c => c.IsTrigger);

    internal bool IsOpen(float time, float[] values)
    {
        if (time < After)
            return false;
        foreach (var condition in _conditions)
            if (!condition.Holds(values))
                return false;
        return true;
    }

    internal void UseTriggers(float[] values)
    {
        foreach (var condition in _conditions)
            if (condition.IsTrigger)
                values[condition.Place] = 0;
    }

    internal override GraphStep For(Func<string, string> fill)
    {
        var copy = (Go)MemberwiseClone();
        (copy.From, copy.To, copy.If, copy.Name) = (fill(From), fill(To), fill(If), fill(Name));
        return copy;
    }
}

internal readonly record struct Condition(int Place, char Test, float Value, bool IsTrigger)
{
    public static Condition Parse(string text, AnimatorGraph graph)
    {
        var at = text.AsSpan(1).IndexOfAny("=!<>") + 1;
        var (name, test, value) =
            text[0] == '!' ? (text[1..], '=', 0f)
            : at == 0 ? (text, '!', 0f)
            : (text[..at], text[at], float.Parse(text.AsSpan(at + 1), System.Globalization.CultureInfo.InvariantCulture));
        var place = graph.Place(name);
        return new(place, test, value, graph.Known[place].Kind == ParameterKind.Trigger);
    }

    public bool Holds(float[] values) =>
        Test switch
        {
            '=' => values[Place] == Value,
            '!' => values[Place] != Value,
            '>' => values[Place] > Value,
            _ => values[Place] < Value,
        };
}
