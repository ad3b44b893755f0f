namespace Korvanth.Vashmere.Weapons;

/// <summary>What a player sees who is damaged by an explosion.</summary>
public sealed class DamageEffect
{
    /// <summary>The explosion hurts.</summary>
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

    /// <summary>How strong it is, from the explosion (0) to the edge (1) and from its beginning to its end: who stands farther away sees less of it.</summary>
    public Curve DistanceCurve => _distanceCurve;

    /// <summary>Seconds.</summary>
    public float Duration => _duration;
}
