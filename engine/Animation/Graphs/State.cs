namespace Korvanth.Engine.Animation;

/// <summary>Plays a clip, a blend of clips, a gait, or nothing.</summary>
public sealed class State : GraphStep
{
    public string Name = "";
    public Clip? Clip;

    /// <summary>The path of a hold, for clips of weapons.</summary>
    public string Hold = "";

    /// <summary>The gaits of a person. The time of the state is the phase of the step.</summary>
    public Gaits? Gaits;

    /// <summary>The parameter with the person's stance: 1 for standing, -1 for crouching.</summary>
    public string Stand = "";

    /// <summary>The parameter that lowers the person while it is negative, for landings.</summary>
    public string Squash = "";

    /// <summary>The parameter that receives the phase of the step. The left foot lands at 0, the right one at 0.5.</summary>
    public string Phase = "";

    /// <summary>One or two parameters for blending.</summary>
    public string[] By = [];

    public float Speed = 1;

    /// <summary>The parameter that multiplies the speed.</summary>
    public string SpeedBy = "";

    /// <summary>Seconds at normal speed. 0 for the length of the clip.</summary>
    public float Duration;

    [Items]
    private Blend[] _blends = [];

    private int _speedBy = -1;

    internal int Hash { get; private set; }
    internal int FullHash { get; private set; }
    internal Motion Motion { get; private set; } = Motion.None;
    internal List<Go> Ways { get; private set; } = [];

    internal void Index(Layer layer, AnimatorGraph graph)
    {
        Hash = NameHash.Of(Name);
        FullHash = NameHash.Of($"{layer.Name}.{Name}");
        Ways = [];
        _speedBy = Place(SpeedBy);
        Motion =
            Gaits != null ? new GaitMotion(Gaits, Place(Stand), Place(Squash), Place(Phase))
            : _blends.Length > 0
                ? new BlendMotion([.. By.Select(graph.Place)], [.. _blends.Select(b => (b.At.Values, MotionOf(b.Clip, graph)))])
            : Clip != null ? MotionOf(Clip, graph)
            : Motion.None;

        int Place(string parameter) => parameter.Length > 0 ? graph.Place(parameter) : -1;
    }

    private Motion MotionOf(Clip clip, AnimatorGraph graph) =>
        clip.Layer switch
        {
            ClipLayer.Weapon => new HeldMotion(clip, Hold),
            ClipLayer.Body => new BodyMotion(clip),
            _ => new PartsMotion(clip, graph),
        };

    /// <summary>Does not include the parameter that multiplies it.</summary>
    internal float SpeedIn(Situation situation) => Duration > 0 ? Speed * Motion.Length(situation) / Duration : Speed * Motion.Speed;

    internal float MultiplierIn(Situation situation) => _speedBy < 0 ? 1 : situation.Values[_speedBy];

    internal override GraphStep For(Func<string, string> fill)
    {
        var copy = (State)MemberwiseClone();
        copy.Name = fill(Name);
        copy.Hold = fill(Hold);
        return copy;
    }
}

/// <summary>A clip of a blend, and the parameter values at which it has the full weight.</summary>
public sealed class Blend
{
    public Numbers At = new(0);
    public Clip Clip = null!;
}
