namespace Korvanth.Workshop.Levels;

/// <summary>A time of day: sun, sky and fog. Levels name one.</summary>
public sealed class Sky : DataAsset
{
    public Surroundings Light = new();

    /// <summary>The lamps on the streets' walls burn.</summary>
    public bool HasLanterns;

    /// <summary>The share of windows with light behind them.</summary>
    public float LitWindows;

    /// <summary>Snow lies on everything that it looks down on, and roofs are steep.</summary>
    public bool HasSnow;
}
