using Korvanth.Vashmere.Player;

namespace Korvanth.Vashmere.Level;

/// <summary>All that a match and its menus need to know of a level. Rooms, statistics and lobbies call it by its <see cref="EngineObject.Name"/>.</summary>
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

    /// <summary>A photograph of the town unless it has a picture of its own. It is taken when somebody with a window first looks.</summary>
    public Texture? FullScreenImage =>
        _fullScreenImage != null || App.Current.Options.Headless ? _fullScreenImage : Assets.Load<Texture>($"Levels/{Name}/Photograph");

    public LevelSchema Schema => _schema;

    /// <summary>The scene that holds the town.</summary>
    public string SceneName => _sceneName;

    /// <summary>In which it is offered.</summary>
    public string[] GameModes => _gameModes.Values;
    public string CtArms => _ctArms;
    public PlayerCharacters CtCharacters => _ctCharacters;
    public string TrArms => _trArms;
    public PlayerCharacters TrCharacters => _trCharacters;

    /// <summary>Sounds of its own; empty for none.</summary>
    public string SoundBank => _soundBank;

    /// <summary>Heard while it loads; empty for none.</summary>
    public string LevelLoadingEvent => _levelLoadingEvent;

    /// <summary>It has shapes of its own for bullets.</summary>
    public bool UseBulletLayer => _useBulletLayer;

    /// <summary>It has boxes that hide what is behind them.</summary>
    public bool UseDynamicOcclusion => _useDynamicOcclusion;
}
