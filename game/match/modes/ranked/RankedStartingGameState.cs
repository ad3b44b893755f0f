namespace Korvanth.Vashmere.Match.Ranked;

/// <summary>A ranked match is about to begin. The room's server must know how many rounds there will be.</summary>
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
