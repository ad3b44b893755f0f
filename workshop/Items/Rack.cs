using Korvanth.Workshop.Weapons;

namespace Korvanth.Workshop.Items;

/// <summary>Takes one <see cref="Shot"/> of each weapon without a skin. The pictures of all its skins are made from it.</summary>
public static class Rack
{
    private const int MostShots = 6;

    [PerProcess]
    private static readonly LinkedList<(string Name, int Size, WeakReference<Shot> Shot)> _shots = [];

    private static Solid Model(string weapon) => Armoury.Get(weapon).Levels[0];

    private static readonly Shared<string, IReadOnlyList<(Vector2, float)>> _spots = new(FindSpots);

    /// <summary>The largest circles on the weapon's side that a skin covers, in pattern units. Figures are placed there.</summary>
    public static IReadOnlyList<(Vector2 At, float Radius)> Spots(string weapon) => _spots[weapon];

    private static List<(Vector2, float)> FindSpots(string weapon)
    {
        var shot = new Shot(Model(weapon), 96, 0, 0, 0, .96f);
        int n = shot.Size;
        var far = new float[n * n];
        var uv = new Vector2[n * n];
        foreach (var s in shot.Samples)
            if (s.Mask > .5f && s.Normal.Z > .8f)
                (far[s.At], uv[s.At]) = (999, s.Uv);
        // the distance to the nearest point without paint, computed in two passes
        for (int i = n + 1; i < far.Length - n - 1; i++)
            far[i] = MathF.Min(
                far[i],
                MathF.Min(MathF.Min(far[i - 1], far[i - n]) + 1, MathF.Min(far[i - n - 1], far[i - n + 1]) + 1.414f)
            );
        for (int i = far.Length - n - 2; i > n; i--)
            far[i] = MathF.Min(
                far[i],
                MathF.Min(MathF.Min(far[i + 1], far[i + n]) + 1, MathF.Min(far[i + n + 1], far[i + n - 1]) + 1.414f)
            );
        // the number of samples in a pattern unit
        var any = shot.Samples.Where(s => s.Mask > .5f && s.Normal.Z > .8f).ToArray();
        float k = (any.Max(s => s.At % n) - any.Min(s => s.At % n)) / MathF.Max(any.Max(s => s.Uv.X) - any.Min(s => s.Uv.X), .01f);
        var l = new List<(Vector2, float)>();
        for (int turn = 0; turn < 3; turn++)
        {
            int best = 0;
            for (int i = 0; i < far.Length; i++)
                if (far[i] > far[best] + .01f)
                    best = i;
            float r = far[best];
            if (r < 2)
                break;
            l.Add((uv[best], r / k));
            for (int i = 0; i < far.Length; i++)
                if (new Vector2(i % n - best % n, i / n - best / n).Length() < r * 2.1f)
                    far[i] = 0;
        }
        return l;
    }

    /// <summary>Stores the most recent ones for a while, because a list of skins shows the same weapon many times.</summary>
    public static Shot Photo(string weapon, int size)
    {
        lock (_shots)
        {
            for (var kept = _shots.First; kept != null; kept = kept.Next)
                if (kept.Value.Name == weapon && kept.Value.Size == size && kept.Value.Shot.TryGetTarget(out var there))
                {
                    _shots.Remove(kept);
                    _shots.AddFirst(kept);
                    return there;
                }
            var shot = TakePhoto(Model(weapon), size);
            _shots.AddFirst((weapon, size, new(shot)));
            if (_shots.Count > MostShots)
                _shots.RemoveLast();
            return shot;
        }
    }

    /// <summary>Long weapons are tilted more, so that they fill the picture.</summary>
    private static Shot TakePhoto(Solid solid, int size)
    {
        var (low, high) = (new Vector3(1e9f), new Vector3(-1e9f));
        foreach (var i in solid.Indices)
            (low, high) = (Vector3.Min(low, solid.Vertices[i].Position), Vector3.Max(high, solid.Vertices[i].Position));
        var length = (high.Z - low.Z) / (high.Y - low.Y);
        var roll =
            length > 4.2f ? -43
            : length > 2.6f ? -37
            : length > 1.8f ? -27
            : -12;
        return new Shot(solid, size, -16, -9, roll, length > 1.8f ? 0.95f : 0.80f);
    }
}
