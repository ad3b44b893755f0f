using Korvanth.Vashmere.UI;

namespace Korvanth.Vashmere.Settings;

/// <summary>What the settings screen needs of each of its tabs.</summary>
public interface ISettingsTab : ITabController
{
    /// <summary>Hears whether the tab holds changes that are not applied yet.</summary>
    Action<bool>? ChangesStateChanged { get; set; }

    void Apply();

    /// <summary>Shows the standard values. They count from the next <see cref="Apply"/>.</summary>
    void Reset();
}
