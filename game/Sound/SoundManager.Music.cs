namespace Korvanth.Vashmere.World;

/// <summary>Plays music. The parameter "controller" changes its mood and ends it.</summary>
public sealed partial class SoundManager
{
    private readonly Track _menuMusic = new();
    private readonly Track _inspectMusic = new();
    private readonly Track _levelLoadingMusic = new();
    private readonly Track _gameModeMusic = new();
    private readonly Track _pauseMusic = new();
    private GameModeMusicState _gameModeMusicState;
    private int _inspectMusicUsers;

    private enum GameModeMusicState
    {
        Stopped,
        Running,
        Final,
    }

    /// <param name="first">True for the first time since the game was started.</param>
    public void StartMenuMusic(bool first)
    {
        // After a sign-out, the menu is loaded again from the menu.
        _menuMusic.Cut();
        StopAllMusic();
        Loader.LoadMenuBanks();
        _menuMusic.Start(_settings.MenuMusicEvent, first ? 0 : 1);
    }

    /// <summary>Returns when the sounds of the match are loaded.</summary>
    public void StartLevelLoading(IGameModeSounds gameMode, ILevelSounds levelDefinition)
    {
        ArgumentNullException.ThrowIfNull(gameMode);
        ArgumentNullException.ThrowIfNull(levelDefinition);
        _menuMusic.Cut();
        // The next match of a series begins without the menu. The last one still has its final music, and maybe that of the pause screen.
        EndGameModeMusic();
        _pauseMusic.Cut();
        if (_levelLoadingMusic.IsOn)
        {
            // The film has begun it.
            if (gameMode.HasFilm)
                return;
            _log.Error("You already in level loading", this);
            _levelLoadingMusic.Cut();
        }
        // The film has already loaded them, but players who join later don't see the film.
        if (!gameMode.HasFilm || !Loader.IsGameLoaded)
            Loader.LoadGameBanks(gameMode, levelDefinition);
        if (levelDefinition.LevelLoadingEvent.Length > 0)
            _levelLoadingMusic.Start(levelDefinition.LevelLoadingEvent);
    }

    /// <summary>Called when the level is loaded.</summary>
    public void StopLevelLoadingMusic() => End(_levelLoadingMusic, "You are not in level loading");

    public void StopAllMusic()
    {
        if (_menuMusic.IsOn)
            _log.Error("Menu music does not stopped, force stopping...", this);
        if (_levelLoadingMusic.IsOn)
            _log.Error("Level loading music does not stopped, force stopping...", this);
        foreach (var track in (Track[])[_menuMusic, _inspectMusic, _levelLoadingMusic, _gameModeMusic, _pauseMusic])
            track.Cut();
        _inspectMusicUsers = 0;
        _gameModeMusicState = GameModeMusicState.Stopped;
    }

    public void StartGameModeMusic()
    {
        if (AreGameBanksMissing() || _gameModeMusicState == GameModeMusicState.Running || Loader.LoadedGameMode!.SoundEvent.Length == 0)
            return;
        _gameModeMusic.Start(Loader.LoadedGameMode.SoundEvent, 0);
        _gameModeMusicState = GameModeMusicState.Running;
    }

    /// <summary>Called when the match is over. Only the first call has an effect.</summary>
    /// <param name="hasWon">Plays a fanfare.</param>
    public void SetGameModeMusicFinal(bool hasWon = false)
    {
        if (_gameModeMusicState == GameModeMusicState.Final)
            return;
        if (_gameModeMusicState == GameModeMusicState.Stopped)
            StartGameModeMusic();
        if (_gameModeMusicState == GameModeMusicState.Stopped)
        {
            _log.Error("GameMode sound not set", this);
            return;
        }
        _gameModeMusic.Set(SoundParameters.Controller, 1);
        _gameModeMusicState = GameModeMusicState.Final;
        if (hasWon)
            PlayOneShot(_settings.MatchWonEvent);
    }

    /// <summary>Called when the end of the match is no longer close.</summary>
    public void EndGameModeMusic()
    {
        _gameModeMusic.End(2);
        _gameModeMusicState = GameModeMusicState.Stopped;
    }

    public void StartPauseMusic()
    {
        if (AreGameBanksMissing())
            return;
        if (_pauseMusic.IsOn)
            _log.Error("Pause Music already running", this);
        else
            _pauseMusic.Start(_settings.PauseMenuMusicEvent, 0);
    }

    public void StopPauseMusic() => End(_pauseMusic, "Pause Music does not started");

    public void StartInspectMusic()
    {
        if (!IsNotInMenu() && _inspectMusicUsers++ == 0)
            _inspectMusic.Start(_settings.InspectMusicEvent, 0);
    }

    /// <summary>If the music of a season is missing, its screen opens without music.</summary>
    public void StartBattlePassInspectMusic()
    {
        if (IsNotInMenu() || _inspectMusicUsers++ > 0)
            return;
        try
        {
            _inspectMusic.Start(_settings.BattlePassInspectMusicEvent, 0);
        }
        catch (Exception failure)
        {
            _log.Error(failure, this);
        }
    }

    public void StopInspectMusic()
    {
        if (_inspectMusicUsers == 0)
            _log.Error("Inspect music not started", this);
        else if (--_inspectMusicUsers == 0)
            _inspectMusic.End(1);
    }

    public void SetMenuToBackgroundState() => SetMenuMood(nameof(SetMenuToBackgroundState), (SoundParameters.Controller, 1));

    public void SetGameSearchState() =>
        SetMenuMood(nameof(SetGameSearchState), (SoundParameters.Controller, 1), (SoundParameters.Search, 1));

    public void SetGameSearchCanceled() => SetMenuMood(nameof(SetGameSearchCanceled), (SoundParameters.Search, 0));

    public void SetMatchFoundState() => SetMenuMood(nameof(SetMatchFoundState), (SoundParameters.Controller, 2));

    public void SetGameConfirmedState() => SetMenuMood(nameof(SetGameConfirmedState), (SoundParameters.Controller, 3));

    public void SetRankedGameConfirmed() => SetMenuMood(nameof(SetRankedGameConfirmed), (SoundParameters.Controller, 4));

    private void SetMenuMood(string name, params ReadOnlySpan<(string Parameter, float Value)> moods)
    {
        if (IsNotInMenu())
            return;
        _log.Info(name);
        foreach (var (parameter, value) in moods)
            _menuMusic.Set(parameter, value);
    }

    private bool IsNotInMenu()
    {
        if (!_menuMusic.IsOn)
            _log.Error("You are not in menu?", this);
        return !_menuMusic.IsOn;
    }

    private bool AreGameBanksMissing()
    {
        if (!Loader.IsGameLoaded)
            _log.Error("GameMode banks not loaded, are you in game?", this);
        return !Loader.IsGameLoaded;
    }

    private void End(Track track, string otherwise)
    {
        if (track.IsOn)
            track.End(1);
        else
            _log.Error(otherwise, this);
    }

    private sealed class Track
    {
        private AudioInstance? _music;

        public bool IsOn => _music != null;

        public void Start(string path, float? controller = null)
        {
            Cut();
            _music = Audio.Create(path);
            if (controller is { } value)
                Set(SoundParameters.Controller, value);
            _music.Start();
        }

        public void Set(string parameter, float value) => _music?.Set(parameter, value);

        /// <summary>The music plays until its own end.</summary>
        public void End(float controller)
        {
            Set(SoundParameters.Controller, controller);
            _music?.Release();
            _music = null;
        }

        public void Cut()
        {
            _music?.StopNow();
            _music?.Release();
            _music = null;
        }
    }
}
