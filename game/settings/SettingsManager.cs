using Korvanth.Zenk;
using Korvanth.Zenk.Storage;

namespace Korvanth.Vashmere.Settings;

/// <summary>Decides once where the settings are kept, with the player's account or on this device, and brings their four managers to life.</summary>
public sealed class SettingsManager : Singleton<SettingsManager>
{
    public static IKeyValueStorage CreateStorage() => ZenkPlayerApi.IsInitialized ? new CloudKeyValueStorage() : new LocalFileStorage();

    protected override void Initialize()
    {
        SceneObject.KeepAcrossScenes();
        var storage = CreateStorage();
        AddComponent<VideoSettingsManager>().Init(storage);
        AddComponent<ControlsSettingsManager>().Init(storage);
        AddComponent<AudioSettingsManager>().Init(storage);
        AddComponent<GameSettingsManager>().Init(storage);
    }
}
