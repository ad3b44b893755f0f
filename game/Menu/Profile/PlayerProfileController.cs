/*
 * Connects the local player's profile view to the dialogs that change the name, the avatar and the
 * medal. Name and avatar changes start in a callback of the view, pass through SetNameAsync or
 * SetAvatarAsync, and end in Save, which waits for the service and redraws. The medal exchange
 * awaits ProfileManager instead and then redraws. SetPlayer has to run first, because Refresh
 * draws the player and statistics stored there.
 */
using Korvanth.RpcSupport;
using Korvanth.Vashmere.Profile;
using Korvanth.Vashmere.UI;
using Korvanth.Zenk.Player;
using Korvanth.Zenk.Stats;

namespace Korvanth.Vashmere.Main.Profile;

/// <summary>Shows the local player's profile. They can change their name and avatar here, and exchange their levels for a medal.</summary>
public sealed class PlayerProfileController : Component
{
    [Field]
    private PlayerProfileView _profileView = null!;

    [Field]
    private PlayerNameChangeController _nameChangeController = null!;

    [Field]
    private AvatarSelectController _avatarSelectController = null!;

    private ZenkPlayer _player = null!;
    private ZenkPlayerStats _stats = null!;

    protected override void OnCreated()
    {
        _profileView.NameClicked = OnNameClicked;
        _profileView.AvatarClicked = () => _avatarSelectController.Open(OnAvatarSelected);
        _profileView.UpMedalClicked = OnUpMedalClicked;
    }

    public void SetPlayer(ZenkPlayer player, ZenkPlayerStats stats)
    {
        ArgumentNullException.ThrowIfNull(player);
        ArgumentNullException.ThrowIfNull(stats);
        (_player, _stats) = (player, stats);
        Refresh();
    }

    private void Refresh()
    {
        // Refresh also runs after awaits, when this component may have been destroyed; the view is
        // then left alone.
        if (this != null)
            _profileView.SetPlayer(_player, _stats, Badges.GetOwned());
    }

    private void OnNameClicked()
    {
        // The popup gets its text and its handler before it opens, because its OnOpen starts
        // editing at once.
        _nameChangeController.Name = ZenkPlayerService.Instance!.Player!.Name;
        _nameChangeController.Confirmed = OnNameConfirmed;
        _nameChangeController.Open();
    }

    /// <summary>Ignores an empty name. The check comes first, because cleaning replaces an empty name.</summary>
    private void OnNameConfirmed()
    {
        // Trimming turns a name of blanks only into "", so it is ignored as well.
        var name = _nameChangeController.Name.Trim();
        if (name != "")
            SetNameAsync(TextUtils.CleanNickName(name));
    }

    public void SetNameAsync(string newName)
    {
        if (!string.IsNullOrEmpty(newName))
            Save(ZenkPlayerService.Instance!.SetName(newName));
    }

    private void OnAvatarSelected(Texture? picture)
    {
        // Without a picture nothing is sent, and the avatar stays as it is.
        if (picture != null)
            SetAvatarAsync(picture.EncodeJpeg());
    }

    public void SetAvatarAsync(byte[] avatar)
    {
        ArgumentNullException.ThrowIfNull(avatar);
        Save(ZenkPlayerService.Instance!.SetAvatar(avatar));
    }

    /// <summary>
    /// Takes a task that was already started, so the request runs while the dialog is shown.
    /// Callers can't await this method, so errors end here: a lost connection stays silent, and
    /// other failures open a message. The view is redrawn only after success.
    /// </summary>
    private async void Save(Task change)
    {
        try
        {
            await AsyncDialogs.AwaitWithView(Dialogs.Show(Texts.Get("Common/PleaseWait"), Texts.Get("Common/SavingChanges")), change);
            Refresh();
        }
        catch (ConnectionFailedException)
        {
            // The menu already shows that the connection is lost.
        }
        catch (Exception failure)
        {
            Dialogs.Message(Texts.Get("Common/Error"), RpcErrorText.GetMessage(failure));
        }
    }

    private async void OnUpMedalClicked()
    {
        // The redraw is needed because LevelView reads the level and the medal state only when its
        // SetPlayer is called.
        await AsyncDialogs.AsyncComplete(ProfileManager.Instance.UpMedalAsync(skipUpMedalProcess: false));
        Refresh();
    }
}

/// <summary>Asks the player for a new name.</summary>
public sealed class PlayerNameChangeController : PopupController
{
    [Field]
    private TextField _inputField = null!;

    [Field]
    private Button _okButton = null!;

    /// <summary>Visible while the name has letters that the game can't show.</summary>
    [Field]
    private SceneObject _lettersError = null!;

    /// <summary>
    /// Called before the popup closes. The handler reads the entered text from Name, which is not
    /// cleaned or trimmed here.
    /// </summary>
    public Action? Confirmed { get; set; }

    /// <summary>
    /// Hides the inherited Name and stands for the text of the input field. Through a variable of a
    /// base type, the inherited member is reached instead.
    /// </summary>
    public new string Name
    {
        get => _inputField.Text;
        set => _inputField.Text = value;
    }

    protected override void OnInitialize()
    {
        base.OnInitialize();
        _inputField.Limit = TextLimits.PlayerName;
        _inputField.Changed += name =>
        {
            // The button and the error come from the same check, so the error is visible exactly
            // while confirming is impossible.
            _okButton.Interactable = TextLimits.IsReadable(name);
            _lettersError.SetActive(!_okButton.Interactable);
        };
        _okButton.Clicked += Confirm;
        _inputField.EditEnded += how =>
        {
            // Enter does not go through the button, so its state is checked here again. Ending the
            // edit in another way confirms nothing.
            if (how == EditEnd.Enter && _okButton.Interactable)
                Confirm();
        };
    }

    protected override void OnOpen()
    {
        base.OnOpen();
        _inputField.BeginEdit();
    }

    private void Confirm()
    {
        Confirmed?.Invoke();
        Close();
    }
}
