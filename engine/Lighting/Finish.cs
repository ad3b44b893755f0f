namespace Korvanth.Engine.Lighting;

/// <summary>The quality of baked lighting.</summary>
/// <param name="Step">Only every n-th texel is sampled. Others are interpolated.</param>
/// <param name="Rays">The number of samples for each position.</param>
/// <param name="Bounces">The number of reflections.</param>
public sealed record Finish(int Step, int Rays, int Bounces)
{
    /// <summary>Takes seconds, for the first picture.</summary>
    public static readonly Finish Draft = new(5, 16, 1);

    /// <summary>Takes about a minute during the game.</summary>
    public static readonly Finish Good = new(1, 64, 2);
}
