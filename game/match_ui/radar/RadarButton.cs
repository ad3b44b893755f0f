using Korvanth.Vashmere.Game.UI;
using Korvanth.Vashmere.Settings;

namespace Korvanth.Vashmere.Game.Radar;

/// <summary>Shows the whole map while it is held, like its key.</summary>
public sealed class RadarButton : GameButton
{
    protected override void OnFrame()
    {
        if (Keys.Down(GameKey.Map))
            Down?.Invoke();
        if (Keys.Up(GameKey.Map))
            Up?.Invoke();
    }
}
