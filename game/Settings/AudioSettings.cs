/*
 * Holds three volumes that AudioSettingsManager copies to the mixer's buses; a new instance
 * carries the defaults.
 */
using System.ComponentModel.DataAnnotations;

namespace Korvanth.Vashmere.Settings;

/// <summary>The stored volumes, from 0 to 1.</summary>
public sealed class AudioSettings
{
    [Range(0f, 1f)]
    public float MasterVolume = 1;

    [Range(0f, 1f)]
    public float MenuMusicVolume2 = 0.7f;

    [Range(0f, 1f)]
    public float GameMusicVolume = 1;
}
