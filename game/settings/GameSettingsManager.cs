/*
 * Supplies the storage key and default choices; the inherited Init loads the record, and Save
 * announces and stores it.
 */
namespace Korvanth.Vashmere.Settings;

/// <summary>Keeps the player's general choices.</summary>
public sealed class GameSettingsManager : AnnouncedSettings<GameSettingsManager, GameSettings>
{
    protected override string BaseKey => "GameSettings";

    protected override GameSettings Defaults => CreateDefault();

    public static GameSettings CreateDefault() => new();
}
