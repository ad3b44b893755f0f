namespace Korvanth.Engine.Sounds;

/// <summary>Plays one variant of a sound for both ears. The mixer reuses these objects.</summary>
internal sealed class Voice
{
    private const double HeadDelay = 0.00062 * Mixer.Rate;

    private readonly Ear[] _ears = new Ear[2];
    private LoadedLayer _layer = null!;
    private Take _take = null!;
    private float _gain;
    private double _pitch,
        _place,
        _open;
    private int _wait;
    private bool _started;

    public Playing Owner { get; private set; } = null!;

    public float Loudness { get; private set; }

    public bool IsOver { get; private set; }

    /// <summary>Below 1 it fades out for more important sounds.</summary>
    public float Fade { get; set; }

    public void Begin(Playing owner, LoadedLayer layer, Take take, float gain, double pitch, int wait)
    {
        (Owner, _layer, _take, _gain, _pitch, _wait) = (owner, layer, take, gain, pitch, wait);
        (_place, _open, _started, IsOver, Fade, Loudness) = (0, 0, false, false, 1, gain);
        Array.Clear(_ears);
    }

    /// <summary>
    /// Adds one block. The ear away from the source hears the sound later, quieter and more muffled. Sounds from behind are also a little
    /// muffled.
    /// </summary>
    public void Add(Span<float> output, in Heard heard)
    {
        // Looping layers fade in and out. Other layers have a constant volume.
        var open = _layer.Gain.Evaluate(Owner.Value(_layer.By));
        _open = _started && _layer.Loops ? _open + (open - _open) * 0.015 : open;
        var target = _gain * heard.Gain * (float)_open * Fade * Owner.Fade * Owner.Event.Volume.Value;
        Loudness = target;
        var frames = output.Length / 2;
        var first = Math.Min(_wait, frames);
        _wait -= first;
        for (var side = 0; side < 2; side++)
        {
            var far = MathF.Max(0, side == 0 ? heard.Side : -heard.Side);
            var goal = new Ear
            {
                Gain = target * (side == 0 ? heard.Left : heard.Right),
                Delay = HeadDelay * far,
                Dull = Dullness(heard.Tone * (1 - 0.75f * far)),
            };
            var now = _started ? _ears[side] : goal;
            // Skips inactive looping layers.
            if (goal.Gain < 1e-5f && now.Gain < 1e-5f)
                _ears[side] = goal;
            else
                _ears[side] = Add(output, side, first, frames, now, goal);
        }
        _started = true;
        _place += (frames - first) * _pitch;
        if (_layer.Loops)
            _place %= _take.Length;
        else
            IsOver = _place > _take.Length + HeadDelay;
    }

    private Ear Add(Span<float> output, int side, int first, int frames, Ear now, in Ear goal)
    {
        var channel = _take.Channels == 2 ? side : 0;
        var (louder, later) = ((goal.Gain - now.Gain) / frames, (goal.Delay - now.Delay) / frames);
        for (var i = first; i < frames; i++)
        {
            now.Gain += louder;
            now.Delay += later;
            var x = Read(_place + (i - first) * _pitch - now.Delay, channel);
            now.Low += (x - now.Low) * goal.Dull;
            now.Lower += (now.Low - now.Lower) * goal.Dull;
            output[2 * i + side] += now.Lower * now.Gain;
        }
        return now;
    }

    // The sound for one ear, and the state of its filter.
    private struct Ear
    {
        public float Gain,
            Dull,
            Low,
            Lower;
        public double Delay;
    }

    private static float Dullness(float hertz) => hertz > 15000 ? 1 : 1 - MathF.Exp(-2 * MathF.PI * hertz / Mixer.Rate);

    // Interpolates between four samples, which keeps high frequencies at another pitch.
    private float Read(double place, int channel)
    {
        var i = (int)Math.Floor(place);
        var t = (float)(place - i);
        var (a, b, c, d) = (At(i - 1, channel), At(i, channel), At(i + 1, channel), At(i + 2, channel));
        return b + 0.5f * t * (c - a + t * (2 * a - 5 * b + 4 * c - d + t * (3 * (b - c) + d - a)));
    }

    private float At(int i, int channel)
    {
        if (_layer.Loops)
            i =
                i < 0 ? i + _take.Length
                : i >= _take.Length ? i - _take.Length
                : i;
        return _take.At(i, channel);
    }
}
