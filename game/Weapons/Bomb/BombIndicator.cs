namespace Korvanth.Vashmere.Weapons;

/// <summary>The light on the bomb. Each flash starts bright and fades. It looks brighter from nearby.</summary>
public sealed class BombIndicator : Component
{
    private Flare? _flare;
    private Transform _transform = null!;
    private Transform? _camera;
    private float _brightness;
    private float _period;
    private float _timeLeft;
    private bool _repeat;

    /// <summary>The look of the next flash.</summary>
    public FlareLook? Flare { get; set; }

    protected override void OnCreated() => Init();

    /// <summary>Initializes the light. Every user calls this, so it may be called several times.</summary>
    public void Init()
    {
        if (_flare != null)
            return;
        _flare = this.GetRequireComponent<Flare>();
        _transform = Transform;
        _flare.Enabled = Enabled = false;
    }

    /// <param name="period">The length of a flash in seconds.</param>
    /// <param name="brightness">The brightness at a distance of one metre.</param>
    public void Flash(float period, float brightness, bool repeat)
    {
        (_brightness, _period, _timeLeft, _repeat) = (brightness, period, period, repeat);
        _flare!.Look = Flare;
        _flare.Enabled = Enabled = true;
        Fade();
    }

    public void TurnOff() => _flare!.Enabled = Enabled = false;

    protected override void OnDisabled() => _flare!.Enabled = false;

    protected override void OnFrame() => Fade();

    private void Fade()
    {
        if (_period <= 0)
            return;
        if (_camera == null)
            _camera = MainCamera.Instance.CachedTransform;
        var distance = Vector3.Distance(_transform.Position, _camera.Position);
        _flare!.Brightness = _brightness * (_timeLeft / _period) / distance;
        _timeLeft -= Time.Delta;
        if (_timeLeft > 0)
            return;
        if (_repeat)
            _timeLeft = _period;
        else
            Enabled = false;
    }
}
