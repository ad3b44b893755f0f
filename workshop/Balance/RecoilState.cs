/*
 * Carries a gun's recoil from one shot to the next. Shoot moves the offset by the step that the
 * previous call stored, lets it fall back for the time since, and stores a new step. Start from
 * Fresh and call it on the same variable in order of time, since a copy of the struct goes its own
 * way.
 */
namespace Korvanth.Workshop.Balance;

/// <summary>The recoil rules of the game, to the letter: offset and spread of each shot.</summary>
public struct RecoilState
{
    private Vector2 _offset;
    private float _progress,
        _step,
        _last;

    /// <summary>
    /// Past 2, the pattern repeats its part from 1 to 2: 2.3 becomes 1.3.
    /// </summary>
    private static float Wrap(float p) => p > 2 ? 1 + (p - MathF.Floor(p)) : p;

    private static Vector2 Point(Gun g, float p) => new(g.Up.Evaluate(p) * g.Climb, g.Across.Evaluate(p) * g.Swing);

    public static RecoilState Fresh => new() { _last = -100 };

    /// <summary>x: degrees up, y: degrees aside, z: radius of what the pattern adds.</summary>
    public Vector3 Shoot(Gun g, float time)
    {
        float dt = time - _last,
            one = 1f / g.Magazine,
            p1 = Wrap(one + _progress);
        var way = Point(g, p1) - _offset;
        // Normalizing a vector of length zero would give NaN.
        way = way.LengthSquared() < 1e-9f ? default : Vector2.Normalize(way);
        // A shot before the rise has ended gets only the elapsed share of the step and of the
        // progress.
        if (dt < g.Rise - 1e-4f)
        {
            _progress += dt / g.Rise * one;
            _offset += way * _step * (dt / g.Rise);
        }
        else
        {
            float t2 = MathF.Max(0, dt - g.Rise),
                gap = g.Interval - g.Rise;
            _offset = (_offset + way * _step) * g.Back.Evaluate(t2 / (g.Calm * g.CalmBy.Evaluate(p1)));
            float peak = one + _progress;
            if (t2 >= gap)
                peak *= g.Back.Evaluate((t2 - gap) / (g.Calm * g.CalmBy.Evaluate(peak)));
            _progress = peak;
        }
        _step = MathF.Min((Point(g, one + Wrap(_progress)) - _offset).Length(), 2);
        _last = time;
        return new(_offset, g.Random.Evaluate(Wrap(_progress)));
    }
}
