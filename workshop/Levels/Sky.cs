namespace Korvanth.Workshop.Levels;

/// <summary>A time of day: sun, sky and fog. Levels name one.</summary>
public sealed class Sky : DataAsset
{
    public Surroundings Light = new();

    /// <summary>The lamps on the streets' walls burn.</summary>
    public bool HasLanterns;
}
