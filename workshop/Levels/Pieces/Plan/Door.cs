namespace Korvanth.Workshop.Levels.Pieces;

/// <summary>A way through a wall, with a flat or a round top.</summary>
public sealed class Door : Space
{
    public bool Arch;

    /// <summary>Whether one walks through it northwards or southwards; the plan finds out from what lies around.</summary>
    [Runtime]
    public bool NorthSouth;

    /// <summary>Its width between the jambs.</summary>
    public float Span => NorthSouth ? Box.Width : Box.Depth;

    public Door() => (Ceiling, Quiet) = (2.5f, true);
}
