using Korvanth.Vashmere.Game.UI;
using Korvanth.Vashmere.Settings;

namespace Korvanth.Vashmere.Game.Radar;

/// <summary>Lies on the radar, and shows the whole map while it is held, like its key.</summary>
public sealed class RadarButton : GameButton
{
    /// <summary>Stands for the radar where players arrange the display.</summary>
    [Field]
    private SceneObject _sample = null!;

    public void ShowSample() => _sample.SetActive(true);

    protected override void OnFrame()
    {
        if (Keys.Down(GameKey.Map))
            Down?.Invoke();
        if (Keys.Up(GameKey.Map))
            Up?.Invoke();
    }
}
