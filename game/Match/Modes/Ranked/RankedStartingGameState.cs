namespace Korvanth.Vashmere.Match.Ranked;

/// <summary>The countdown before a ranked match. It tells the room's server the number of rounds.</summary>
public sealed class RankedStartingGameState(double seconds, int roundsCount) : StartingGameState(seconds)
{
    protected override float WaitInterval => 0.1f;

    public override Hashtable Init()
    {
        var published = base.Init();
        published.SetRoundCount(roundsCount);
        return published;
    }
}
