namespace Korvanth.Workshop.Levels.Pieces;

/// <summary>An opening in a wall, with a flat or a round top.</summary>
public sealed class Door : Space
{
    public bool Arch;

    /// <summary>Whether players walk through it in the direction north-south. The plan finds this out from the spaces around it.</summary>
    [Runtime]
    public bool NorthSouth;

    /// <summary>The width of the opening.</summary>
    public float Span => NorthSouth ? Box.Width : Box.Depth;

    public Door() => (Ceiling, Quiet) = (2.5f, true);
}
