namespace Korvanth.Vashmere.Match.Ranked;

/// <summary>The countdown at half-time, before the teams change sides. Players cannot move.</summary>
public sealed class TeamSwapCountdownState(double seconds) : StartingGameState(seconds)
{
    public override byte Id => MatchStates.SwapCountdown;
    protected override float WaitInterval => 0.1f;
    protected override string Term => "GameState/TeamChangesAfter";
}
