using Korvanth.Vashmere.UI;

namespace Korvanth.Vashmere.Main.Profile;

/// <summary>Asks for a picture: one of the player's own, or one of the game's.</summary>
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

    /// <param name="callback">Told once, when the popup closes; null when nothing was chosen.</param>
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

    /// <summary>Whoever cancels the system's dialog may still choose from the library.</summary>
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

    /// <summary>The library goes on showing the picture as it is.</summary>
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

/// <summary>The pictures that the game itself offers.</summary>
public sealed class AvatarFromLibraryController : PopupTabController<AvatarFromLibraryController>
{
    /// <summary>Its buttons are the pictures.</summary>
    [Field]
    private SceneObject _avatarsContainer = null!;

    private Action<Texture?>? _callback;

    /// <param name="callback">Told once; null when the popup is closed without a choice.</param>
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
