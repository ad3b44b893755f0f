namespace Korvanth.Workshop.Levels.Pieces;

/// <summary>Ground that is seen and never walked on.</summary>
public sealed class Sea : Space
{
    public Sea() => (Paving, Floor, Quiet) = ("Water", -2.6f, true);
}
