namespace Korvanth.Engine.Animation;

/// <summary>Plays one layer of a graph: the current state, and during a transition also the previous one.</summary>
internal sealed class LayerPlayer
{
    private const float LongestClip = 5;

    private readonly Layer _layer;
    private readonly Situation _situation;
    private readonly Pose _pose;
    private readonly Pose _former;

    private State _state;
    private float _time;

    /// <summary>A time that was set by code is shown for one frame before it advances.</summary>
    private bool _waits;

    /// <summary>After the last pose of a finished clip, other code can move the parts.</summary>
    private bool _isDone;

    private State? _from;
    private float _fromTime;

    /// <summary>The transition began during another one, from the pose of that moment.</summary>
    private bool _fromKept;
    private float _fade = 1;
    private float _fadeSeconds;
    private Go? _way;

    public LayerPlayer(Layer layer, Situation situation, AnimatorGraph graph)
    {
        _layer = layer;
        _situation = situation;
        _pose = Pose.Of(graph);
        _former = Pose.Of(graph);
        _state = layer.States[0];
        Only = layer.Mask.Length > 0 ? new bool[graph.Parts.Count] : null;
    }

    public float Weight => _layer.Weight;

    /// <summary>The parts that the layer animates. Null for all.</summary>
    public bool[]? Only { get; }

    public bool IsFading => _fade < 1;
    public Hold? Hold => _state.Motion.Hold;
    public bool IsOnGround => _state.Motion is GaitMotion;

    /// <summary>The old state until the end of a transition, then the new one.</summary>
    public StateInfo Now => IsFading && _from != null ? InfoOf(_from, _fromTime) : InfoOf(_state, _time);

    public int NowHash => IsFading && _from != null ? _from.Hash : _state.Hash;

    public int NextHash => IsFading ? _state.Hash : 0;

    public StateInfo Next => IsFading ? InfoOf(_state, _time) : default;

    public TransitionInfo Transition => IsFading ? new(_way?.Name ?? "", _way?.Hash ?? 0) : default;

    private StateInfo InfoOf(State state, float time) =>
        new(state.Hash, state.FullHash, time, state.Motion.Length(_situation), state.SpeedIn(_situation), state.MultiplierIn(_situation));

    /// <summary>Returns to the first state.</summary>
    public void Reset() => Enter(_layer.States[0], 0, null, 0);

    public void Play(int hash, float time)
    {
        if (_layer.Find(hash) is not { } state)
            return;
        Enter(state, time, null, 0);
        _waits = true;
    }

    public void CrossFade(int hash, float duration, float offset)
    {
        if (_layer.Find(hash) is { } state)
            // The gait of a standing person never completes a cycle, but a transition to it must end.
            Enter(state, offset, null, duration * MathF.Min(state.Motion.Length(_situation), LongestClip));
    }

    private void Enter(State state, float time, Go? way, float seconds)
    {
        if (seconds > 0)
        {
            _fromKept = IsFading;
            if (_fromKept)
                _pose.CopyTo(_former);
            (_from, _fromTime) = (_state, _time);
        }
        _fade = seconds > 0 ? 0 : 1;
        _fadeSeconds = seconds;
        _way = way;
        (_state, _time) = (state, time);
        _isDone = false;
        _waits = false;
    }

    /// <param name="due">Receives the events that have happened.</param>
    public void Advance(float seconds, List<Event> due)
    {
        if (_waits)
        {
            _waits = false;
            return;
        }
        var before = _time;
        _time += seconds * RateOf(_state);
        foreach (var call in _state.Motion.Calls)
            if (IsDue(call, before, _time))
                due.Add(call);
        if (IsFading)
        {
            if (_from != null)
                _fromTime += seconds * RateOf(_from);
            _fade = MathF.Min(1, _fade + seconds / _fadeSeconds);
        }
        foreach (var way in _state.Ways)
            if (way.IsOpen(_time, _situation.Values))
            {
                way.UseTriggers(_situation.Values);
                Enter(way.Target, way.Offset, way, way.Take);
                return;
            }
    }

    private float RateOf(State state) =>
        state.SpeedIn(_situation) * state.MultiplierIn(_situation) / MathF.Max(state.Motion.Length(_situation), 1e-5f);

    /// <summary>Each event happens once per cycle. An event at the very end belongs to the old cycle.</summary>
    private bool IsDue(Event call, float before, float now)
    {
        var at = call.At / _state.Motion.Length(_situation);
        if (!_state.Motion.Loops)
            return before <= at && (at < now || now >= 1 && before < 1);
        var pass = MathF.Ceiling(before - at);
        return at + pass >= before && at + pass < now;
    }

    /// <summary>Returns the current pose of the layer.</summary>
    public Pose Show()
    {
        _pose.Clear();
        if (_isDone)
            return _pose;
        _state.Motion.Pose(_time, _pose, _situation);
        if (!IsFading)
        {
            _isDone = _time >= 1 && !_state.Motion.Loops && _state.Motion is PartsMotion;
            return _pose;
        }
        if (!_fromKept && _from != null)
        {
            _former.Clear();
            _from.Motion.Pose(_fromTime, _former, _situation);
        }
        _pose.Blend(_former, 1 - _fade * _fade * (3 - 2 * _fade));
        return _pose;
    }
}
