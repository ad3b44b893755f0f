using Korvanth.Engine.Drawing;

namespace Korvanth.Engine;

/// <summary>Particles such as smoke, sparks, dust and fire. They start at the object and then move independently of it.</summary>
public sealed class ParticleEffect : Component
{
    private struct Flying
    {
        public Vector3 At,
            Velocity;
        public float Age,
            Life,
            Size,
            Turn,
            Spin;
    }

    private Flying[] _flying = [];
    private Particle[] _given = [];
    private int _count;
    private float _time,
        _owed;
    private bool _isEmitting,
        _isPaused,
        _isAdvancing;
    private int _bursts;

    [Field]
    public Material? Material { get; set; }

    /// <summary>Seconds during which particles are created.</summary>
    [Field]
    public float Duration { get; set; } = 1;

    [Field]
    public bool Loops { get; set; }

    /// <summary>Starts whenever the component is enabled.</summary>
    [Field]
    public bool PlaysAtOnce { get; set; }

    /// <summary>New particles per second.</summary>
    [Field]
    public float Rate { get; set; }

    /// <summary>Particles at the beginning, and at each repetition of a looping effect.</summary>
    [Field]
    public int Burst { get; set; } = 10;

    [Field]
    public int Most { get; set; } = 200;

    // Seconds, chosen at random between x and y. The same applies to the next ranges.
    [Field]
    public Vector2 Life { get; set; } = new(0.4f, 0.8f);

    [Field]
    public Vector2 Speed { get; set; } = new(1, 3);

    [Field]
    public Vector2 Size { get; set; } = new(0.05f, 0.1f);

    /// <summary>Degrees per second.</summary>
    [Field]
    public Vector2 Spin { get; set; }

    /// <summary>The largest initial rotation in both directions, in degrees.</summary>
    [Field]
    public float Turn { get; set; } = 180;

    /// <summary>
    /// The largest angle between a particle's direction and the object's forward direction, in degrees. 180 for all directions.
    /// </summary>
    [Field]
    public float Spread { get; set; } = 25;

    /// <summary>The radius of the area in which particles start, in metres.</summary>
    [Field]
    public float Radius { get; set; }

    /// <summary>The upwards acceleration in metres per second squared.</summary>
    [Field]
    public float Lift { get; set; }

    /// <summary>The share of the speed that a particle loses per second.</summary>
    [Field]
    public float Drag { get; set; }

    /// <summary>The factor for the size, over the lifetime from 0 to 1.</summary>
    [Field]
    public Curve Growth { get; set; } = Curve.One;

    /// <summary>Over the lifetime from 0 to 1.</summary>
    [Field]
    public Gradient Colors { get; set; } = new((0, Color.White), (1, Color.White.WithAlpha(0)));

    /// <summary>The length of a particle as seconds of its movement. 0 for its normal shape.</summary>
    [Field]
    public float Stretch { get; set; }

    /// <summary>Uses its own rotation instead of facing the camera.</summary>
    [Field]
    public bool IsFlat { get; set; }

    /// <summary>Particles closer to the camera than this distance in metres fade out. 0 for particles that should block the view.</summary>
    [Field]
    public float ClearsBelow { get; set; }

    /// <summary>False after the last particle has disappeared.</summary>
    public bool IsPlaying => _isEmitting || _count > 0;

    internal ReadOnlySpan<Particle> Given => _given;

    /// <summary>Restarts the effect and those below it. Existing particles continue.</summary>
    public void Play()
    {
        foreach (var effect in GetComponentsInChildren<ParticleEffect>(true))
            effect.Begin();
    }

    /// <summary>Stops creating particles, also below this object. Existing ones continue.</summary>
    public void Stop()
    {
        foreach (var effect in GetComponentsInChildren<ParticleEffect>(true))
            effect._isEmitting = false;
    }

    /// <summary>Stops and removes all particles at once, also below this object.</summary>
    public void Clear()
    {
        foreach (var effect in GetComponentsInChildren<ParticleEffect>(true))
            (effect._isEmitting, effect._count) = (false, 0);
    }

    /// <summary>Freezes all particles until <see cref="Play"/>.</summary>
    public void Pause()
    {
        foreach (var effect in GetComponentsInChildren<ParticleEffect>(true))
            effect._isPaused = true;
    }

    /// <summary>Shows exactly these particles until the next call.</summary>
    public void SetParticles(ReadOnlySpan<Particle> particles)
    {
        if (_given.Length != particles.Length)
            _given = new Particle[particles.Length];
        particles.CopyTo(_given);
    }

    private void Begin()
    {
        if (_isPaused && IsPlaying)
        {
            _isPaused = false;
            return;
        }
        _isPaused = false;
        _isEmitting = true;
        _time = _owed = 0;
        _bursts = 0;
        GoOn();
    }

    private void GoOn()
    {
        if (_isAdvancing || !IsAttached || !IsPlaying)
            return;
        _isAdvancing = true;
        DrawnWorld.Current.Advancing.Add(this);
    }

    internal override void Attach()
    {
        DrawnWorld.Current.Particles.Add(this);
        if (PlaysAtOnce)
            Begin();
        GoOn();
    }

    internal override void Detach()
    {
        DrawnWorld.Current.Particles.Remove(this);
        _isEmitting = false;
        _count = 0;
    }

    /// <returns>False when it has ended or is hidden.</returns>
    internal bool Advance(float delta)
    {
        if (_isPaused || !IsPlaying || delta <= 0)
            return _isAdvancing = IsPlaying;
        var slowing = MathF.Max(0, 1 - Drag * delta);
        for (int i = 0; i < _count; i++)
        {
            ref var p = ref _flying[i];
            p.Age += delta;
            if (p.Age >= p.Life)
            {
                p = _flying[--_count];
                i--;
                continue;
            }
            p.Velocity = (p.Velocity + new Vector3(0, Lift * delta, 0)) * slowing;
            p.At += p.Velocity * delta;
            p.Turn += p.Spin * delta;
        }
        if (_isEmitting)
            Emit(delta);
        return true;
    }

    private void Emit(float delta)
    {
        if (_bursts == 0 || Loops && _time >= Duration * _bursts)
        {
            _bursts++;
            for (int i = 0; i < Burst; i++)
                Launch();
        }
        _time += delta;
        for (_owed += Rate * delta; _owed >= 1; _owed--)
            Launch();
        if (!Loops && _time >= Duration)
            _isEmitting = false;
    }

    private void Launch()
    {
        if (_count >= Most)
            return;
        if (_count == _flying.Length)
            Array.Resize(ref _flying, Math.Min(Most, Math.Max(16, _count * 2)));
        var turn = Rand.Value * MathF.Tau;
        // Distributed evenly over a part of a sphere.
        var along = 1 - Rand.Value * (1 - MathF.Cos(Spread * Maths.DegToRad));
        var aside = MathF.Sqrt(MathF.Max(0, 1 - along * along));
        var direction = Transform.TransformDirection(new(MathF.Cos(turn) * aside, MathF.Sin(turn) * aside, along));
        _flying[_count++] = new()
        {
            At = Transform.Position + direction * Radius,
            Velocity = direction * Pick(Speed),
            Life = MathF.Max(Pick(Life), 0.01f),
            Size = Pick(Size),
            Turn = Rand.Range(-Turn, Turn),
            Spin = Pick(Spin),
        };

        static float Pick(Vector2 range) => Rand.Range(range.X, range.Y);
    }

    /// <summary>Sorts from back to front. The order hardly changes between frames.</summary>
    private void SortFrom(Vector3 eye)
    {
        for (int i = 1; i < _count; i++)
        {
            var moved = _flying[i];
            var distance = Vector3.DistanceSquared(moved.At, eye);
            int at = i;
            for (; at > 0 && Vector3.DistanceSquared(_flying[at - 1].At, eye) < distance; at--)
                _flying[at] = _flying[at - 1];
            _flying[at] = moved;
        }
    }

    internal void Fill(BillboardBatch batch)
    {
        foreach (ref readonly var p in _given.AsSpan())
            if (p.Size > 0)
                batch.Flat(p.Position, Maths.Euler(p.Rotation), p.Size / 2, p.Color);
        if (Material?.Glow < 1)
            SortFrom(batch.Eye);
        foreach (ref readonly var p in _flying.AsSpan(0, _count))
        {
            var part = p.Age / p.Life;
            var half = p.Size * Growth.Evaluate(part) / 2;
            var color = Colors.Evaluate(part);
            if (ClearsBelow > 0)
            {
                var nearness = Math.Min(1, Vector3.Distance(p.At, batch.Eye) / ClearsBelow);
                color = color.WithAlpha(color.A * nearness * nearness);
            }
            if (half <= 0 || color.A <= 0)
                continue;
            if (Stretch > 0)
                batch.Streak(p.At - p.Velocity * Stretch, p.At, half, color);
            else if (IsFlat)
                batch.Flat(p.At, Transform.Rotation, half, color);
            else
                batch.Facing(p.At, half, p.Turn, color);
        }
    }
}
