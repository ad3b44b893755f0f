/*
 * Supplies the storage key and fresh defaults for the general settings; saving is inherited
 * unchanged from AnnouncedSettings.
 */
namespace Korvanth.Vashmere.Settings;

/// <summary>Stores the general settings.</summary>
public sealed class GameSettingsManager : AnnouncedSettings<GameSettingsManager, GameSettings>
{
    protected override string BaseKey => "GameSettings";

    protected override GameSettings Defaults => CreateDefault();

    public static GameSettings CreateDefault() => new();
}
