namespace Korvanth.Vashmere.Match;

/// <summary>The match is over: nothing happens in it any more.</summary>
public sealed class TerminalState : GameStateHandler
{
    public const byte StateId = 255;

    public override byte Id => StateId;

    public override void Bind(GameController match) { }

    public override bool IsFinished() => false;
}
