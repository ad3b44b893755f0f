using Korvanth.Vashmere.Game.UI;
using Korvanth.Vashmere.Settings;

namespace Korvanth.Vashmere.Game.Radar;

/// <summary>Shows the whole map while it is held, like its key.</summary>
public sealed class RadarButton : GameButton
{
    /// <summary>The button is invisible and lies on the radar, which stays where it is.</summary>
    public override bool IsMovable => false;

    protected override void OnFrame()
    {
        if (Keys.Down(GameKey.Map))
            Down?.Invoke();
        if (Keys.Up(GameKey.Map))
            Up?.Invoke();
    }
}
