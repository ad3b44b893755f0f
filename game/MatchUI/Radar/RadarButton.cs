using Korvanth.Vashmere.Game.UI;
using Korvanth.Vashmere.Settings;

namespace Korvanth.Vashmere.Game.Radar;

/// <summary>Lies on the radar, and shows the whole map while it is held, like its key.</summary>
public sealed class RadarButton : HoldButton
{
    /// <summary>Stands for the radar where players arrange the display.</summary>
    [Field]
    private SceneObject _sample = null!;

    protected override GameKey Key => GameKey.Map;

    public void ShowSample() => _sample.SetActive(true);
}
