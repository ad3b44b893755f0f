namespace Korvanth.Vashmere.Player;

/// <summary>
/// Reads what other clients need from a player's animator, and applies it to theirs. It only sends floats and states: a state with its
/// time, or for a moment after a change as a fade.
/// </summary>
public sealed class MecanimSynchronizer
{
    /// <summary>How long a transition is included in snapshots, in seconds, in case one of them gets lost.</summary>
    private const float FadeIsToldFor = 0.7f;

    private const int LongestHistory = 10;

    /// <summary>Angles are divided by this, because they would not fit into a byte in steps of 0.05.</summary>
    private const float AngleShare = 36;

    private static readonly int _rotAngle = Animator.Hash("RotAngle");

    private readonly Dictionary<int, PlayerMecanimConfig.StateHashToStringPair> _excluded = [];
    private readonly LayerStateChange[] _changes = new LayerStateChange[MecanimStateMessage.SentLayers];
    private readonly List<List<LayerStateMessage>> _history = [];
    private PlayerMecanimConfig _config = null!;
    private Animator _animator = null!;

    /// <summary>The floats that are sent, in the order of the graph.</summary>
    private int[] _floats = [];
    private MecanimStateMessage? _lastReceived;
    private float _time;

    /// <summary>Whether received states are replaced as the configuration says.</summary>
    public bool RemapEnabled { get; set; } = true;

    /// <summary>Whether the states of all frames are recorded for <see cref="TakeHistory"/>.</summary>
    public bool RecordsHistory { get; set; }

    /// <summary>Call this once, before there is an animator.</summary>
    public void Init(PlayerMecanimConfig config)
    {
        _config = config;
        foreach (var state in config.ExcludedStates)
            _excluded[state.NameHash = Animator.Hash(state.Name)] = state;
        var probe = new SceneObject("AnimatorProbe").AddComponent<Animator>();
        (probe.Skeleton, probe.Graph) = (config.CharacterAvatar, config.AnimatorController);
        var own = config.nonSyncParatetres.Select(Animator.Hash).ToHashSet();
        _floats = [.. probe.Parameters.Where(p => p.Kind == ParameterKind.Float && !own.Contains(p.Hash)).Select(p => p.Hash)];
        EngineObject.DestroyNow(probe.SceneObject);
    }

    /// <summary>Called when the player gets another model.</summary>
    public void Bind(Animator animator)
    {
        if (animator.LayerCount > _changes.Length)
            throw new InvalidOperationException($"{animator} has {animator.LayerCount} layers; only {_changes.Length} travel.");
        _animator = animator;
        RemapEnabled = true;
        Array.Fill(_changes, new(-1, 0, null));
    }

    /// <summary>Looks for changed states on the owner's client. Call this after the animator has been updated.</summary>
    public void Tick(float time)
    {
        _time = time;
        for (var i = 0; i < _animator.LayerCount; i++)
        {
            var hash = HashOf(i);
            if (_changes[i].StateHash != hash)
                _changes[i] = new(hash, time, FadeOf(i));
        }
        if (RecordsHistory)
            RecordHistory();
    }

    private void RecordHistory()
    {
        _history.Add([.. CaptureLayers()]);
        if (_history.Count > LongestHistory)
            _history.RemoveAt(0);
    }

    /// <summary>Returns what was recorded since the last call, and the last row of that call.</summary>
    public LayerStateHistoryMessage TakeHistory()
    {
        if (_history.Count == 0)
            RecordHistory();
        var history = new LayerStateHistoryMessage { rows = [.. _history] };
        _history.RemoveRange(0, _history.Count - 1);
        return history;
    }

    public MecanimStateMessage Capture()
    {
        var message = new MecanimStateMessage
        {
            LayerCount = _animator.LayerCount,
            Layers = CaptureLayers(),
            Floats = new float[_floats.Length],
        };
        for (var i = 0; i < _floats.Length; i++)
            message.Floats[i] = _animator.GetFloat(_floats[i]) / ShareOf(_floats[i]);
        return message;
    }

    /// <param name="visible">Whether the player is visible. Otherwise the animator is not changed.</param>
    public void Apply(MecanimStateMessage message, bool visible)
    {
        if (message.Layers is not { Length: > 0 } layers)
            return;
        _lastReceived = message;
        if (RemapEnabled)
            RemapStates(layers);
        if (!visible)
            return;
        // Another client may send the wrong number of values.
        for (var i = 0; i < Math.Min(_floats.Length, message.Floats?.Length ?? 0); i++)
            _animator.SetFloat(_floats[i], message.Floats![i] * ShareOf(_floats[i]));
        foreach (var layer in layers)
            Show(layer);
    }

    /// <summary>Returns null if nothing has been received yet.</summary>
    public LayerStateMessage? GetReceivedLayer(int layer)
    {
        if (_lastReceived == null)
            return null;
        var received = _lastReceived.Layers![layer];
        received.FromSnapshot = true;
        return received;
    }

    public bool IsExcluded(int hash) => _excluded.ContainsKey(hash);

    public MecanimTransitionInfo? FindTransition(int hash)
    {
        foreach (var transition in _config.transitionList)
            if (transition.NameHash == hash)
                return transition;
        return null;
    }

    public PlayerMecanimConfig.StatePair? FindStatePair(int hash)
    {
        foreach (var pair in _config.StateRemaper)
            if (pair.SourceStateHash == hash)
                return pair;
        return null;
    }

    private LayerStateMessage[] CaptureLayers()
    {
        var layers = new LayerStateMessage[_animator.LayerCount];
        for (var i = 0; i < layers.Length; i++)
            StampTransition(layers[i] = CaptureLayer(i));
        return layers;
    }

    private LayerStateMessage CaptureLayer(int layer)
    {
        var state = StateOf(layer);
        return new()
        {
            Layer = layer,
            Time = _time,
            StateHash = state.Hash,
            NormalizedTime = state.Time,
            TimeRate = state.Speed * state.SpeedMultiplier / state.Length,
        };
    }

    private void StampTransition(LayerStateMessage layer)
    {
        var change = _changes[layer.Layer];
        layer.EnterTime = change.Time;
        if (change.Fade == null || _time - change.Time >= FadeIsToldFor)
            return;
        layer.InTransition = true;
        (layer.TransitionDuration, layer.TransitionOffset) = (change.Fade.duration, change.Fade.offset);
    }

    private void RemapStates(LayerStateMessage[] layers)
    {
        foreach (var layer in layers)
            if (FindStatePair(layer.StateHash) is { } pair)
                (layer.StateHash, layer.InTransition) = (pair.TargetStateHash, false);
    }

    private void Show(LayerStateMessage layer)
    {
        if (IsExcluded(layer.StateHash))
            return;
        if (!layer.InTransition)
            _animator.Play(layer.StateHash, layer.Layer, layer.NormalizedTime);
        else if (HashOf(layer.Layer) != layer.StateHash)
            _animator.CrossFade(layer.StateHash, layer.TransitionDuration, layer.Layer, layer.TransitionOffset);
    }

    /// <summary>Returns the layer's next state during a transition, otherwise its current state.</summary>
    private StateInfo StateOf(int layer) => _animator.InTransition(layer) ? _animator.GetNextState(layer) : _animator.GetState(layer);

    private int HashOf(int layer) => _animator.InTransition(layer) ? _animator.GetNextStateHash(layer) : _animator.GetStateHash(layer);

    private MecanimTransitionInfo? FadeOf(int layer) =>
        _animator.InTransition(layer) ? FindTransition(_animator.GetTransition(layer).NameHash) : null;

    private static float ShareOf(int parameter) => parameter == _rotAngle ? AngleShare : 1;

    /// <summary>The last change of state in a layer.</summary>
    /// <param name="Fade">Null if there was no transition or it is not sent.</param>
    private readonly record struct LayerStateChange(int StateHash, float Time, MecanimTransitionInfo? Fade);
}
