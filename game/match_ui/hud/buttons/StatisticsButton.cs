namespace Korvanth.Vashmere.Game.UI;

/// <summary>Shows the scoreboard while it is held; so does its key.</summary>
public sealed class StatisticsButton : GameButton
{
    protected override void OnFrame()
    {
        if (Input.KeyDown(Key.Tab))
            Down?.Invoke();
        if (Input.KeyUp(Key.Tab))
            Up?.Invoke();
    }
}
