namespace Korvanth.Engine;

/// <summary>What lights a scene from outside: one sun, a sky that changes with direction, fog.</summary>
public sealed class Surroundings
{
    /// <summary>The way in which sunlight travels.</summary>
    public Vector3 SunDirection = new(0.50f, -0.82f, 0.37f);
    public Color SunColor = Color.Parse("#FFEFD6");

    /// <summary>How bright the sun is; 1 is the colour as it is written.</summary>
    public float SunPower = 2.35f;

    /// <summary>How soft the edges of shadows are.</summary>
    public float SunSize = 0.02f;

    public Color Zenith = Color.Parse("#2E7FD6");
    public Color Horizon = Color.Parse("#F0DCC2");
    public Color Ground = Color.Parse("#B59A78");
    public Color Clouds = Color.White;

    /// <summary>How bright the sky is; 1 is the colour as it is written.</summary>
    public float SkyPower = 1.12f;

    /// <summary>Height at which the zenith's colour is reached: 0 at the horizon, 1 straight up.</summary>
    public float SkyCurve = 0.55f;

    /// <summary>Light that gleams along the edges of people and things, so that they stand out; linear.</summary>
    public Vector3 Rim = new(0.30f, 0.34f, 0.42f);

    /// <summary>How much light the eye lets in.</summary>
    public float Exposure = 0.60f;

    public Color FogColor = Color.Parse("#EBD3B4");

    /// <summary>Per metre.</summary>
    public float FogDensity = 0.0036f;

    /// <summary>Metres above which it thins out.</summary>
    public float FogHeight = 14;
}
