using Korvanth.Vashmere.Zenk;
using Korvanth.Zenk;
using Korvanth.Zenk.Avatar;

namespace Korvanth.Vashmere.UI;

/// <summary>
/// The picture of a player or a clan. What is not there yet is fetched, and shown only if nobody has wanted another one meanwhile:
/// rows of lists get new players all the time.
/// </summary>
public sealed class AvatarImage : Component
{
    [Field]
    private ZenkCacheMode _cacheMode = ZenkCacheMode.Use;

    /// <summary>Seen while a picture is on its way.</summary>
    [Field]
    private Texture? _progressAvatar;

    /// <summary>One for all pictures that it ever shows.</summary>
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

    /// <param name="avatar">None for the picture that the content gives.</param>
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

    /// <summary>No picture at all.</summary>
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
            EngineLog.Warning("Progress avatar is null", this);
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
