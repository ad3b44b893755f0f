namespace Korvanth.Vashmere.Match;

/// <summary>
/// The players' avatars. They are sent as small image files and combined into one texture, so that a scoreboard
/// is drawn with a single call. Players without an avatar have the picture of their team.
/// </summary>
public sealed class AvatarManager : PunSingleton<AvatarManager>
{
    /// <summary>In pixels.</summary>
    public const int AvatarSize = 96;
    public const int Width = 2048;
    private const int Height = 128;
    public const int PlayerLimit = 18;

    private static readonly Log _log = Log.GetLogger(nameof(AvatarManager));

    private readonly Queue<Sprite> _free = [];
    private readonly Dictionary<int, (Sprite Place, Texture Picture)> _byPlayer = [];
    private readonly Texture _atlas;
    private bool _isShown;
    private AvatarConfig? _config;
    private Sprite _empty = null!;
    private Sprite _emptyRaider = null!;
    private int _maxPlayers;

    public AvatarManager() => _atlas = new(Width, Height, _ => ShowAll()) { HasMipmaps = false, Repeats = false };

    public void Init(int maxPlayers)
    {
        if (_config != null)
            throw new InvalidOperationException("AvatarManager already initialized");
        if (maxPlayers > PlayerLimit)
            throw new ArgumentException($"{nameof(maxPlayers)} more than {PlayerLimit}");
        _config = ResourceLoader.Load<AvatarConfig>("SceneObjects/AvatarsConfig");
        _maxPlayers = maxPlayers;
        (_empty, _emptyRaider) = (PlaceAt(0), PlaceAt(1));
        for (var i = 2; i <= maxPlayers + 2; i++)
            _free.Enqueue(PlaceAt(i));
        foreach (var player in PhotonNetwork.playerList)
            LoadPlayerAvatar(player);
    }

    /// <summary>Draws the avatars when a screen first shows one. Bots never look at them.</summary>
    private void ShowAll()
    {
        _isShown = true;
        StartRoutine(DrawEmpty(_empty, _config!.Empty));
        StartRoutine(DrawEmpty(_emptyRaider, _config.EmptyRaider));
        foreach (var (place, picture) in _byPlayer.Values)
            CopyTo(place, picture);
    }

    /// <summary>Draws a default avatar. While the picture is being created, only its background is shown.</summary>
    private IEnumerator DrawEmpty(Sprite place, (Texture Picture, Color Ground) of)
    {
        CopyTo(place, Draw(of));
        var middle = (X: of.Picture.Width / 2, Y: of.Picture.Height / 2);
        while (of.Picture.GetPixel(middle.X, middle.Y).A == 0)
            yield return null;
        CopyTo(place, Draw(of));
    }

    private static Texture Draw((Texture Picture, Color Ground) of)
    {
        var pixels = of.Picture.GetPixels();
        for (var i = 0; i < pixels.Length; i++)
            pixels[i] = Color.Lerp(of.Ground, pixels[i].WithAlpha(1), pixels[i].A);
        var drawn = new Texture(of.Picture.Width, of.Picture.Height);
        drawn.SetPixels(pixels);
        TextureScaler.ScaleBilinear(drawn, AvatarSize, AvatarSize);
        return drawn;
    }

    private Sprite PlaceAt(int place) => new(_atlas, new Rect(AvatarSize * place, 0, AvatarSize, AvatarSize));

    public static Sprite GetAvatar(PhotonPlayer player)
    {
        ArgumentNullException.ThrowIfNull(player);
        return Instance._byPlayer.TryGetValue(player.actorID, out var avatar) ? avatar.Place
            : player.GetTeam() == Team.Tr ? Instance._emptyRaider
            : Instance._empty;
    }

    /// <summary>Sends the local player's avatar to all players.</summary>
    /// <param name="file">An image file of any size. Without one, nothing happens.</param>
    public static void SetLocalAvatar(byte[]? file)
    {
        if (file is null or [])
            return;
        try
        {
            var picture = new Texture(1, 1);
            if (!picture.Decode(file))
                throw new InvalidDataException("The player's picture cannot be read.");
            TextureScaler.ScaleBilinear(picture, AvatarSize, AvatarSize);
            PhotonNetwork.player.SetAvatar(picture.EncodeJpeg());
        }
        catch (Exception failure)
        {
            _log.Error(failure);
        }
    }

    public override void OnPlayerConnected(PhotonPlayer newPlayer) => LoadPlayerAvatar(newPlayer);

    public override void OnPlayerDisconnected(PhotonPlayer otherPlayer)
    {
        if (_byPlayer.Remove(otherPlayer.actorID, out var avatar))
            _free.Enqueue(avatar.Place);
    }

    /// <summary>Reads the avatars of other players. The first one is kept for the whole match.</summary>
    public override void OnPlayerPropertiesChanged(object[] playerAndUpdatedProps)
    {
        if (playerAndUpdatedProps is [PhotonPlayer player, Hashtable changes] && changes.ContainsKey(PlayerPropertyExtensions.AvatarKey))
            LoadPlayerAvatar(player);
    }

    private void LoadPlayerAvatar(PhotonPlayer player)
    {
        if (_config == null || _byPlayer.ContainsKey(player.actorID) || player.GetAvatar() is not { Length: > 0 } file)
            return;
        if (_free.Count == 0)
        {
            _log.Debug($"Avatar atlas limit exceeded, maxPlayerCount {_maxPlayers}");
            return;
        }
        // Other clients could send anything, so ignore everything but images of exactly this size.
        var picture = new Texture(1, 1);
        if (!picture.Decode(file, AvatarSize) || (picture.Width, picture.Height) != (AvatarSize, AvatarSize))
            return;
        var place = _free.Dequeue();
        _byPlayer[player.actorID] = (place, picture);
        if (_isShown)
            CopyTo(place, picture);
    }

    private void CopyTo(Sprite place, Texture picture) => _atlas.Paste(picture, (int)place.Area.X, (int)place.Area.Y);

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        Destroy(_atlas);
    }
}
