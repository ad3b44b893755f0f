namespace Korvanth.Engine;

/// <summary>The lighting of a scene: one sun, the sky and fog.</summary>
public sealed class Surroundings
{
    /// <summary>The direction of the sunlight.</summary>
    public Vector3 SunDirection = new(0.50f, -0.82f, 0.37f);
    public Color SunColor = Color.Parse("#FFEFD6");

    /// <summary>The intensity of the sun. 1 uses its colour unchanged.</summary>
    public float SunPower = 2.35f;

    /// <summary>The softness of shadows.</summary>
    public float SunSize = 0.02f;

    public Color Zenith = Color.Parse("#2E7FD6");
    public Color Horizon = Color.Parse("#F0DCC2");
    public Color Ground = Color.Parse("#B59A78");
    public Color Clouds = Color.White;

    /// <summary>The intensity of the sky. 1 uses its colour unchanged.</summary>
    public float SkyPower = 1.12f;

    /// <summary>The height at which the sky has its upper colour, from 0 (horizon) to 1 (straight up).</summary>
    public float SkyCurve = 0.55f;

    /// <summary>The linear light at the edges of characters and objects, which makes them easier to see.</summary>
    public Vector3 Rim = new(0.30f, 0.34f, 0.42f);

    /// <summary>The exposure of the camera.</summary>
    public float Exposure = 0.60f;

    public Color FogColor = Color.Parse("#EBD3B4");

    /// <summary>Per metre.</summary>
    public float FogDensity = 0.0036f;

    /// <summary>The height in metres above which the fog becomes thinner.</summary>
    public float FogHeight = 14;
}
