namespace Korvanth.Vashmere.World;

/// <summary>The sounds of a game mode.</summary>
public interface IGameModeSounds
{
    string[] SoundBanks { get; }

    /// <summary>Music for the last minutes of a match. Empty for none.</summary>
    string SoundEvent { get; }

    /// <summary>A film before its matches has already loaded the banks and begun the music.</summary>
    bool HasFilm { get; }
}

/// <summary>The sounds of a level. Empty texts stand for none.</summary>
public interface ILevelSounds
{
    string SoundBank { get; }

    /// <summary>Music while the level loads.</summary>
    string LevelLoadingEvent { get; }
}
