using Korvanth.Vashmere.Game.UI;

namespace Korvanth.Vashmere.Match.Ranked;

/// <summary>The countdown at half-time, before the teams change sides. Players cannot move.</summary>
public sealed class TeamSwapCountdownState(double seconds) : StartingGameState(seconds)
{
    private WinnersView _winners = null!;

    public override byte Id => MatchStates.SwapCountdown;
    protected override float WaitInterval => 0.1f;
    protected override string Term => "GameState/TeamChangesAfter";

    public override void Bind(GameController match)
    {
        base.Bind(match);
        _winners = match.GameHud.GetView<WinnersView>();
    }

    public override void Enter()
    {
        base.Enter();
        // The result of the last round would cover the countdown.
        _winners.Hide();
    }
}
