namespace Korvanth.Vashmere.Match;

/// <summary>The match has come to its end for everybody who is still there.</summary>
public sealed class LevelUpState(double seconds) : FinalGameState(seconds)
{
    public override byte Id => MatchStates.LevelUp;

    public override void Enter()
    {
        base.Enter();
        Match.RaiseGameFinished();
    }
}
