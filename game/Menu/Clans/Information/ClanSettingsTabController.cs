/*
 * Shows the clan's settings and sends the player's changes to the clan service. Refresh copies the
 * clan's state into the controls, and ShowChoice works out the price and texts that depend on the
 * slider. Clan events run both, while a change in currencies runs only ShowChoice. New places and
 * descriptions go through Send, which refreshes the page afterwards. ClanTypeView reports clicks
 * on one clan type, and ClanMaxMembersCountSlider turns a slider position into a label.
 */
using Korvanth.Vashmere.Items;
using Korvanth.Vashmere.Main.Store;
using Korvanth.Vashmere.UI;
using Korvanth.Zenk.Clans;

namespace Korvanth.Vashmere.Main.Clan.Information;

/// <summary>The clan's settings: who can join, its description, and the number of places. The player can also leave the clan here.</summary>
public sealed class ClanSettingsTabController : TabController<ClanSettingsTabController>
{
    /// <summary>The number of places that are sold together.</summary>
    private const int PlacesPerStep = 5;

    [Field]
    private ClanTypeView _openClanTypeButton = null!;

    [Field]
    private ClanTypeView _byRequestClanTypeButton = null!;

    [Field]
    private ClanTypeView _closedClanTypeButton = null!;

    [Field]
    private TextField _descriptionField = null!;

    [Field]
    private Label _clanMembersText = null!;

    [Field]
    private CurrencyAmountView _membersCountIncreaseCost = null!;

    [Field]
    private Slider _slider = null!;

    [Field]
    private Button _increaseButton = null!;

    [Field]
    private SceneObject _notEnoughFunds = null!;

    [Field]
    private Button _exitButton = null!;

    private static ZenkClanService Clans => ZenkClanService.Instance!;

    /// <summary>
    /// The slider counts steps, and the cast drops any fraction: position 3 gives 15 places.
    /// </summary>
    private int Places => (int)_slider.Value * PlacesPerStep;

    /// <summary>
    /// The cost in the settings is per place, not per step: 10 places at a cost of 20 make 200.
    /// Without a cost in the settings the price is 0.
    /// </summary>
    private int Price => Places * (int)(Clans.GetSettings().MembersCountUpgradeCost?.Value ?? 0);

    protected override void OnInitialize()
    {
        base.OnInitialize();
        _openClanTypeButton.Clicked = () => ChangeClanType(ZenkClanType.Opened);
        _byRequestClanTypeButton.Clicked = () => ChangeClanType(ZenkClanType.ByRequest);
        _closedClanTypeButton.Clicked = () => ChangeClanType(ZenkClanType.Closed);
        _descriptionField.EditEnded += _ => SetDescription(_descriptionField.Text);
        _slider.Changed += _ => ShowChoice();
        _increaseButton.Clicked += IncreaseMaxMembers;
        _exitButton.Clicked += AskToLeave;
    }

    protected override void OnOpen()
    {
        Refresh();
        Listen(true);
        // Runs ShowChoice and not Refresh, which would set the slider back to 0 and lose the
        // player's choice.
        InventoryManager.Instance.CurrenciesUpdated += ShowChoice;
    }

    protected override void OnClose()
    {
        Listen(false);
        // The manager may already be gone when the page closes, so Instance is read only if there
        // is one.
        if (InventoryManager.HasInstance)
            InventoryManager.Instance.CurrenciesUpdated -= ShowChoice;
    }

    private void Listen(bool isListening)
    {
        Clans.OnClanMaxMembersCountIncreased.Listen(Refresh, isListening);
        Clans.OnRoleAssignedEvent.Listen(Refresh, isListening);
        Clans.OnClanTypeChangedEvent.Listen(Refresh, isListening);
        Clans.OnClanDescriptionChangedEvent.Listen(Refresh, isListening);
        Clans.OnAssignedLeaderRoleEvent.Listen(Refresh, isListening);
    }

    /// <summary>
    /// Fits events of any argument type. The argument is ignored, since Refresh reads the current
    /// state from the service.
    /// </summary>
    private void Refresh<T>(T _) => Refresh();

    private void Refresh()
    {
        if (!Clans.IsInClan())
            return;
        var clan = Clans.GetClan();
        var mayChange = ClanRoles.HasMyPermission(ZenkClanMemberRolePermission.ChangeClanSettings);
        _openClanTypeButton.SetState(mayChange, clan.ClanType == ZenkClanType.Opened);
        _byRequestClanTypeButton.SetState(mayChange, clan.ClanType == ZenkClanType.ByRequest);
        _closedClanTypeButton.SetState(mayChange, clan.ClanType == ZenkClanType.Closed);
        _descriptionField.Interactable = mayChange;
        // Don't replace the text while the player is typing.
        if (!_descriptionField.IsEditing)
            _descriptionField.Text = clan.Description;

        // Counts whole steps up to the limit: with a limit of 100 and 88 places, 12 / 5 gives 2
        // steps, or 10 places. Math.Max keeps a clan above the limit from getting a negative
        // range.
        _slider.Max = Math.Max(0, (Clans.GetSettings().MembersCountLimit - clan.MaxMembersCount) / PlacesPerStep);
        _slider.Value = 0;
        _slider.Interactable = ClanRoles.HasMyPermission(ZenkClanMemberRolePermission.UpgradeClanMembersCount) && _slider.Max > 0;
        ShowChoice();
    }

    /// <summary>Shows the price of the chosen places, and how many the clan will have.</summary>
    private void ShowChoice()
    {
        if (!Clans.IsInClan())
            return;
        // Depends on the choice alone, not on the gold: a click without enough gold opens
        // GoldCurrencyController instead of buying.
        _increaseButton.Interactable = Places > 0;
        _membersCountIncreaseCost.SetVisible(Price > 0);
        _membersCountIncreaseCost.SetAmount(Price);
        _notEnoughFunds.SetActive(!InventoryManager.Instance.HasEnoughGold(Price));
        var clan = Clans.GetClan();
        _clanMembersText.Text = ClanRoles.FormatMembersCount(clan.MembersCount, clan.MaxMembersCount + Places);
    }

    private void IncreaseMaxMembers()
    {
        if (Places < 1)
            return;
        // A price of 200 with 150 gold leaves 50 missing. That amount is passed on and nothing is
        // bought yet.
        var missing = Price - InventoryManager.Instance.GetGold();
        if (missing > 0)
        {
            GoldCurrencyController.Instance!.Open(missing, null);
            return;
        }
        // Keeps a second click from buying places twice while the request runs. ShowChoice sets
        // the button's state again.
        _increaseButton.Interactable = false;
        Send(Clans.IncreaseMaxMembersCountAsync(Places));
    }

    private static void ChangeClanType(ZenkClanType type)
    {
        // Checked again at the click, as the role may have changed since the last Refresh. The
        // marker moves when Refresh next runs, for example after the clan type event.
        if (ClanRoles.HasMyPermission(ZenkClanMemberRolePermission.ChangeClanSettings))
            _ = AsyncDialogs.AsyncComplete(Clans.ChangeClanType(type));
    }

    /// <summary>Saves the description if it has changed.</summary>
    private void SetDescription(string text)
    {
        if (Clans.IsInClan() && text != Clans.GetClan().Description)
            Send(Clans.SetClanDescriptionAsync(text));
    }

    /// <summary>Sends a change and updates the page. If the backend refuses it, the old values are shown again.</summary>
    private async void Send(Task request)
    {
        await AsyncDialogs.AsyncComplete(request);
        // The page may have been destroyed while the request was running.
        if (this != null)
            Refresh();
    }

    private static void AskToLeave() =>
        Dialogs.Confirm(Texts.Get("Common/Confirmation"), Texts.Get("Clan/AreYouWantToLeaveClan"), LeaveClan);

    private static void LeaveClan()
    {
        // A leader can leave only as the last member. Otherwise a message is shown and no request
        // is sent.
        if (ClanRoles.IsLeader(Clans.GetMyClanMember().RoleId) && Clans.GetClan().MembersCount > 1)
            Dialogs.Message(Texts.Get("Common/Error"), Texts.Get("RpcException/CannotLeaveClanWithMembersRpcException"));
        else
            _ = AsyncDialogs.AsyncComplete(Clans.LeaveClanAsync());
    }
}

/// <summary>A button for one clan type, which decides who can join. The current type is marked.</summary>
public sealed class ClanTypeView : View
{
    [Field]
    private SceneObject _selectedMarker = null!;

    [Field]
    private Button _button = null!;

    public Action? Clicked { get; set; }

    /// <summary>
    /// Reads Clicked at the time of the click, so it can be set after the view is created.
    /// </summary>
    protected override void OnCreated() => _button.Clicked += () => Clicked?.Invoke();

    public void SetState(bool interactable, bool selected)
    {
        _selectedMarker.SetActive(selected);
        _button.Interactable = interactable;
    }
}

/// <summary>A slider for the number of additional places.</summary>
public sealed class ClanMaxMembersCountSlider : Field<int>
{
    [Field]
    private Label _numText = null!;

    [Field]
    private Slider _slider = null!;

    [Field]
    private int _multiplier = 5;

    protected override void OnCreated()
    {
        _slider.Changed += position => SetValue((int)position);
        SetValue((int)_slider.Value);
    }

    /// <summary>
    /// The field's value is the number of steps; only the label is multiplied. Value 3 with a
    /// multiplier of 5 shows +15.
    /// </summary>
    protected override void ApplyValue(int value)
    {
        base.ApplyValue(value);
        _numText.Text = $"+{value * _multiplier}";
    }
}
