namespace Korvanth.Workshop.Levels;

/// <summary>The points, links and posts of a level by which bots find their way.</summary>
public sealed class WayPoints : Component
{
    public Guide Guide = null!;
}
