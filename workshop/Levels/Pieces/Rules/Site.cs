namespace Korvanth.Workshop.Levels.Pieces;

public sealed class Site : Zone
{
    public string Kind = "A";
}
