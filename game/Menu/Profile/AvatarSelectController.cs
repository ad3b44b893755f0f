using Korvanth.Vashmere.UI;

namespace Korvanth.Vashmere.Main.Profile;

/// <summary>Lets the player choose an avatar from their files or from the game's library.</summary>
public sealed class AvatarSelectController : PopupController
{
    private const int AvatarSize = 192;

    [Field]
    private AvatarFromLibraryController _libraryView = null!;

    [Field]
    private Button _loadFromGallery = null!;

    [Field]
    private Button _chooseFromLibrary = null!;

    private Action<Texture?>? _callback;
    private Texture? _selected;

    /// <param name="callback">Runs when the popup closes. Receives null if nothing was chosen.</param>
    public void Open(Action<Texture?> callback)
    {
        ArgumentNullException.ThrowIfNull(callback);
        _callback = callback;
        Open();
    }

    protected override void OnInitialize()
    {
        base.OnInitialize();
        _loadFromGallery.Clicked += () => ImagePicker.PickupImage(OnFileChosen, AvatarSize);
        _chooseFromLibrary.Clicked += () => _libraryView.Open(OnPicked);
    }

    /// <summary>Closes the popup with the chosen file. If the player cancels the file dialog, the popup stays open.</summary>
    private void OnFileChosen(Texture picture)
    {
        if (this != null && IsOpened)
            OnPicked(picture);
    }

    private void OnPicked(Texture? picture)
    {
        if (picture != null)
            _selected = ScaledCopy(picture);
        Close();
    }

    /// <summary>Copies the picture before scaling it, because the library still shows the original.</summary>
    private static Texture ScaledCopy(Texture picture)
    {
        var copy = new Texture(picture.Width, picture.Height);
        copy.SetPixels(picture.GetPixels());
        TextureScaler.ScaleBilinear(copy, AvatarSize, AvatarSize);
        return copy;
    }

    protected override void OnClose()
    {
        base.OnClose();
        var (callback, selected) = (_callback, _selected);
        (_callback, _selected) = (null, null);
        callback?.Invoke(selected);
    }
}

/// <summary>Lets the player choose one of the game's own avatars.</summary>
public sealed class AvatarFromLibraryController : PopupTabController<AvatarFromLibraryController>
{
    /// <summary>Contains a button for each avatar.</summary>
    [Field]
    private SceneObject _avatarsContainer = null!;

    private Action<Texture?>? _callback;

    /// <param name="callback">Receives the avatar, or null if the popup is closed without a choice.</param>
    public void Open(Action<Texture?> callback)
    {
        ArgumentNullException.ThrowIfNull(callback);
        _callback = callback;
        Open();
    }

    protected override void OnInitialize()
    {
        base.OnInitialize();
        foreach (var button in _avatarsContainer.GetComponentsInChildren<Button>())
            button.Clicked += () => Choose(button.GetComponentInChildren<RawImage>()!.Texture);
    }

    private void Choose(Texture? picture)
    {
        var callback = _callback;
        _callback = null;
        Close();
        callback?.Invoke(picture);
    }

    protected override void OnClose()
    {
        base.OnClose();
        var callback = _callback;
        _callback = null;
        callback?.Invoke(null);
    }
}
