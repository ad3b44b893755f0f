namespace Korvanth.Vashmere.LevelDesign;

public enum BombSiteType
{
    A,
    B,
}

/// <summary>Where the bomb may be planted.</summary>
public sealed class BombSite : LevelZone
{
    private const double LongestSearch = 1;

    [Field]
    private BombSiteType _type;

    public BombSiteType Type => _type;
    public Vector3[] TopCorners { get; private set; } = [];

    protected override void OnCreated()
    {
        base.OnCreated();
        var (corner, size) = (Bounds.Max, Bounds.Size);
        TopCorners = [corner, corner - new Vector3(size.X, 0, 0), corner - new Vector3(0, 0, size.Z), corner - size with { Y = 0 }];
    }

    /// <summary>One that can be seen from above, so that nobody has to look for the bomb inside of a crate.</summary>
    public override Vector3 GetRandomPoint()
    {
        var start = Time.Real;
        do
        {
            var point = base.GetRandomPoint();
            foreach (var corner in TopCorners)
                if (!Physics.LineCast(corner, point, out _, Layers.DefaultLayerMask))
                    return point;
        } while (Time.Real - start <= LongestSearch);
        EngineLog.Error("Could not found point", this);
        return GroundBelow(Bounds.Center);
    }
}
