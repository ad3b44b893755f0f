using Korvanth.Vashmere.Game.UI;

namespace Korvanth.Vashmere.Game.Radar;

/// <summary>Shows the whole map while it is held; so does its key.</summary>
public sealed class RadarButton : GameButton
{
    protected override void OnFrame()
    {
        if (Input.KeyDown(Key.M))
            Down?.Invoke();
        if (Input.KeyUp(Key.M))
            Up?.Invoke();
    }
}
