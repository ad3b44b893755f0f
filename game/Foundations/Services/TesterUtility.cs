using Korvanth.Zenk.Api;
using Korvanth.Zenk.Player;
using Korvanth.Zenk.Settings;

namespace Korvanth.Vashmere.Core;

/// <summary>Tells whether the player is a tester. Testers see unfinished features.</summary>
public static class TesterUtility
{
    /// <summary>Whether the backend's list of testers contains the signed-in player's id.</summary>
    public static bool IsTester()
    {
        var testers = ZenkSettingsService.Instance?.GetSetting(SettingKeys.Testers);
        var uid = ZenkPlayerService.Instance?.Player?.Uid;
        // Every string contains the empty string, so an empty id must not count.
        return !string.IsNullOrEmpty(uid) && testers?.Contains(uid, StringComparison.Ordinal) == true;
    }
}
