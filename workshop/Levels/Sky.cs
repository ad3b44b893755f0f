namespace Korvanth.Workshop.Levels;

/// <summary>The sun, sky and fog of a time of day. Each level names one.</summary>
public sealed class Sky : DataAsset, IConstantAsset
{
    public Surroundings Light = new();

    /// <summary>Whether the lamps on the walls of streets are on.</summary>
    public bool HasLanterns;

    /// <summary>The share of windows with light behind them.</summary>
    public float LitWindows;

    /// <summary>Whether snow lies on all surfaces under the open sky, and roofs are steep.</summary>
    public bool HasSnow;
}
