namespace Korvanth.Engine.Drawing;

/// <summary>The light at an object. Updated when the object has moved or the level's lighting has changed.</summary>
internal sealed class ProbeReading
{
    /// <summary>The light without a level: a soft room, brighter from above and from the left.</summary>
    private static readonly Vector3[] _room =
    [
        new(0.50f, 0.45f, 0.40f),
        new(0.75f, 0.72f, 0.68f),
        new(0.80f, 0.90f, 1.00f),
        new(0.30f, 0.25f, 0.20f),
        new(0.50f, 0.50f, 0.50f),
        new(0.65f, 0.65f, 0.65f),
    ];

    private Vector3 _at = new(float.NaN);
    private int _version = -1;

    /// <summary>In the order right, left, up, down, forwards, backwards.</summary>
    public readonly Vector3[] Sides = new Vector3[6];

    public float Sun { get; private set; } = 1;

    /// <param name="inRoom">Whatever the level is.</param>
    public void Update(DrawnWorld world, Vector3 at, bool inRoom)
    {
        var version = inRoom ? int.MaxValue : world.LightVersion;
        if (_version == version && Vector3.DistanceSquared(at, _at) < 0.01f)
            return;
        (_at, _version) = (at, version);
        Sun = inRoom ? -1 : world.Field?.Read(at, Sides) ?? -1;
        if (Sun >= 0)
            return;
        _room.CopyTo(Sides, 0);
        Sun = 1;
    }
}
