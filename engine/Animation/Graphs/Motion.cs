namespace Korvanth.Engine.Animation;

/// <summary>What a state plays.</summary>
internal abstract class Motion
{
    public static readonly Motion None = new Nothing();

    /// <summary>Seconds at normal speed.</summary>
    public abstract float Length(Situation situation);

    /// <summary>The factor for the speed, if the weapon has its own duration.</summary>
    public virtual float Speed => 1;

    public virtual bool Loops => false;

    public virtual Event[] Calls => [];

    /// <param name="time">As a multiple of the length.</param>
    public abstract void Pose(float time, Pose to, Situation situation);

    /// <summary>The hold of the motion's weapon.</summary>
    public virtual Hold? Hold => null;

    private sealed class Nothing : Motion
    {
        public override float Length(Situation situation) => 1;

        public override void Pose(float time, Pose to, Situation situation) { }
    }
}

/// <summary>Standing and walking. The feet of a standing person do not slide at any speed.</summary>
/// <param name="stand">The indices of the parameters named in <see cref="State"/>. Negative for none.</param>
internal sealed class GaitMotion(Gaits gaits, int stand, int squash, int phase) : Motion
{
    private const float Endless = 1e6f;

    public override bool Loops => true;

    public override float Length(Situation situation)
    {
        var rate = gaits.Rate(situation.Velocity, Upright(situation));
        return rate > 0.01f ? 1 / rate : Endless;
    }

    /// <summary>1 for standing, 0 for crouching. A landing looks like a short crouch.</summary>
    private float Upright(Situation s) => (MathF.Min(Value(s, stand, 1), 1 + MathF.Min(0, Value(s, squash, 0)) * 2 / 3) + 1) / 2;

    private static float Value(Situation situation, int place, float otherwise) => place < 0 ? otherwise : situation.Values[place];

    public override void Pose(float time, Pose to, Situation situation)
    {
        gaits.Pose(situation.Velocity, Upright(situation), time, to.Row);
        if (phase >= 0)
            situation.Values[phase] = time - MathF.Floor(time);
    }
}

/// <summary>A clip of the whole body, such as a jump.</summary>
internal sealed class BodyMotion(Clip clip) : Motion
{
    public override bool Loops => clip.Loop;
    public override Event[] Calls => clip.Calls;

    public override float Length(Situation situation) => clip.Length;

    public override void Pose(float time, Pose to, Situation situation)
    {
        to.Row.AsSpan(0, Handle.BodyCount).Clear();
        clip.Sample((clip.Loop ? time - MathF.Floor(time) : Math.Clamp(time, 0, 1)) * clip.Length, to.Row, offset: false);
    }
}

/// <summary>The pose of a person with a weapon.</summary>
internal sealed class HeldMotion(Clip clip, string hold) : Motion
{
    private Hold? _hold;
    private HeldClip? _first;
    private HeldClip? _third;

    public override bool Loops => clip.Loop;
    public override Event[] Calls => clip.Calls;

    public override float Length(Situation situation) => clip.Length;

    /// <summary>The hold exists at this point, because weapons are only loaded when they are needed.</summary>
    public override float Speed => Hold.SpeedOf(clip);

    public override Hold Hold =>
        _hold ??= Assets.Load<Hold>(hold) ?? throw new InvalidOperationException($"There is no hold {hold} for {clip}.");

    public override void Pose(float time, Pose to, Situation situation)
    {
        ref var held = ref situation.InFirstPerson ? ref _first : ref _third;
        held ??= Hold.Play(clip, situation.InFirstPerson);
        held.Pose(time, to.Row);
    }
}

/// <summary>A clip that animates named parts.</summary>
internal sealed class PartsMotion : Motion
{
    /// <summary>The number of values for each part, see <see cref="Channel"/>.</summary>
    public const int Channels = (int)Channel.Value + 1;

    private readonly Clip _clip;
    private readonly int[] _places;

    public PartsMotion(Clip clip, AnimatorGraph graph)
    {
        if (graph.Moves != GraphTarget.Parts)
            throw new FormatException($"a graph that moves a {graph.Moves} cannot play {clip.Name}, a clip of parts");
        _clip = clip;
        _places = [.. clip.Tracks.Select(t => graph.PartNumber(t.Part) * Channels + t.Handle)];
    }

    public override bool Loops => _clip.Loop;
    public override Event[] Calls => _clip.Calls;

    public override float Length(Situation situation) => _clip.Length;

    public override void Pose(float time, Pose to, Situation situation)
    {
        var seconds = (_clip.Loop ? time - MathF.Floor(time) : Math.Clamp(time, 0, 1)) * _clip.Length;
        for (int i = 0; i < _places.Length; i++)
            to.Write(_places[i], _clip.Tracks[i].At(seconds));
    }
}

/// <summary>Blends several motions by one or two parameters.</summary>
internal sealed class BlendMotion(int[] by, (float[] At, Motion Motion)[] motions) : Motion
{
    private readonly float[] _shares = new float[motions.Length];
    private Pose? _one;

    public override bool Loops => motions[0].Motion.Loops;
    public override Event[] Calls => motions[0].Motion.Calls;
    public override Hold? Hold => motions[0].Motion.Hold;

    public override float Length(Situation situation)
    {
        Weigh(situation);
        float length = 0;
        for (int i = 0; i < motions.Length; i++)
            length += motions[i].Motion.Length(situation) * _shares[i];
        return length;
    }

    public override void Pose(float time, Pose to, Situation situation)
    {
        Weigh(situation);
        _one ??= to.Like();
        float sum = 0;
        for (int i = 0; i < motions.Length; i++)
        {
            if (_shares[i] <= 0)
                continue;
            sum += _shares[i];
            _one.Clear();
            motions[i].Motion.Pose(time, _one, situation);
            to.Blend(_one, _shares[i] / sum);
        }
    }

    /// <summary>A motion has more weight if its position is closer to the parameters. At its own position it has the full weight.</summary>
    private void Weigh(Situation situation)
    {
        float sum = 0;
        for (int i = 0; i < motions.Length; i++)
        {
            var share = 1f;
            for (int k = 0; k < motions.Length && share > 0; k++)
                if (k != i)
                    share = MathF.Min(share, 1 - Along(situation, motions[i].At, motions[k].At));
            _shares[i] = MathF.Max(0, share);
            sum += _shares[i];
        }
        for (int i = 0; i < motions.Length; i++)
            _shares[i] = sum > 0 ? _shares[i] / sum : 1f / motions.Length;
    }

    /// <summary>The progress of the parameters between two positions.</summary>
    private float Along(Situation situation, float[] from, float[] to)
    {
        float come = 0,
            length = 0;
        for (int d = 0; d < by.Length; d++)
        {
            var way = to[d] - from[d];
            come += (situation.Values[by[d]] - from[d]) * way;
            length += way * way;
        }
        return length > 0 ? Math.Clamp(come / length, 0, 1) : 0;
    }
}
