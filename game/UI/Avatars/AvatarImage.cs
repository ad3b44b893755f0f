using Korvanth.Vashmere.Zenk;
using Korvanth.Zenk;
using Korvanth.Zenk.Avatar;

namespace Korvanth.Vashmere.UI;

/// <summary>
/// Shows the avatar of a player or a clan, and downloads it if necessary. Rows of lists are reused, so a picture that arrives after the row
/// has got another player is ignored.
/// </summary>
public sealed class AvatarImage : Component
{
    private static readonly Log _log = Log.GetLogger(nameof(AvatarImage));

    [Field]
    private ZenkCacheMode _cacheMode = ZenkCacheMode.Use;

    /// <summary>Shown while the avatar is being downloaded.</summary>
    [Field]
    private Texture? _progressAvatar;

    /// <summary>Reused for every avatar that this image shows.</summary>
    private Texture _texture = null!;
    private Texture? _defaultTexture;
    private RawImage _rawImage = null!;
    private ZenkAvatar? _avatar;
    private bool _requested;

    public Color Color
    {
        get
        {
            Initialize();
            return _rawImage.Color;
        }
        set
        {
            Initialize();
            _rawImage.Color = value;
        }
    }

    protected override void OnCreated() => Initialize();

    protected override void OnDestroyed()
    {
        Forget();
        if (_texture != null)
            Destroy(_texture);
    }

    private void Initialize()
    {
        if (_rawImage != null)
            return;
        _rawImage = this.GetRequireComponent<RawImage>();
        _defaultTexture = _rawImage.Texture;
        _texture = new Texture(1, 1);
    }

    /// <param name="avatar">Null shows the default picture from the content.</param>
    public void SetAvatar(ZenkAvatar? avatar)
    {
        Initialize();
        Forget();
        _avatar = avatar;
        if (avatar == null)
            _rawImage.Texture = _defaultTexture;
        else if (avatar.Data is { } picture)
            Show(picture);
        else
            RequestAvatar(avatar);
    }

    /// <summary>Shows no picture at all.</summary>
    public void Clear()
    {
        Initialize();
        Forget();
        _avatar = null;
        _rawImage.Texture = null;
    }

    private void RequestAvatar(ZenkAvatar avatar)
    {
        if (_progressAvatar == null)
            _log.Warning("Progress avatar is null", this);
        _rawImage.Texture = _progressAvatar;
        AvatarService.Instance.AvatarsLoaded += OnAvatarsLoaded;
        _requested = true;
        AvatarService.Instance.LoadAvatar(avatar, _cacheMode);
    }

    private void Forget()
    {
        if (_requested && AvatarService.HasInstance)
            AvatarService.Instance.AvatarsLoaded -= OnAvatarsLoaded;
        _requested = false;
    }

    private void OnAvatarsLoaded(IReadOnlyDictionary<string, byte[]> pictures)
    {
        if (_avatar == null || !pictures.TryGetValue(_avatar.Id, out var picture))
            return;
        Forget();
        Show(picture);
    }

    private void Show(byte[] picture)
    {
        _texture.Decode(picture);
        _rawImage.Texture = _texture;
    }
}
