using Korvanth.Engine.Geometry;

namespace Korvanth.Engine.Lighting;

/// <summary>The surroundings of a scene for computing light. All colours are linear and multiplied with their intensity.</summary>
public sealed class Light(Surroundings from)
{
    public readonly Vector3 SunDirection = from.SunDirection.Unit();
    public readonly Vector3 Sun = from.SunColor.Linear * from.SunPower;
    public readonly float SunSize = from.SunSize;
    public readonly Vector3 Zenith = from.Zenith.Linear;
    public readonly Vector3 Horizon = from.Horizon.Linear;
    public readonly Vector3 Ground = from.Ground.Linear;
    public readonly Vector3 Clouds = from.Clouds.Linear;
    public readonly float SkyCurve = from.SkyCurve;
    public readonly float SkyPower = from.SkyPower;
    public readonly Vector3 Rim = from.Rim;
    public readonly float Exposure = from.Exposure;
    public readonly Vector3 Fog = from.FogColor.Linear;
    public readonly float FogDensity = from.FogDensity;
    public readonly float FogHeight = from.FogHeight;

    /// <summary>Lamps are part of the baked lighting, so they cost nothing at run time.</summary>
    public readonly List<Lamp> Lamps = [];

    public Light()
        : this(new Surroundings()) { }

    /// <summary>The light from a direction without obstacles.</summary>
    public Vector3 Sky(Vector3 direction)
    {
        if (direction.Y < 0)
            return Vector3.Lerp(Horizon, Ground, Maths.Smooth(0, .25f, -direction.Y)) * SkyPower;
        var sky = Vector3.Lerp(Horizon, Zenith, MathF.Pow(Maths.Smooth(-.06f, SkyCurve, direction.Y), .70f));
        // Products are much faster than powers, and baking asks millions of times.
        float towardsSun = MathF.Max(0, -Vector3.Dot(direction, SunDirection)),
            to2 = towardsSun * towardsSun,
            to8 = to2 * to2 * to2 * to2,
            to16 = to8 * to8;
        return (sky + Sun * (.10f * to2 * to2 * to2 + .05f * to16 * to16 * to8)) * SkyPower;
    }
}

/// <param name="Power">The linear light at a distance of one metre.</param>
public readonly record struct Lamp(Vector3 At, Vector3 Power);
