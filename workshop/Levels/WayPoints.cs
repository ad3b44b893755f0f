namespace Korvanth.Workshop.Levels;

/// <summary>How computer players find their way: points, links between them, and posts to hold.</summary>
public sealed class WayPoints : Component
{
    public Guide Guide = null!;
}
