namespace Korvanth.Vashmere.Effects;

/// <summary>Shows tracers of flying bullets and plays a sound when one passes the camera.</summary>
public sealed class BulletTraceEmitter : AbstractEffectsEmitter<BulletTraceEmitter>
{
    private readonly List<BulletTracer> _tracers = [];
    private readonly Queue<BulletTracer> _freeTracers = [];
    private BulletTraceEffectParams _params = null!;
    private BulletTraceCameraTrigger _cameraTrigger = null!;

    /// <summary>Call this once for each match.</summary>
    public void Initialize(Camera camera)
    {
        _params = ResourceLoader.Load<BulletTraceEffectParams>("Effects/BulletTraceParams");
        _cameraTrigger = camera.AddComponent<BulletTraceCameraTrigger>();
        _cameraTrigger.Initialize(_params.SoundParameters);
        Initialize(_params.EffectDetails);
    }

    protected override void SetPoolSize(int count)
    {
        for (var i = 0; i < count; i++)
        {
            var tracer = Clone(_params.Template, Transform).GetRequireComponent<BulletTracer>();
            tracer.Initialize(_params);
            _tracers.Add(tracer);
        }
        foreach (var tracer in _tracers)
            tracer.Deactivate();
    }

    protected override void DestroyAll()
    {
        foreach (var tracer in _tracers)
            Destroy(tracer.SceneObject);
        _tracers.Clear();
        _freeTracers.Clear();
    }

    /// <param name="origin">The position of the muzzle.</param>
    /// <param name="target">Where the bullet stops.</param>
    /// <param name="thirdPerson">Whether the shooter is seen in third person.</param>
    /// <param name="throughSight">Whether the shooter is looking through a sight.</param>
    /// <param name="teamEnemy">A parameter of the sound: 0 if the shooter is on the player's team, otherwise 1.</param>
    public void Emit(Vector3 origin, Vector3 target, BulletTraceType traceType, bool thirdPerson, bool throughSight, float teamEnemy)
    {
        if (_tracers.Count == 0)
            return;
        // If no tracer is free, reuse the first one.
        var tracer = _freeTracers.TryDequeue(out var free) ? free : _tracers[0];
        tracer.Launch(origin, target, traceType, thirdPerson, throughSight);
        if (thirdPerson)
            _cameraTrigger.CheckFlyBy(origin, target, teamEnemy);
    }

    internal void Release(BulletTracer tracer) => _freeTracers.Enqueue(tracer);

    protected override void OnFrame()
    {
        foreach (var tracer in _tracers)
            tracer.Tick();
    }
}
