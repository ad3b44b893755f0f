using Korvanth.Vashmere.Settings;

namespace Korvanth.Vashmere.Game.UI;

/// <summary>Shows the scoreboard while it is held, like its key.</summary>
public sealed class StatisticsButton : HoldButton
{
    protected override GameKey Key => GameKey.Scoreboard;
}
