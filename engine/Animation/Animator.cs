using Korvanth.Engine.Animation;

namespace Korvanth.Engine;

/// <summary>
/// Moves people, weapons, cameras and screens by the states of a graph. Bones and parts are found by their names below it; an
/// animator below another is posed after it and wins.
/// </summary>
public sealed class Animator : Component
{
    private static readonly PerApp<Animators> _all = new(() => new Animators());

    private readonly Situation _situation = new();
    private readonly List<Event> _due = [];
    private AnimatorGraph? _graph;
    private Skeleton? _skeleton;
    private GraphPlayer? _player;
    private Puppet? _puppet;

    /// <summary>Assigning one, even the same, begins anew with all parameters at their first values.</summary>
    [Field]
    public AnimatorGraph? Graph
    {
        get => _graph;
        set
        {
            if (_graph?.Moves != value?.Moves)
                LetGo();
            _graph = value;
            _player = value == null ? null : new GraphPlayer(value, _situation);
            _puppet?.Unbind();
        }
    }

    [Field]
    public Skeleton? Skeleton
    {
        get => _skeleton;
        set
        {
            _skeleton = value;
            LetGo();
        }
    }

    /// <summary>Switching the object off keeps the states instead of going back to the first ones.</summary>
    public bool KeepState;

    /// <summary>In the graph's order.</summary>
    public IReadOnlyList<AnimatorParameter> Parameters => _graph == null ? [] : _graph.Known;

    public int LayerCount => _player?.Layers.Length ?? 0;

    /// <summary>The number that stands for a name: the same on every machine.</summary>
    public static int Hash(string name) => NameHash.Of(name);

    public void SetFloat(int id, float value) => _player?.Set(id, value, ParameterKind.Float);

    public void SetFloat(string name, float value) => SetFloat(Hash(name), value);

    public void SetInt(int id, int value) => _player?.Set(id, value, ParameterKind.Int);

    public void SetInt(string name, int value) => SetInt(Hash(name), value);

    public void SetBool(int id, bool value) => _player?.Set(id, value ? 1 : 0, ParameterKind.Bool);

    public void SetBool(string name, bool value) => SetBool(Hash(name), value);

    /// <summary>Stays set until a transition uses it. Lost on an animator that does not run.</summary>
    public void SetTrigger(int id)
    {
        if (Running)
            _player?.Set(id, 1, ParameterKind.Trigger);
    }

    public void SetTrigger(string name) => SetTrigger(Hash(name));

    public void ResetTrigger(int id) => _player?.Set(id, 0, ParameterKind.Trigger);

    public void ResetTrigger(string name) => ResetTrigger(Hash(name));

    public float GetFloat(int id) => _player?.Get(id) ?? 0;

    public float GetFloat(string name) => GetFloat(Hash(name));

    public int GetInt(int id) => (int)GetFloat(id);

    public int GetInt(string name) => GetInt(Hash(name));

    public bool GetBool(int id) => GetFloat(id) != 0;

    public bool GetBool(string name) => GetBool(Hash(name));

    /// <summary>During a transition the state that it leaves.</summary>
    public StateInfo GetState(int layer) => LayerAt(layer)?.Now ?? default;

    /// <summary>The state to which a transition leads.</summary>
    public StateInfo GetNextState(int layer) => LayerAt(layer)?.Next ?? default;

    public bool InTransition(int layer) => LayerAt(layer)?.IsFading ?? false;

    public TransitionInfo GetTransition(int layer) => LayerAt(layer)?.Transition ?? default;

    private LayerPlayer? LayerAt(int layer) =>
        _player != null && layer >= 0 && layer < _player.Layers.Length ? _player.Layers[layer] : null;

    /// <summary>The next pose shows exactly this time, and a running transition ends.</summary>
    /// <param name="time">in lengths; wraps in loops, holds in others</param>
    public void Play(int state, int layer = 0, float time = 0) => LayerAt(layer)?.Play(state, time);

    public void Play(string state, int layer = 0, float time = 0) => Play(Hash(state), layer, time);

    /// <param name="duration">in lengths of the new state, as the offset</param>
    public void CrossFade(int state, float duration, int layer = 0, float offset = 0) => LayerAt(layer)?.CrossFade(state, duration, offset);

    public void CrossFade(string state, float duration, int layer = 0, float offset = 0) => CrossFade(Hash(state), duration, layer, offset);

    /// <summary>Goes on by some seconds and poses at once; with 0 it shows the pose as of now.</summary>
    public void Evaluate(float seconds)
    {
        Pose(seconds);
        CallDue();
    }

    /// <summary>Adds a clip of the body once to whatever it does: a flinch, the push before a fall.</summary>
    /// <param name="share">how much of it; below 0 to the other side</param>
    public void Add(Clip clip, float share = 1)
    {
        if (_graph is { Moves: GraphTarget.Person })
            _player?.Additions.Add(clip, share);
    }

    /// <summary>Where a hand or a foot is wanted in this frame; to be called from OnAnimatorIk.</summary>
    /// <param name="hint">a place to which the elbow or the knee points</param>
    public void SetIk(IkLimb limb, Vector3 position, Quaternion rotation, float weight, Vector3? hint = null) =>
        (_puppet as PersonPuppet)?.SetGoal(limb, position, rotation, weight, hint);

    /// <summary>Degrees by which the present move turns its owner's view: pitch, yaw, roll.</summary>
    public Vector3 ViewShake =>
        Person is { } person ? new(person.Row[Handle.Camera + 1], person.Row[Handle.Camera], person.Row[Handle.Camera + 2]) : Vector3.Zero;

    internal PersonPuppet? Person => _puppet as PersonPuppet;

    internal void Pose(float seconds)
    {
        if (_graph == null || _player == null)
            return;
        _puppet ??= Puppet.For(this, _graph);
        _puppet.Observe(_situation, seconds);
        _player.Advance(seconds, _due);
        _puppet.Apply(_player, seconds);
    }

    internal void CallIk()
    {
        foreach (var component in SceneObject.Components)
            if (component.Kind.HasAnimatorIk && component.Running)
                Guard.Try(component, static c => c.OnAnimatorIk());
    }

    /// <summary>Calls of clips come after all poses, so that they see the whole frame.</summary>
    internal void CallDue()
    {
        for (int i = 0; i < _due.Count; i++)
            ClipCalls.Make(this, _due[i]);
        _due.Clear();
    }

    internal override void Attach() => _all.Value.Add(this);

    internal override void Detach()
    {
        _all.Value.Remove(this);
        if (SceneObject.Active)
            return;
        _due.Clear();
        _puppet?.Rest();
        if (!KeepState)
            _player?.Reset();
    }

    internal override void Release() => LetGo();

    private void LetGo()
    {
        _puppet?.Unbind();
        _puppet = null;
    }

    internal static void PoseAll() => _all.Value.Pose();
}
