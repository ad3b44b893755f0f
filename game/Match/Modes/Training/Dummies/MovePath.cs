namespace Korvanth.Vashmere.Match.Training;

/// <summary>A straight section of a path, from a dummy's left to its right.</summary>
public sealed class PathSection
{
    public Transform startCorner = null!;
    public Transform endCorner = null!;
}

/// <summary>
/// A line on the ground along which dummies walk. They appear closer to or farther from the crosshair, depending on the difficulty.
/// </summary>
public sealed class MovePath : Component
{
    private const float PointDistance = 0.2f;
    private const int FirstBand = 1;
    private const float ReleaseSeconds = 0.2f;

    public PathSection[] sections = [];

    private readonly List<(Vector3 Position, PathSection Section)> _spawnPoints = [];
    private Curve _screenBands = Curve.One;

    /// <summary>Whether a dummy is on it.</summary>
    public bool IsBusy { get; private set; }

    /// <summary>Its index in the zone.</summary>
    public int Index { get; private set; }

    /// <param name="screenBands">The distance of each band from the centre of the view, both from 0 to 1.</param>
    public void Init(int index, Curve screenBands)
    {
        (Index, _screenBands) = (index, screenBands);
        foreach (var section in sections)
        {
            var length = Vector3.Distance(section.startCorner.Position, section.endCorner.Position);
            PutOnGround(section.startCorner);
            PutOnGround(section.endCorner);
            for (var at = 0f; at < length; at += PointDistance)
                _spawnPoints.Add((Vector3.Lerp(section.startCorner.Position, section.endCorner.Position, at / length), section));
        }
    }

    private static void PutOnGround(Transform corner)
    {
        if (Physics.RayCast(corner.Position, -Vector3.UnitY, out var ground))
            corner.Position = ground.Point;
    }

    public (Vector3 Position, PathSection Section) GetSpawnPoint(int bands, Curve bandWeights)
    {
        if (Camera.Main.IfAlive() is { } view)
        {
            var wish = TrainingMath.Draw(bands, i => bandWeights.Evaluate((float)i / bands), FirstBand);
            // Try the bands towards the centre of the view first, then outwards.
            foreach (var band in Enumerable.Range(0, wish + 1).Reverse().Concat(Enumerable.Range(wish + 1, Math.Max(0, bands - wish - 1))))
            {
                var seen = _spawnPoints.FindAll(point => IsInBand(view.WorldToViewport(point.Position), band, bands));
                if (seen.Count > 0)
                    return seen[Rand.Range(0, seen.Count)];
            }
        }
        return _spawnPoints[Rand.Range(0, _spawnPoints.Count)];
    }

    private bool IsInBand(Vector3 seenAt, int band, int bands)
    {
        var (from, to) = (_screenBands.Evaluate((float)band / bands) / 2, _screenBands.Evaluate((band + 1f) / bands) / 2);
        var aside = MathF.Abs(seenAt.X - 0.5f);
        return seenAt.Z > 0 && seenAt.Y is > 0 and < 1 && aside >= from && aside < to;
    }

    public void SetBusy() => IsBusy = true;

    public void Release() => After(ReleaseSeconds, () => IsBusy = false);
}

/// <summary>The paths of a drill. They are below its object.</summary>
public sealed class SpawnMoveZone : Component
{
    [Field]
    private SpawnZonesConfig SpawnZonesConfig = null!;

    private MovePath[] _paths = [];

    protected override void OnStarted()
    {
        _paths = [.. GetComponentsInChildren<MovePath>().OrderBy(path => path.Name, StringComparer.Ordinal)];
        for (var i = 0; i < _paths.Length; i++)
            _paths[i].Init(i, SpawnZonesConfig.ScreenDivRatioCurves[i]);
    }

    /// <summary>Returns a random path, if possible one without a dummy.</summary>
    /// <param name="weights">The probability of each path, from the first to the last.</param>
    public MovePath GetRandomPath(Curve weights)
    {
        var free = Array.FindAll(_paths, path => !path.IsBusy);
        return free.Length == 0
            ? _paths.RandomElement()!
            : free[TrainingMath.Draw(free.Length, i => weights.Evaluate((float)free[i].Index / _paths.Length))];
    }
}

public sealed class SpawnZonesConfig : DataAsset
{
    /// <summary>For each path, the distance of each band from the centre of the view, both from 0 to 1.</summary>
    public Curve[] ScreenDivRatioCurves = [];
}

internal static class TrainingMath
{
    /// <summary>Returns a random index by weight, or the default if all weights are 0.</summary>
    public static int Draw(int count, Func<int, float> weightOf, int otherwise = 0)
    {
        var weights = Enumerable.Range(0, count).Select(weightOf).ToArray();
        var rest = Rand.Range(0, weights.Sum());
        for (var i = 0; i < count; i++)
        {
            rest -= weights[i];
            if (rest < 0)
                return i;
        }
        return Math.Min(otherwise, count - 1);
    }
}
