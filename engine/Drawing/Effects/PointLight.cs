using Korvanth.Engine.Drawing;

namespace Korvanth.Engine;

/// <summary>Light for a moment: muzzle flashes, explosions, blinking lamps. Standing lamps belong into the baked light.</summary>
public sealed class PointLight : Component
{
    [Field]
    public Color Color { get; set; } = Color.White;

    [Field]
    public float Intensity { get; set; } = 1;

    [Field]
    public float Range { get; set; } = 5;

    /// <summary>How much of it falls on levels and other baked surfaces: little, where it is meant for somebody before them.</summary>
    [Field]
    public float ShareOfLevel { get; set; } = 1;

    /// <summary>Layers that it shines on.</summary>
    [Field]
    public int Mask { get; set; } = -1;

    internal override void Attach() => DrawnWorld.Current.Lights.Add(this);

    internal override void Detach() => DrawnWorld.Current.Lights.Remove(this);
}
