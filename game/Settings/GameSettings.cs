namespace Korvanth.Vashmere.Settings;

/// <summary>The stored general settings.</summary>
public sealed class GameSettings
{
    /// <summary>The code of the chosen region, such as "ams". Null if the player has not chosen one.</summary>
    public string? Region;
    public bool IsFpsCounterEnabled;
    public FieldOfViewType FieldOfViewType;

    /// <summary>If true, the player switches to a weapon when they pick it up.</summary>
    public bool SwitchWeaponOnPickup = true;
    public bool InGameNotificationsEnabled = true;
}
