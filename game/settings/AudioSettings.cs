namespace Korvanth.Vashmere.Settings;

/// <summary>The stored volumes, from 0 to 1.</summary>
public sealed class AudioSettings
{
    public float MasterVolume = 1;
    public float MenuMusicVolume2 = 0.7f;
    public float GameMusicVolume = 1;
}
