using Korvanth.Vashmere.Player;

namespace Korvanth.Vashmere.Level;

/// <summary>
/// Describes a level for matches and menus. Rooms, statistics and lobbies identify it by its <see cref="EngineObject.Name"/>.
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

    /// <summary>The level's large picture. If it has none, a screenshot of the level is taken when the picture is first shown.</summary>
    public Texture? FullScreenImage =>
        _fullScreenImage != null || App.Current.Options.Headless ? _fullScreenImage : Assets.Load<Texture>($"Levels/{Name}/Photograph");

    public LevelSchema Schema => _schema;

    /// <summary>The level's scene.</summary>
    public string SceneName => _sceneName;

    /// <summary>The game modes in which the level can be played.</summary>
    public string[] GameModes => _gameModes.Values;
    public string CtArms => _ctArms;
    public PlayerCharacters CtCharacters => _ctCharacters;
    public string TrArms => _trArms;
    public PlayerCharacters TrCharacters => _trCharacters;

    /// <summary>The level's own sound bank. Empty if it has none.</summary>
    public string SoundBank => _soundBank;

    /// <summary>The music that plays while the level loads. Empty if there is none.</summary>
    public string LevelLoadingEvent => _levelLoadingEvent;

    /// <summary>Whether the level has separate colliders for bullets.</summary>
    public bool UseBulletLayer => _useBulletLayer;

    /// <summary>Whether the level has occluders.</summary>
    public bool UseDynamicOcclusion => _useDynamicOcclusion;
}
