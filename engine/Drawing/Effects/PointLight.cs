using Korvanth.Engine.Drawing;

namespace Korvanth.Engine;

/// <summary>A short light, for muzzle flashes, explosions and blinking lamps. Permanent lamps belong to the baked lighting.</summary>
public sealed class PointLight : Component
{
    [Field]
    public Color Color { get; set; } = Color.White;

    [Field]
    public float Intensity { get; set; } = 1;

    [Field]
    public float Range { get; set; } = 5;

    /// <summary>
    /// The factor for levels and other baked surfaces. A low value is for lights that should only affect nearby characters.
    /// </summary>
    [Field]
    public float ShareOfLevel { get; set; } = 1;

    /// <summary>The affected layers.</summary>
    [Field]
    public int Mask { get; set; } = -1;

    internal override void Attach() => DrawnWorld.Current.Lights.Add(this);

    internal override void Detach() => DrawnWorld.Current.Lights.Remove(this);
}
