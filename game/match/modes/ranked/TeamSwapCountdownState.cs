namespace Korvanth.Vashmere.Match.Ranked;

/// <summary>Half-time: everybody stands still, and the teams are about to change.</summary>
public sealed class TeamSwapCountdownState(double seconds) : StartingGameState(seconds)
{
    public override byte Id => MatchStates.SwapCountdown;
    protected override float WaitInterval => 0.1f;
    protected override string Term => "GameState/TeamChangesAfter";
}
