namespace Korvanth.Vashmere.Match;

/// <summary>The end of the match. Nothing happens any more.</summary>
public sealed class TerminalState : GameStateHandler
{
    public override byte Id => MatchStates.Terminal;

    public override void Bind(GameController match) { }

    public override bool IsFinished() => false;
}
