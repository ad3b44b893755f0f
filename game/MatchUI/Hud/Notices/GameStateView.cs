namespace Korvanth.Vashmere.Game.UI;

/// <summary>Shows what the match is waiting for: more players, the end of the warm-up or the next round.</summary>
public sealed class GameStateView : GameHudView
{
    [Field]
    private TimedText _text = null!;

    public void SetText(string text) => _text.Text = text;
}
