using Korvanth.Vashmere.Player;

namespace Korvanth.Vashmere.Level;

/// <summary>
/// Everything that matches and menus need to know about a level. Rooms, statistics and lobbies refer to it by its <see
/// cref="EngineObject.Name"/>.
/// </summary>
public sealed class LevelDefinition : DataAsset, ILevelSounds
{
    [Field]
    private string _displayName = "";

    [Field]
    private Sprite? _previewImage;

    [Field]
    private Texture? _fullScreenImage;

    [Field]
    private LevelSchema _schema = new();

    [Field]
    private string _sceneName = "";

    [Field]
    private GameModes _gameModes = new();

    [Field]
    private string _ctArms = "";

    [Field]
    private PlayerCharacters _ctCharacters = new();

    [Field]
    private string _trArms = "";

    [Field]
    private PlayerCharacters _trCharacters = new();

    [Field]
    private string _soundBank = "";

    [Field]
    private string _levelLoadingEvent = "";

    [Field]
    private bool _useBulletLayer = true;

    [Field]
    private bool _useDynamicOcclusion = true;

    public string DisplayName => _displayName;
    public Sprite? PreviewImage => _previewImage;

    /// <summary>
    /// The level's own picture, or a photograph of the scene. The photograph is taken when a client with a window first needs it.
    /// </summary>
    public Texture? FullScreenImage =>
        _fullScreenImage != null || App.Current.Options.Headless ? _fullScreenImage : Assets.Load<Texture>($"Levels/{Name}/Photograph");

    public LevelSchema Schema => _schema;

    /// <summary>The scene that contains the level.</summary>
    public string SceneName => _sceneName;

    /// <summary>The modes that can be played in this level.</summary>
    public string[] GameModes => _gameModes.Values;
    public string CtArms => _ctArms;
    public PlayerCharacters CtCharacters => _ctCharacters;
    public string TrArms => _trArms;
    public PlayerCharacters TrCharacters => _trCharacters;

    /// <summary>The level's own sounds. Empty for none.</summary>
    public string SoundBank => _soundBank;

    /// <summary>Music for the loading screen. Empty for none.</summary>
    public string LevelLoadingEvent => _levelLoadingEvent;

    /// <summary>The level has separate colliders for bullets.</summary>
    public bool UseBulletLayer => _useBulletLayer;

    /// <summary>The level has boxes that hide what is behind them.</summary>
    public bool UseDynamicOcclusion => _useDynamicOcclusion;
}
