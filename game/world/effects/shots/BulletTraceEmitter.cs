namespace Korvanth.Vashmere.Effects;

/// <summary>Shows flying bullets, and plays the sound of those that pass the camera.</summary>
public sealed class BulletTraceEmitter : AbstractEffectsEmitter<BulletTraceEmitter>
{
    private readonly List<BulletTracer> _tracers = [];
    private readonly Queue<BulletTracer> _freeTracers = [];
    private BulletTraceEffectParams _params = null!;
    private BulletTraceCameraTrigger _cameraTrigger = null!;

    /// <summary>Called once for each match.</summary>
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
    /// <param name="target">The end of the bullet's path.</param>
    /// <param name="thirdPerson">False for the first-person weapon.</param>
    /// <param name="throughSight">The shooter is aiming through a sight.</param>
    /// <param name="teamEnemy">The value for the sound: 0 for the player's team, 1 for others.</param>
    public void Emit(Vector3 origin, Vector3 target, BulletTraceType traceType, bool thirdPerson, bool throughSight, float teamEnemy)
    {
        if (_tracers.Count == 0)
            return;
        // If all are in use, the first one is reused.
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
