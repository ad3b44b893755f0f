namespace Korvanth.Vashmere.Settings;

/// <summary>Stores the volumes and applies them to the mixer.</summary>
public sealed class AudioSettingsManager : AnnouncedSettings<AudioSettingsManager, AudioSettings>
{
    protected override string BaseKey => "AudioSettings";

    protected override AudioSettings Defaults => CreateDefault();

    public static AudioSettings CreateDefault() => new();

    protected override void OnLoaded() => Reset(Settings);

    /// <summary>Applies volumes without saving them, so that players hear a change while they move a slider.</summary>
    public void Reset(AudioSettings settings)
    {
        Audio.GetBus("bus:/").Volume = settings.MasterVolume;
        Audio.GetBus("vca:/menu-music").Volume = settings.MenuMusicVolume2;
        Audio.GetBus("vca:/gameplay-music").Volume = settings.GameMusicVolume;
    }
}
