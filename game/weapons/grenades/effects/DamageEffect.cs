namespace Korvanth.Vashmere.Weapons;

/// <summary>The screen effect of an explosion that hurts the player.</summary>
public sealed class DamageEffect
{
    /// <summary>The grenade has this effect.</summary>
    [Field]
    private bool _enabled;

    [Field]
    private Texture? _texture;

    [Field]
    private Curve _distanceCurve = Curve.One;

    [Field]
    private float _duration = 1;

    public bool Enabled => _enabled;
    public Texture? Texture => _texture;

    /// <summary>The strength, over the distance from the explosion (0) to the edge (1). It also limits the time of the effect.</summary>
    public Curve DistanceCurve => _distanceCurve;

    /// <summary>In seconds.</summary>
    public float Duration => _duration;
}
