namespace Korvanth.Engine.Animation;

/// <summary>Plays a clip, a mixture of clips, or the way in which people go; or nothing.</summary>
public sealed class State : GraphStep
{
    public string Name = "";
    public Clip? Clip;

    /// <summary>Path of the way in which a weapon is held, for clips of weapons.</summary>
    public string Hold = "";

    /// <summary>How people go; the state's time is the phase of the step.</summary>
    public Gaits? Gaits;

    /// <summary>Parameter that says how upright the person stands: 1, or -1 when crouched.</summary>
    public string Stand = "";

    /// <summary>Parameter that presses the person down while below 0, as after a landing.</summary>
    public string Squash = "";

    /// <summary>Parameter that is told the phase of the step: the left foot lands at 0, the right one at 0.5.</summary>
    public string Phase = "";

    /// <summary>Mixes by one or two float parameters.</summary>
    public string[] By = [];

    public float Speed = 1;

    /// <summary>A parameter that multiplies the speed.</summary>
    public string SpeedBy = "";

    /// <summary>Seconds that it takes at speed 1; 0 leaves the length of the clip.</summary>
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

    /// <summary>Without the parameter that multiplies it.</summary>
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

/// <summary>One of the clips that a state mixes, and the values of its parameters at which it plays alone.</summary>
public sealed class Blend
{
    public Numbers At = new(0);
    public Clip Clip = null!;
}
