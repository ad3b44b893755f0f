namespace Korvanth.Vashmere.Sound.Ambient;

/// <summary>A place with its own sound. It plays while the player whom the camera shows is in one of its boxes.</summary>
public sealed class AmbientSoundZone : Component
{
    private AmbientZoneEmitter _emitter = null!;
    private bool _started;
    private int _insideCount;

    public void Initialize(Parameter sound)
    {
        _emitter = new(sound.SoundEvent, Transform.Position, sound.ExitByParameter);
        foreach (var box in SceneObject.GetComponentsInChildren<BoxCollider>())
            box.SceneObject.AddComponent<ColliderTrigger>().Zone = this;
    }

    public void Enter()
    {
        if (_started)
            throw new InvalidOperationException("Ambient already started !");
        _emitter.Start();
        _started = true;
    }

    public void Exit()
    {
        if (!_started)
            throw new InvalidOperationException("Ambient does not started!");
        _emitter.Stop();
        _started = false;
    }

    protected override void OnDestroyed() => _emitter.Stop();

    /// <summary>Reports objects that enter and leave. All boxes of a zone count as one area.</summary>
    public sealed class ColliderTrigger : Component
    {
        public AmbientSoundZone Zone = null!;

        protected override void OnCreated()
        {
            SceneObject.Layer = Layers.AmbientSoundZoneLayer;
            this.GetRequireComponent<BoxCollider>().IsTrigger = true;
        }

        protected override void OnTriggerEnter(Collider other)
        {
            if (Zone._insideCount++ == 0)
                Zone.Enter();
        }

        protected override void OnTriggerLeave(Collider other)
        {
            if (--Zone._insideCount == 0)
                Zone.Exit();
        }
    }
}

/// <summary>Plays the sound of a zone at the zone's position.</summary>
public sealed class AmbientZoneEmitter(string path, Vector3 position, bool exitByParameter)
{
    private readonly AudioEvent _description = Audio.GetEvent(path);
    private AudioInstance? _instance;

    public void Start()
    {
        if (_instance != null)
            return;
        _instance = _description.Create();
        _instance.SetPosition(position);
        _instance.Start();
    }

    public void Stop()
    {
        if (exitByParameter)
            _instance?.Set(SoundParameters.Exit, 1);
        else
            _instance?.StopNow();
        _instance?.Release();
        _instance = null;
    }
}
