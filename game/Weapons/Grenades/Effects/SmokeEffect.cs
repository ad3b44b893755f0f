namespace Korvanth.Vashmere.Weapons;

/// <summary>The screen effect for players in a cloud of smoke.</summary>
public sealed class SmokeEffect
{
    /// <summary>Whether the grenade makes smoke.</summary>
    [Field]
    private bool _enabled;

    [Field]
    private Texture? _texture;

    [Field]
    private Curve _curve = Curve.One;

    [Field]
    private Curve _radiusMultiplier = Curve.One;

    [Field]
    private float _duration = 15;

    [Field]
    private float _obstructionRadius = 4;

    public bool Enabled => _enabled;
    public Texture? Texture => _texture;

    /// <summary>The density from the middle (0) to the edge (1).</summary>
    public Curve Curve => _curve;

    /// <summary>The size of the cloud over time, from its beginning (0) to its end (1).</summary>
    public Curve RadiusMultiplier => _radiusMultiplier;

    /// <summary>In seconds.</summary>
    public float Duration => _duration;

    /// <summary>The radius, in metres, within which the cloud blocks the view.</summary>
    public float ObstructionRadius => _obstructionRadius;
}
