using System.Globalization;
using System.Text.Json;
using Korvanth.Zenk.Api;
using Korvanth.Zenk.Settings;
using Korvanth.Zenk.Storage;

namespace Korvanth.Vashmere.Main;

/// <summary>
/// Remembers whether the player has accepted the privacy agreement. They accept it once on each computer, and again with their account
/// when there is a new version.
/// </summary>
public static class PrivacyAgreement
{
    private const string Key = "privacy_agreement_key";
    private const string Accepted = "accepted";

    private static readonly Log _log = Log.GetLogger(nameof(PrivacyAgreement));
    private static readonly CloudKeyValueStorage _storage = new();

    private static int CurrentVersion => ZenkSettingsService.Instance!.GetIntSetting(SettingKeys.PrivacyAgreementVersion, 0);

    public static bool IsPendingOnDevice => LocalStore.GetText(Key) != Accepted;

    public static void AcceptOnDevice()
    {
        if (!IsPendingOnDevice)
            return;
        LocalStore.SetText(Key, Accepted);
        LocalStore.Flush();
    }

    public static bool IsCurrentVersionAccepted()
    {
        if (IsPendingOnDevice)
            return false;
        if (_storage.HasKey(Key))
            return Load() is { } info && info.DocumentVersion >= CurrentVersion;
        SaveAcceptance();
        return true;
    }

    /// <summary>Returns null if the stored agreement can't be read. The player is then asked again.</summary>
    private static PrivacyInfo? Load()
    {
        try
        {
            return _storage.Load<PrivacyInfo>(Key);
        }
        catch (JsonException failure)
        {
            _log.Warning($"The stored agreement can't be read: {failure.Message}");
            return null;
        }
    }

    public static void SaveAcceptance()
    {
        var today = App.Current.Clock.GetLocalNow().ToString("dd.MM.yyyy", CultureInfo.InvariantCulture);
        CoroutineRunner.Instance.StartRoutine(_storage.Save(Key, new PrivacyInfo { DocumentVersion = CurrentVersion, Date = today }));
    }
}
