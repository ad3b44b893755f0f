using Korvanth.Engine.Animation;

namespace Korvanth.Engine;

/// <summary>
/// Animates people, weapons, cameras and screens by the states of a graph. Bones and parts are found by their names below this object. An
/// animator below another one is applied after it and overrides it.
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

    /// <summary>Assigning a graph, even the same one, resets all states and parameters.</summary>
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

    /// <summary>Keeps the current states while the object is inactive. Otherwise it starts again with the first ones.</summary>
    public bool KeepState;

    /// <summary>In the order of the graph.</summary>
    public IReadOnlyList<AnimatorParameter> Parameters => _graph == null ? [] : _graph.Known;

    public int LayerCount => _player?.Layers.Length ?? 0;

    /// <summary>The hash of a name, the same on every computer.</summary>
    public static int Hash(string name) => NameHash.Of(name);

    public void SetFloat(int id, float value) => _player?.Set(id, value, ParameterKind.Float);

    public void SetFloat(string name, float value) => SetFloat(Hash(name), value);

    public void SetInt(int id, int value) => _player?.Set(id, value, ParameterKind.Int);

    public void SetInt(string name, int value) => SetInt(Hash(name), value);

    public void SetBool(int id, bool value) => _player?.Set(id, value ? 1 : 0, ParameterKind.Bool);

    public void SetBool(string name, bool value) => SetBool(Hash(name), value);

    /// <summary>The trigger stays set until a transition uses it. It is lost if the animator does not run.</summary>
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

    /// <summary>During a transition this is the state that ends.</summary>
    public StateInfo GetState(int layer) => LayerAt(layer)?.Now ?? default;

    /// <summary>The target state of a transition.</summary>
    public StateInfo GetNextState(int layer) => LayerAt(layer)?.Next ?? default;

    /// <summary>The same as the hash of <see cref="GetState"/>, which takes longer.</summary>
    public int GetStateHash(int layer) => LayerAt(layer)?.NowHash ?? 0;

    public int GetNextStateHash(int layer) => LayerAt(layer)?.NextHash ?? 0;

    public bool InTransition(int layer) => LayerAt(layer)?.IsFading ?? false;

    public TransitionInfo GetTransition(int layer) => LayerAt(layer)?.Transition ?? default;

    private LayerPlayer? LayerAt(int layer) =>
        _player != null && layer >= 0 && layer < _player.Layers.Length ? _player.Layers[layer] : null;

    /// <summary>The next pose shows exactly this time. Ends a running transition.</summary>
    /// <param name="time">As a multiple of the length. Looping clips start again after 1, others stop there.</param>
    public void Play(int state, int layer = 0, float time = 0) => LayerAt(layer)?.Play(state, time);

    public void Play(string state, int layer = 0, float time = 0) => Play(Hash(state), layer, time);

    /// <param name="duration">As a multiple of the new state's length, like the offset.</param>
    public void CrossFade(int state, float duration, int layer = 0, float offset = 0) => LayerAt(layer)?.CrossFade(state, duration, offset);

    public void CrossFade(string state, float duration, int layer = 0, float offset = 0) => CrossFade(Hash(state), duration, layer, offset);

    /// <summary>Advances by some seconds and poses at once. 0 shows the current pose.</summary>
    public void Evaluate(float seconds)
    {
        Pose(seconds);
        CallDue();
    }

    /// <summary>Plays a clip of the body once, in addition to all others, for example a reaction to a hit.</summary>
    /// <param name="share">The strength. Negative values mirror the clip.</param>
    public void Add(Clip clip, float share = 1)
    {
        if (_graph is { Moves: GraphTarget.Person })
            _player?.Additions.Add(clip, share);
    }

    /// <summary>The target of a hand or foot in this frame. Call it from OnAnimatorIk.</summary>
    /// <param name="hint">The point towards which the elbow or knee bends.</param>
    public void SetIk(IkLimb limb, Vector3 position, Quaternion rotation, float weight, Vector3? hint = null) =>
        (_puppet as PersonPuppet)?.SetGoal(limb, position, rotation, weight, hint);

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

    /// <summary>Methods that clips call run after all poses, so that they see the complete frame.</summary>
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
