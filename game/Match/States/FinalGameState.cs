using Korvanth.Vashmere.Game.UI;
using Korvanth.Vashmere.Game.UI.Final;

namespace Korvanth.Vashmere.Match;

/// <summary>The base class of the states after a match. The players have left the level, and the final screen is open.</summary>
public abstract class FinalGameState(double seconds) : TimedMatchPhase(seconds)
{
    protected GameController Match { get; private set; } = null!;

    public override void Bind(GameController match) => Match = match;

    public override void Enter()
    {
        base.Enter();
        Match.DestroyPlayer();
        FinalHud.Instance!.ShowResults(Match.GameHud.GetView<StatisticsView>());
        FinalHud.Instance.Results.ChatMessagesView.Show();
        SoundManager.Instance.SetGameModeMusicFinal();
    }
}
