using Korvanth.Vashmere.Game.Pause;

namespace Korvanth.Vashmere.Settings;

/// <summary>Adds the settings to the pause screen of a match.</summary>
public sealed class SettingsPausePage : IPausePages
{
    public IEnumerator Load(PauseHud pause)
    {
        var loader = PrefabLoader.Instance;
        yield return loader.Load<SettingsController>("Settings");
        pause.AddSettings(loader.Take<SettingsController>(pause.Content, active: false));
    }
}
