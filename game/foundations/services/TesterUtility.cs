using Korvanth.Zenk.Player;
using Korvanth.Zenk.Settings;

namespace Korvanth.Vashmere.Core;

/// <summary>Testers see what is not ready for everybody.</summary>
public static class TesterUtility
{
    /// <summary>Whether the signed-in player's id occurs in the backend's list.</summary>
    public static bool IsTester()
    {
        var testers = ZenkSettingsService.Instance?.GetSetting("build_test_accounts");
        var uid = ZenkPlayerService.Instance?.Player?.Uid;
        // An empty id would occur in every list.
        return !string.IsNullOrEmpty(uid) && testers?.Contains(uid, StringComparison.Ordinal) == true;
    }
}
