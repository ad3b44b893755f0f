namespace Korvanth.Engine.Lighting;

/// <summary>How much time the light of a level may take.</summary>
/// <param name="Step">Only each so-many-th texel is asked; those between are blended.</param>
/// <param name="Rays">Into the sky, from each place.</param>
/// <param name="Bounces">How often light is thrown back.</param>
public sealed record Finish(int Step, int Rays, int Bounces)
{
    /// <summary>Seconds, for the first picture.</summary>
    public static readonly Finish Draft = new(5, 24, 1);

    /// <summary>A minute, while one plays.</summary>
    public static readonly Finish Good = new(1, 64, 2);

    /// <summary>For pictures that people look at for long.</summary>
    public static readonly Finish Fine = new(1, 192, 2);
}
