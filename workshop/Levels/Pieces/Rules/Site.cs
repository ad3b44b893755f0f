namespace Korvanth.Workshop.Levels.Pieces;

public sealed class Site : Zone
{
    public string Kind = "A";

    /// <summary>How many bots defend the site at first, compared with the other site.</summary>
    public int Defenders = 1;
}
