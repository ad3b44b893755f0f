namespace Korvanth.Vashmere.Match;

/// <summary>The last state. Nothing happens in it.</summary>
public sealed class TerminalState : GameStateHandler
{
    public override byte Id => MatchStates.Terminal;

    public override void Bind(GameController match) { }

    public override bool IsFinished() => false;
}
