namespace Korvanth.Vashmere.Weapons;

/// <summary>The screen effect for a player who is damaged by an explosion.</summary>
public sealed class DamageEffect
{
    /// <summary>Whether the explosion has this effect.</summary>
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

    /// <summary>The strength of the effect over time, from 0 to 1. Players who are farther away start later on the curve.</summary>
    public Curve DistanceCurve => _distanceCurve;

    /// <summary>In seconds.</summary>
    public float Duration => _duration;
}
