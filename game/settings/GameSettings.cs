namespace Korvanth.Vashmere.Settings;

/// <summary>The player's general choices, as they are stored.</summary>
public sealed class GameSettings
{
    /// <summary>Code of the preferred server's location, such as "ams". Null without a preference.</summary>
    public string? Region;
    public bool IsFpsCounterEnabled;
    public FieldOfViewType FieldOfViewType;

    /// <summary>A weapon that is picked up becomes the one in hand.</summary>
    public bool SwitchWeaponOnPickup = true;
    public bool InGameNotificationsEnabled = true;
}
