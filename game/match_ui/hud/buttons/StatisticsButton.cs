using Korvanth.Vashmere.Settings;

namespace Korvanth.Vashmere.Game.UI;

/// <summary>Shows the scoreboard while it is held, like its key.</summary>
public sealed class StatisticsButton : GameButton
{
    protected override void OnFrame()
    {
        if (Keys.Down(GameKey.Scoreboard))
            Down?.Invoke();
        if (Keys.Up(GameKey.Scoreboard))
            Up?.Invoke();
    }
}
