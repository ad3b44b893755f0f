namespace Korvanth.Vashmere.Effects;

/// <summary>Lets bullets be seen as they fly, and heard when they pass the camera.</summary>
public sealed class BulletTraceEmitter : AbstractEffectsEmitter<BulletTraceEmitter>
{
    private readonly List<BulletTracer> _tracers = [];
    private readonly Queue<BulletTracer> _freeTracers = [];
    private BulletTraceEffectParams _params = null!;
    private BulletTraceCameraTrigger _cameraTrigger = null!;

    /// <summary>Once for each match, with its main camera.</summary>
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

    /// <param name="origin">The muzzle.</param>
    /// <param name="target">Where the bullet's way ends.</param>
    /// <param name="thirdPerson">The gun is seen from outside.</param>
    /// <param name="throughSight">The shooter looks through a sight.</param>
    /// <param name="teamEnemy">For the sound: 0 if the shooter is on the player's team, else 1.</param>
    public void Emit(Vector3 origin, Vector3 target, BulletTraceType traceType, bool thirdPerson, bool throughSight, float teamEnemy)
    {
        if (_tracers.Count == 0)
            return;
        // Without a free one, the first begins anew wherever it is.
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
