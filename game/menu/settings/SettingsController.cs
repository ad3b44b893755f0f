using Korvanth.Vashmere.UI;

namespace Korvanth.Vashmere.Settings;

/// <summary>Video, audio, controls and the game's own settings.</summary>
public sealed class SettingsController : TabController<SettingsController>
{
    protected override void OnOpen() { }

    protected override void OnClose() { }
}
