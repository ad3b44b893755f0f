namespace Korvanth.Workshop.Levels.Pieces;

public sealed class Site : Zone
{
    public string Kind = "A";

    /// <summary>How many of five bots defend the site at first. The site that is harder to hold needs three.</summary>
    public int Defenders = 2;
}
