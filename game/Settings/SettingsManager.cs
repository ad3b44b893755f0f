using Korvanth.Zenk;
using Korvanth.Zenk.Storage;

namespace Korvanth.Vashmere.Settings;

/// <summary>Creates the managers of all settings. Settings are stored with the player's account, or on this device without an account.</summary>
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
