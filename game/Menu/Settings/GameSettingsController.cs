/*
 * Shows the general settings in input fields and copies them back only when they are applied.
 * OnOpen takes the settings from GameSettingsManager, fills the fields through Show and then
 * listens for changes; ApplyInternal writes the fields to the same object and saves it. Initialize
 * sets up what stays for the controller's lifetime, such as the web links, while OnClose removes
 * the handlers that belong to one opening. Restoring purchases runs apart from this, in a routine
 * that outlives the page.
 */
using Korvanth.Vashmere.Main;
using Korvanth.Vashmere.Main.Account;
using Korvanth.Vashmere.Main.Store;
using Korvanth.Vashmere.Matchmaking;
using Korvanth.Vashmere.UI;

namespace Korvanth.Vashmere.Settings;

/// <summary>The general settings, the account and links to the game's web pages.</summary>
public sealed class GameSettingsController : SettingsTabController<GameSettingsController>
{
    /// <summary>
    /// Seconds for which the progress dialog is shown before the restore is requested.
    /// </summary>
    private const float RestoreDelay = 3;

    [Field]
    private RegionSelectField _regionField = null!;

    [Field]
    private Toggle _fpsCounterToggle = null!;

    [Field]
    private FieldOfViewTypeField _fieldOfViewType = null!;

    [Field]
    private Toggle _switchWeaponOnPickupToggle = null!;

    [Field]
    private Toggle _inGameNotificationsToggle = null!;

    [Field]
    private Button _restoreTransactionsButton = null!;

    [Field]
    private SignOutButton _signOutButton = null!;

    [Field]
    private Button _vkButton = null!;

    [Field]
    private Button _facebookButton = null!;

    [Field]
    private Button _twitterButton = null!;

    [Field]
    private Button _discordButton = null!;

    [Field]
    private Button _privacyPolicyButton = null!;

    [Field]
    private Button _eulaButton = null!;

    [Field]
    private GamePages _pages = null!;

    [Field]
    private Label _buildVersion = null!;

    /// <summary>
    /// Set in OnOpen, so Show and ApplyInternal must not rely on it earlier. The fields hold
    /// unapplied edits, not this object.
    /// </summary>
    private GameSettings _settings = null!;

    private Toggle[] Toggles => [_fpsCounterToggle, _switchWeaponOnPickupToggle, _inGameNotificationsToggle];

    public override void Initialize()
    {
        base.Initialize();
        GamePages.Link(_vkButton, _pages.Vk);
        GamePages.Link(_facebookButton, _pages.Facebook);
        GamePages.Link(_twitterButton, _pages.Twitter);
        GamePages.Link(_discordButton, _pages.Discord);
        // The address is read here once, so a later change of the device's language does not
        // change where the button leads.
        GamePages.Link(_eulaButton, _pages.Eula);
        // Link would hide the button if the address is empty. The policy must stay reachable, so a
        // message is shown instead.
        if (_pages.PrivacyPolicy == "")
            _privacyPolicyButton.Clicked += () => Dialogs.Message(Texts.Get("PrivacyPolicy/Title"), Texts.Get("PrivacyPolicy/Question"));
        else
            GamePages.Link(_privacyPolicyButton, _pages.PrivacyPolicy);
        _restoreTransactionsButton.Clicked += RestoreTransactions;
        _fieldOfViewType.SetModels([FieldOfViewType.Standard, FieldOfViewType.Classic]);
    }

    protected override void OnOpen()
    {
        base.OnOpen();
        _settings = GameSettingsManager.Instance.Settings;
        // Fills the fields before the handlers are attached, so that opening the page does not
        // mark a change.
        Show(_settings);
        _regionField.ValueChanged = _ => MarkChanged();
        _fieldOfViewType.ValueChanged = _ => MarkChanged();
        foreach (var toggle in Toggles)
            toggle.Changed = _ => MarkChanged();
        // SignOut needs the ZenkManager instance, so the button is hidden when there is none.
        _signOutButton.SetVisible(ZenkManager.Instance != null);
        _signOutButton.SetAccount(AccountManager.GetLastSignInAccount().ToString());
        _signOutButton.SignOutRequested = SignOut;
        _buildVersion.Text = $"{Texts.Get("GameSettings/Version")}: {ApplicationManager.Version} ({ApplicationManager.BuildNumber})";
    }

    protected override void OnClose()
    {
        _regionField.ValueChanged = null;
        _fieldOfViewType.ValueChanged = null;
        foreach (var toggle in Toggles)
            toggle.Changed = null;
        _signOutButton.SignOutRequested = null;
    }

    /// <summary>
    /// Fills the fields from a new default object and leaves _settings as it is, so the defaults
    /// take effect only through ApplyInternal.
    /// </summary>
    public override void Reset() => Show(GameSettingsManager.CreateDefault());

    private void Show(GameSettings settings)
    {
        _regionField.SetValue(Regions.TryGetRegion(settings.Region));
        _fpsCounterToggle.Value = settings.IsFpsCounterEnabled;
        _fieldOfViewType.SetValue(settings.FieldOfViewType);
        _switchWeaponOnPickupToggle.Value = settings.SwitchWeaponOnPickup;
        _inGameNotificationsToggle.Value = settings.InGameNotificationsEnabled;
    }

    protected override IEnumerator ApplyInternal()
    {
        // Stays null if no region is chosen, which Show turns back into an empty choice.
        _settings.Region = _regionField.Value?.Location;
        _settings.IsFpsCounterEnabled = _fpsCounterToggle.Value;
        _settings.FieldOfViewType = _fieldOfViewType.Value;
        _settings.SwitchWeaponOnPickup = _switchWeaponOnPickupToggle.Value;
        _settings.InGameNotificationsEnabled = _inGameNotificationsToggle.Value;
        yield return GameSettingsManager.Instance.Save(_settings);
    }

    private static void SignOut() => _ = AsyncDialogs.AsyncComplete(ZenkManager.Instance!.SignOutAsync());

    private static void RestoreTransactions()
    {
        if (!InAppManager.Instance.CheckAvailable())
            return;
        // Lists the products that have a receipt, each id followed by a semicolon: ids "a" and "b"
        // give "a;b;". Without any, the text is empty and TrimStart below removes the leading line
        // break.
        var owed = string.Concat(
            InAppManager.Instance.GetProducts().Where(product => product.HasReceipt).Select(product => product.Id + ";")
        );
        var progress = Dialogs.ShowProgress(Texts.Get("Common/Loading"), $"{owed}\n{Texts.Get("Common/PleaseWait")}".TrimStart());
        // Use the runner, because the player may leave this page meanwhile.
        CoroutineRunner.Instance.StartRoutine(Restore(progress));
    }

    private static IEnumerator Restore(Dialog progress)
    {
        yield return new WaitSeconds(RestoreDelay);
        InAppManager.Instance.RestoreTransactions(result =>
        {
            // The dialog may be gone by the time the result arrives, so it is hidden only if it
            // still exists.
            progress.IfAlive()?.Hide();
            if (result.Success)
                Dialogs.Message(Texts.Get("Common/Success"), Texts.Get("GameSettings/Restored"));
            else
                Dialogs.Message(Texts.Get("Common/Error"), result.Error?.Message ?? Texts.Get("Common/SomethingWentWrong"));
        });
    }
}
