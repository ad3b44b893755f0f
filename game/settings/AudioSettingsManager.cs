namespace Korvanth.Vashmere.Settings;

/// <summary>Keeps the volumes and hands them to the mixer.</summary>
public sealed class AudioSettingsManager : AnnouncedSettings<AudioSettingsManager, AudioSettings>
{
    protected override string BaseKey => "AudioSettings";

    protected override AudioSettings Defaults => CreateDefault();

    public static AudioSettings CreateDefault() => new();

    protected override void OnLoaded() => Reset(Settings);

    /// <summary>Makes these levels audible without saving them, so that players hear what a slider does.</summary>
    public void Reset(AudioSettings settings)
    {
        Audio.GetBus("bus:/").Volume = settings.MasterVolume;
        Audio.GetBus("vca:/menu-music").Volume = settings.MenuMusicVolume2;
        Audio.GetBus("vca:/gameplay-music").Volume = settings.GameMusicVolume;
    }
}
