using Korvanth.Vashmere.UI;

namespace Korvanth.Vashmere.Settings;

/// <summary>A tab of the settings screen.</summary>
public interface ISettingsTab : ITabController
{
    /// <summary>Runs when the tab gets unapplied changes (true), or no longer has any (false).</summary>
    Action<bool>? ChangesStateChanged { get; set; }

    void Apply();

    /// <summary>Shows the default values. They are used only after <see cref="Apply"/>.</summary>
    void Reset();
}
