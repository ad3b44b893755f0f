using Korvanth.Vashmere.UI;

namespace Korvanth.Vashmere.World;

/// <summary>Loads the sound banks: the common ones always, and those of either the menu or a match.</summary>
public sealed class SoundLoader : Component
{
    private static readonly Log _log = Log.GetLogger(nameof(SoundLoader));

    private bool _menuBanksLoaded,
        _gamePlayBanksLoaded;
    private ILevelSounds? _level;

    public SoundSettings Settings { get; private set; } = null!;

    /// <summary>The current match's game mode, or null outside of a match.</summary>
    public IGameModeSounds? LoadedGameMode { get; private set; }
    public bool IsGameLoaded => LoadedGameMode != null;

    protected override void OnCreated()
    {
        const string path = "Settings/SoundSettings";
        Settings = Assets.Load<SoundSettings>(path) ?? throw new InvalidOperationException($"Resource {path} not found");
        LoadCommonBanks();
    }

    public void LoadCommonBanks() => Load(Settings.CommonBanks);

    /// <summary>Blocks until the banks are loaded.</summary>
    public void LoadMenuBanks()
    {
        UnloadBanks();
        Load(Settings.MenuBanks);
        _menuBanksLoaded = true;
        Audio.FinishLoading();
    }

    /// <summary>Loads the weapon sounds for screens outside of a match. Blocks until they are loaded.</summary>
    public void LoadGamePlayBanks()
    {
        UnloadBanks();
        Load(Settings.GamePlayBanks);
        _gamePlayBanksLoaded = true;
        Audio.FinishLoading();
    }

    /// <summary>Loads the banks of a match. Blocks until they are loaded.</summary>
    public void LoadGameBanks(IGameModeSounds gameMode, ILevelSounds levelDefinition)
    {
        ArgumentNullException.ThrowIfNull(gameMode);
        ArgumentNullException.ThrowIfNull(levelDefinition);
        UnloadBanks();
        (LoadedGameMode, _level) = (gameMode, levelDefinition);
        Load(Settings.GamePlayBanks);
        _gamePlayBanksLoaded = true;
        Load(gameMode.SoundBanks);
        if (levelDefinition.SoundBank.Length > 0)
            LoadBank(levelDefinition.SoundBank);
        Audio.FinishLoading();
    }

    public void UnloadBanks()
    {
        if (_menuBanksLoaded)
            Unload(Settings.MenuBanks);
        if (_gamePlayBanksLoaded)
            Unload(Settings.GamePlayBanks);
        if (LoadedGameMode != null)
            Unload(LoadedGameMode.SoundBanks);
        if (_level is { SoundBank.Length: > 0 })
            UnloadBank(_level.SoundBank);
        (_menuBanksLoaded, _gamePlayBanksLoaded, LoadedGameMode, _level) = (false, false, null, null);
    }

    private static void Load(string[] banks) => Array.ForEach(banks, LoadBank);

    private static void Unload(string[] banks) => Array.ForEach(banks, UnloadBank);

    public static void LoadBank(string name)
    {
        _log.Info("LoadBank " + name);
        Audio.LoadBank(name);
    }

    public static void UnloadBank(string name)
    {
        _log.Info("UnloadBank " + name);
        Audio.UnloadBank(name);
    }
}
