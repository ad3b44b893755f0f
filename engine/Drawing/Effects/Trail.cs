/*
 * Keeps recent positions of an object in a ring buffer and draws bands between them. Advance drops
 * expired points and records the new position, and Fill connects the points from the object back
 * to the oldest one.
 */
using Korvanth.Engine.Drawing;

namespace Korvanth.Engine;

/// <summary>A ribbon behind a moving object. It is cleared when it is disabled.</summary>
public sealed class Trail : Component
{
    private const int Most = 64;

    private readonly (Vector3 At, float Time)[] _points = new (Vector3, float)[Most];
    private int _first,
        _count;

    /// <summary>From the object to the end of the trail.</summary>
    [Field]
    public Gradient Colors { get; set; } = new((0, Color.White), (1, Color.White.WithAlpha(0)));

    [Field]
    public Material? Material { get; set; }

    /// <summary>The lifetime of each point.</summary>
    [Field]
    public float Seconds { get; set; } = 0.5f;

    [Field]
    public float Width { get; set; } = 0.05f;

    internal override void Attach() => DrawnWorld.Current.Trails.Add(this);

    internal override void Detach()
    {
        DrawnWorld.Current.Trails.Remove(this);
        // The start index may keep its value, because all indices wrap around.
        _count = 0;
    }

    internal void Advance()
    {
        var (at, now) = (Transform.Position, Time.Now);
        while (_count > 0 && now - _points[_first].Time > Seconds)
            (_first, _count) = ((_first + 1) % Most, _count - 1);
        // Skips points within 5 cm of the newest one, so a resting object adds none and its trail
        // expires.
        if (_count > 0 && Vector3.DistanceSquared(Point(_count - 1).At, at) < 0.0025f)
            return;
        // When full, the oldest point makes room even if it has not expired.
        if (_count == Most)
            (_first, _count) = ((_first + 1) % Most, _count - 1);
        _points[(_first + _count++) % Most] = (at, now);
    }

    internal void Fill(BillboardBatch batch)
    {
        var at = Transform.Position;
        for (int i = _count - 1; i >= 0; i--)
        {
            var (next, time) = Point(i);
            var age = (Time.Now - time) / Seconds;
            // The older end decides the colour of the band. Bands of almost no length are skipped,
            // as they have no direction.
            if (Vector3.DistanceSquared(at, next) > 1e-8f)
                batch.Band(next, at, Width / 2, Colors.Evaluate(age));
            at = next;
        }
    }

    /// <summary>
    /// Counts from the oldest point: with a start of 62, index 3 is slot 1.
    /// </summary>
    private (Vector3 At, float Time) Point(int i) => _points[(_first + i) % Most];
}
