/*
 * Shows the clan's settings and sends the player's changes to the clan service. Refresh copies the
 * clan into the controls and ShowChoice works out what follows from the slider. Clicks and
 * finished edits become requests, while clan events call Refresh for as long as the tab is open.
 * Changes of description and size also end in Refresh through Send, so the page returns to what
 * the service holds. ClanTypeView draws one joining mode, and ClanMaxMembersCountSlider writes a
 * slider's position as a number of places.
 */
using Korvanth.Vashmere.Items;
using Korvanth.Vashmere.Main.Store;
using Korvanth.Vashmere.UI;
using Korvanth.Zenk.Clans;

namespace Korvanth.Vashmere.Main.Clan.Information;

/// <summary>Who may join the clan, what it says of itself, how many it can hold, and the way out of it.</summary>
public sealed class ClanSettingsTabController : TabController<ClanSettingsTabController>
{
    /// <summary>Places are sold in packs.</summary>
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
    /// Cut to whole steps before multiplying, so the number is a multiple of five: position 3 means
    /// 15 places.
    /// </summary>
    private int Places => (int)_slider.Value * PlacesPerStep;

    /// <summary>
    /// The cost is per place: 15 places at 20 each make 300. Without a cost in the settings the
    /// price is 0.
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
        // Events are not heard while the tab is closed, so everything is read afresh before
        // listening starts.
        Refresh();
        Listen(true);
    }

    protected override void OnClose() => Listen(false);

    /// <summary>
    /// Adds or removes the same set of handlers depending on the flag, so opening and closing can't
    /// drift apart. An event added here is covered for both.
    /// </summary>
    private void Listen(bool isListening)
    {
        Clans.OnClanMaxMembersCountIncreased.Listen(Refresh, isListening);
        Clans.OnRoleAssignedEvent.Listen(Refresh, isListening);
        Clans.OnClanTypeChangedEvent.Listen(Refresh, isListening);
        Clans.OnClanDescriptionChangedEvent.Listen(Refresh, isListening);
        Clans.OnAssignedLeaderRoleEvent.Listen(Refresh, isListening);
    }

    /// <summary>
    /// Lets one handler serve events with different arguments; the argument is dropped because
    /// Refresh reads the clan itself.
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
        // What the player is writing is not taken from under their hands.
        if (!_descriptionField.IsEditing)
            _descriptionField.Text = clan.Description;

        // Only full steps up to the limit are offered: with a limit of 100 and 80 places now, the
        // slider ends at 4. A clan at or above the limit gets 0, never a negative end.
        _slider.Max = Math.Max(0, (Clans.GetSettings().MembersCountLimit - clan.MaxMembersCount) / PlacesPerStep);
        _slider.Value = 0;
        _slider.Interactable = ClanRoles.HasMyPermission(ZenkClanMemberRolePermission.UpgradeClanMembersCount) && _slider.Max > 0;
        // Called outright because the member text and the funds depend on the clan and the gold
        // too, not just on a slider that may already stand at 0.
        ShowChoice();
    }

    /// <summary>What the places that are chosen cost, and how many the clan then has.</summary>
    private void ShowChoice()
    {
        if (!Clans.IsInClan())
            return;
        // Stays usable when gold is short, since the click then leads to getting the missing gold.
        _increaseButton.Interactable = Places > 0;
        _membersCountIncreaseCost.SetVisible(Price > 0);
        _membersCountIncreaseCost.SetAmount(Price);
        _notEnoughFunds.SetActive(!InventoryManager.Instance.HasEnoughGold(Price));
        var clan = Clans.GetClan();
        // Previews the size after the purchase: 42 members of 50 with 10 places chosen reads
        // 42/60.
        _clanMembersText.Text = ClanRoles.FormatMembersCount(clan.MembersCount, clan.MaxMembersCount + Places);
    }

    private void IncreaseMaxMembers()
    {
        if (Places < 1)
            return;
        // Only the difference is asked for: a price of 300 with 120 gold opens the gold page for
        // 180, and nothing is sent to the clan service.
        var missing = Price - InventoryManager.Instance.GetGold();
        if (missing > 0)
        {
            GoldCurrencyController.Instance!.Open(missing, null);
            return;
        }
        // Blocks a second click while the request runs. The Refresh after it sets the slider to 0,
        // so the button stays off until places are chosen again.
        _increaseButton.Interactable = false;
        Send(Clans.IncreaseMaxMembersCountAsync(Places));
    }

    private static void ChangeClanType(ZenkClanType type)
    {
        // Checked again at the click, as the role may have changed since the buttons were drawn.
        // The marker moves when the type event brings a Refresh, not here.
        if (ClanRoles.HasMyPermission(ZenkClanMemberRolePermission.ChangeClanSettings))
            _ = AsyncDialogs.AsyncComplete(Clans.ChangeClanType(type));
    }

    /// <summary>Also when the player has only looked in: then there is nothing to send.</summary>
    private void SetDescription(string text)
    {
        // Writing can end after the player has left the clan, so membership is checked before the
        // clan is read.
        if (Clans.IsInClan() && text != Clans.GetClan().Description)
            Send(Clans.SetClanDescriptionAsync(text));
    }

    /// <summary>What the backend refuses is taken back on the page.</summary>
    private async void Send(Task request)
    {
        await AsyncDialogs.AsyncComplete(request);
        // The tab may be gone by the time the request ends, and its controls must not be touched
        // then.
        if (this != null)
            Refresh();
    }

    private static void AskToLeave() =>
        Dialogs.Confirm(Texts.Get("Common/Confirmation"), Texts.Get("Clan/AreYouWantToLeaveClan"), LeaveClan);

    private static void LeaveClan()
    {
        // Read only after the player has confirmed, so the count is current. A leader can leave
        // when alone, with a count of 1, but with 2 or more gets the error and no request is sent.
        if (ClanRoles.IsLeader(Clans.GetMyClanMember().RoleId) && Clans.GetClan().MembersCount > 1)
            Dialogs.Message(Texts.Get("Common/Error"), Texts.Get("RpcException/CannotLeaveClanWithMembersRpcException"));
        else
            _ = AsyncDialogs.AsyncComplete(Clans.LeaveClanAsync());
    }
}

/// <summary>One way into the clan. The present one is marked, also for those who can't change it.</summary>
public sealed class ClanTypeView : View
{
    [Field]
    private SceneObject _selectedMarker = null!;

    [Field]
    private Button _button = null!;

    public Action? Clicked { get; set; }

    /// <summary>
    /// Looks up Clicked at the moment of the click, so the owner can set or replace it after
    /// creation.
    /// </summary>
    protected override void OnCreated() => _button.Clicked += () => Clicked?.Invoke();

    public void SetState(bool interactable, bool selected)
    {
        _selectedMarker.SetActive(selected);
        _button.Interactable = interactable;
    }
}

/// <summary>Shows a line's position as a number of places.</summary>
public sealed class ClanMaxMembersCountSlider : Field<int>
{
    [Field]
    private Label _numText = null!;

    [Field]
    private Slider _slider = null!;

    /// <summary>
    /// Matches the pack size in ClanSettingsTabController, so position 3 reads +15. Change both
    /// together.
    /// </summary>
    [Field]
    private int _multiplier = 5;

    protected override void OnCreated()
    {
        _slider.Changed += position => SetValue((int)position);
        // Changed tells only of later moves, so the starting position is taken over here.
        SetValue((int)_slider.Value);
    }

    protected override void ApplyValue(int value)
    {
        base.ApplyValue(value);
        _numText.Text = $"+{value * _multiplier}";
    }
}
