/*
 * Delays the frames by 96 in a ring buffer and applies one gain to both channels. Each arriving
 * frame stores the gain it needs, and the lowest one stored is the goal. The state continues
 * across calls of Run.
 */
namespace Korvanth.Engine.Sounds;

/// <summary>The last stage of the mix. It looks 2 ms ahead and lowers the volume in time, so that loud sounds never clip.</summary>
internal sealed class Limiter
{
    private const int Ahead = 96;
    private const float Ceiling = 0.89f;

    private readonly float[] _late = new float[Ahead * 2];
    private readonly float[] _needs = new float[Ahead];
    private int _place;
    private float _gain = 1,
        _lowest = 1;

    /// <summary>
    /// With zeros, Lowest would return 0 and pull the gain towards silence.
    /// </summary>
    public Limiter() => Array.Fill(_needs, 1);

    public void Run(Span<float> frames)
    {
        for (var i = 0; i < frames.Length; i += 2)
        {
            var peak = MathF.Max(MathF.Abs(frames[i]), MathF.Abs(frames[i + 1]));
            _needs[_place] = peak > Ceiling ? Ceiling / peak : 1;
            // The overwritten entry may have been the lowest, so only a new minimum avoids the
            // search.
            _lowest = _needs[_place] < _lowest ? _needs[_place] : Lowest();

            // A peak of 1.78 needs 0.5. At 7% per frame, about 0.1% of the way is left after 96
            // frames; the clamp below limits any remainder.
            _gain += (_lowest - _gain) * (_lowest < _gain ? 0.07f : 0.0004f);
            var late = _late.AsSpan(_place * 2, 2);
            var (left, right) = (late[0], late[1]);
            (late[0], late[1]) = (frames[i], frames[i + 1]);
            frames[i] = Math.Clamp(left * _gain, -0.97f, 0.97f);
            frames[i + 1] = Math.Clamp(right * _gain, -0.97f, 0.97f);
            _place = (_place + 1) % Ahead;
        }
    }

    private float Lowest()
    {
        var lowest = 1f;
        foreach (var need in _needs)
            lowest = MathF.Min(lowest, need);
        return lowest;
    }
}
