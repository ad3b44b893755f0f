namespace Korvanth.Vashmere.Match;

/// <summary>The match is over: nothing happens in it any more.</summary>
public sealed class TerminalState : GameStateHandler
{
    public override byte Id => MatchStates.Terminal;

    public override void Bind(GameController match) { }

    public override bool IsFinished() => false;
}
