/*
 * Lets the player name a new clan or rename the current one, with both texts checked before
 * anything is sent. ClanCreateController sets the mode, opens itself and hands the starting texts
 * to two ClanTextField components. Each field waits for a pause in typing, runs the validation
 * function it was given, and reports back through a callback that recomputes the submit button.
 * Submit then looks at the clan state and the player's gold before it sends the request. A field's
 * text counts as valid while it equals the last accepted one, so an edit makes it invalid without
 * further bookkeeping.
 */
using System.Globalization;
using Korvanth.Vashmere.Items;
using Korvanth.Vashmere.Main.Store;
using Korvanth.Vashmere.UI;
using Korvanth.Zenk.Api.Exceptions;
using Korvanth.Zenk.Clans;

namespace Korvanth.Vashmere.Main.Clan;

/// <summary>The popup for creating or renaming a clan. The backend checks whether the name and tag are available.</summary>
public sealed class ClanCreateController : PopupController
{
    [Field]
    private Label _titleText = null!;

    [Field]
    private ClanTextField _nameField = null!;

    [Field]
    private ClanTextField _tagField = null!;

    [Field]
    private ButtonEx _actionButton = null!;

    [Field]
    private Label _priceText = null!;

    [Field]
    private SceneObject _notEnoughFundsText = null!;

    private bool _isCreating;

    private static ZenkClanService Clans => ZenkClanService.Instance!;

    private int Price
    {
        // Depends on _isCreating, so the mode must be set before this is read. A cost that is
        // absent from the settings counts as 0.
        get
        {
            var settings = Clans.GetSettings();
            return (int)((_isCreating ? settings.ClanCreateCost : settings.ClanRenameCost)?.Value ?? 0);
        }
    }

    public void OpenForCreate() => Open(true, "", "");

    public void OpenForRename(string name, string tag) => Open(false, name, tag);

    private void Open(bool isCreating, string name, string tag)
    {
        // Set before Open, because OnOpen chooses the price, title and button text by it.
        _isCreating = isCreating;
        Open();
        // In a rename both fields start valid but unchanged, so the button stays off until one of
        // them differs. In a creation the texts are empty and not valid yet.
        _nameField.Begin(name);
        _tagField.Begin(tag);
        _nameField.BeginWriting();
        UpdateSubmitButton();
    }

    protected override void OnInitialize()
    {
        base.OnInitialize();
        // Both fields share the same callback, since the button depends on the two of them
        // together.
        _nameField.Initialize(TextLimits.ClanName, Clans.ValidateNameAsync, UpdateSubmitButton);
        _tagField.Initialize(TextLimits.ClanTag, Clans.ValidateTagAsync, UpdateSubmitButton);
        _actionButton.Clicked += Submit;
    }

    protected override void OnOpen()
    {
        base.OnOpen();
        _priceText.Text = Price.ToString(CultureInfo.CurrentCulture);
        ShowWhetherAffordable();
        // The gold can change while the popup is open, for example after a purchase, and the
        // message has to follow it.
        InventoryManager.Instance.CurrenciesUpdated += ShowWhetherAffordable;
        _titleText.Text = Texts.Get(_isCreating ? "ClanCreateDialog/Title" : "ClanCreateDialog/RenameTitle");
        _actionButton.Label!.Text = Texts.Get(_isCreating ? "ClanCreateDialog/CreateButton" : "ClanCreateDialog/RenameButton");
    }

    protected override void OnClose()
    {
        base.OnClose();
        // Cancels a check that is still running, so its answer can't reach the fields after
        // closing.
        _nameField.End();
        _tagField.End();
        // The manager may already be gone when the game shuts down, and then there is nothing to
        // unsubscribe from.
        if (InventoryManager.HasInstance)
            InventoryManager.Instance.CurrenciesUpdated -= ShowWhetherAffordable;
    }

    private void ShowWhetherAffordable() => _notEnoughFundsText.SetActive(!InventoryManager.Instance.HasEnoughGold(Price));

    /// <summary>
    /// Both texts must be accepted, but one change is enough: a rename that keeps the name and
    /// alters the tag can be submitted.
    /// </summary>
    private void UpdateSubmitButton() =>
        _actionButton.Interactable = _nameField.IsValid && _tagField.IsValid && (_nameField.IsChanged || _tagField.IsChanged);

    /// <summary>True if the last attempt was successful, but the connection was lost before the backend could say so.</summary>
    private bool IsDone =>
        Clans.IsInClan() && (_isCreating || Clans.GetClan() is { } clan && clan.Name == _nameField.Text && clan.Tag == _tagField.Text);

    private async void Submit()
    {
        // Without this, a retry after a lost answer would send the request again. For a creation,
        // being in a clan is proof enough; for a rename, the clan must already have both texts.
        if (IsDone)
        {
            Close();
            return;
        }
        // With a price of 500 and 320 gold, 180 is missing and the gold popup opens for that
        // amount. With 500 gold or more the result is 0 or negative and the request goes ahead.
        var missing = Price - InventoryManager.Instance.GetGold();
        if (missing > 0)
        {
            GoldCurrencyController.Instance!.Open(missing, this);
            return;
        }
        // A failure sets the button from the fields again. After a success it is left as it is,
        // because the popup closes.
        _actionButton.Interactable = false;
        var (tag, name) = (_tagField.Text, _nameField.Text);
        try
        {
            await AsyncDialogs.AwaitWithProgress(
                _isCreating ? Clans.CreateClanAsync(tag, name, ZenkClanType.ByRequest) : Clans.RenameClanAsync(tag, name)
            );
        }
        catch (Exception failure)
        {
            // The player can try again with the same texts.
            AsyncDialogs.Report(failure);
            // The popup may have been destroyed during the await, and it then compares equal to
            // null.
            if (this != null)
                UpdateSubmitButton();
            return;
        }
        if (this != null)
            Close();
    }
}

/// <summary>
/// A text field for a clan's name or tag. The text is checked when the player pauses or ends the edit, and an error is shown below the field.
/// </summary>
public sealed class ClanTextField : Component
{
    /// <summary>
    /// Seconds without typing before a check starts. A shorter pause means more requests to the
    /// backend.
    /// </summary>
    private const float TypingPause = 0.6f;

    [Field]
    private TextField _field = null!;

    [Field]
    private SceneObject _validMarker = null!;

    [Field]
    private Label _errorText = null!;

    [Field]
    private SceneObject _progressIndicator = null!;

    private Func<string, CancellationToken, Task> _validate = null!;
    private Action _changed = null!;
    private string _initialText = "";

    /// <summary>The last text that the backend has accepted.</summary>
    private string? _validText;
    /// <summary>
    /// Also identifies the newest check: Validate drops its result if this no longer holds the
    /// source it created. Null while no check runs.
    /// </summary>
    private CancellationTokenSource? _check;
    private Routine? _pause;

    public string Text => _field.Text;
    /// <summary>
    /// If "Wolf" was accepted, typing "Wolfs" makes the field invalid at once, and going back to
    /// "Wolf" before another check makes it valid again. An empty new field is invalid, as null
    /// differs from "".
    /// </summary>
    public bool IsValid => _validText == _field.Text;
    public bool IsChanged => _field.Text != _initialText;

    /// <param name="validate">Checks a text. It fails with the reason if the text can't be used.</param>
    /// <param name="changed">Runs when the field has become valid or invalid.</param>
    public void Initialize(int longestText, Func<string, CancellationToken, Task> validate, Action changed)
    {
        (_validate, _changed, _field.Limit) = (validate, changed, longestText);
        // Call Initialize once and before Begin: a second call would add the handlers twice, and
        // Begin already runs the changed callback through Show.
        _field.EditEnded += _ => Validate();
        _field.Changed += _ => OnTyped();
    }

    /// <param name="text">The clan's current text, which needs no check.</param>
    public void Begin(string text)
    {
        (_initialText, _validText) = (text, text == "" ? null : text);
        _field.Text = text;
        Show(null, isChecking: false);
    }

    public void BeginWriting() => _field.BeginEdit();

    public void End()
    {
        StopCheck();
        Begin("");
    }

    private void OnTyped()
    {
        StopCheck();
        // The last error was about another text.
        Show(null, isChecking: false);
        // Restarted by each change, so the check runs after the last one. Outside an edit no timer
        // is started.
        if (_field.IsEditing)
            _pause = StartRoutine(ValidateAfterPause());
    }

    private IEnumerator ValidateAfterPause()
    {
        yield return new WaitSeconds(TypingPause);
        // A short text gets no error while the player may still be typing. The error appears when
        // the edit ends, since EditEnded calls Validate directly.
        if (_field.Text.Length >= TextLimits.ShortestOfClan)
            Validate();
    }

    private void StopCheck()
    {
        // Validate can get here from within the pause routine itself. That is harmless as long as
        // the call to Validate stays the routine's last step.
        StopRoutine(_pause);
        _check?.Cancel();
        // Cancelling alone is not enough, because an answer may already be on its way. Clearing
        // the field makes Validate ignore it.
        _check = null;
    }

    private async void Validate()
    {
        var text = _field.Text;
        StopCheck();
        // An accepted text needs no second request, and an empty field in a new clan shows no
        // error. In a rename, an emptied field goes on and is reported as too short.
        if (text == _validText || text == "" && _initialText == "")
        {
            Show(null, isChecking: false);
            return;
        }
        // The clan's own text is accepted without a request. Any other text loses the earlier
        // approval here, before the new check begins.
        _validText = text == _initialText ? text : null;
        if (_validText != null || text.Length < TextLimits.ShortestOfClan)
        {
            Show(_validText != null ? null : Texts.Get("ClanCreateDialogError/ClanNameTooShort"), isChecking: false);
            return;
        }
        if (!TextLimits.IsReadable(text))
        {
            Show(Texts.Get("Common/UnknownLetters"), isChecking: false);
            return;
        }
        var check = _check = new CancellationTokenSource();
        Show(null, isChecking: true);
        string? error = null;
        try
        {
            // A cancelled check can also end up in the catch below. Its error text is then dropped
            // by the comparison with _check.
            await _validate(text, check.Token);
        }
        catch (Exception failure)
        {
            error = GetErrorText(failure);
        }
        // The player may have changed the text or closed the popup meanwhile.
        if (this == null || check != _check)
            return;
        _check = null;
        // Must be set before Show, which reads IsValid for the marker and then runs the callback
        // that reads it for the button.
        _validText = error == null ? text : null;
        Show(error, isChecking: false);
    }

    private void Show(string? error, bool isChecking)
    {
        _progressIndicator.SetActive(isChecking);
        // An unchanged text is valid too, but gets no marker because nothing was checked.
        _validMarker.SetActive(!isChecking && IsValid && IsChanged);
        _errorText.SceneObject.SetActive(error != null);
        _errorText.Text = error ?? "";
        _changed();
    }

    private static string GetErrorText(Exception failure) =>
        failure switch
        {
            InvalidClanTagRpcException => Texts.Get("ClanCreateDialogErrors/InvalidClanTag"),
            ClanTagAlreadyExistsRpcException => Texts.Get("ClanCreateDialogError/ClanTagAlreadyExistst"),
            ClanRestrictedWordRpcException => Texts.Get("ClanCreateDialogError/RestrictedWords"),
            InvalidClanNameRpcException => Texts.Get("ClanCreateDialogError/InvalidClanName"),
            ClanNameAlreadyExistsRpcException => Texts.Get("ClanCreateDialogError/ClanNameAlreadyExists"),
            _ => RpcErrorText.GetMessage(failure),
        };
}
