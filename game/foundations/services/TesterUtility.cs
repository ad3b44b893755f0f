using Korvanth.Zenk.Player;
using Korvanth.Zenk.Settings;

namespace Korvanth.Vashmere.Core;

/// <summary>Tells who may see unfinished features.</summary>
public static class TesterUtility
{
    /// <summary>The backend's list of testers contains the player's id.</summary>
    public static bool IsTester()
    {
        var testers = ZenkSettingsService.Instance?.GetSetting("build_test_accounts");
        var uid = ZenkPlayerService.Instance?.Player?.Uid;
        // Every list would contain an empty id.
        return !string.IsNullOrEmpty(uid) && testers?.Contains(uid, StringComparison.Ordinal) == true;
    }
}
