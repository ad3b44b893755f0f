namespace Korvanth.Vashmere.World;

/// <summary>What a game mode brings to a match for the ears.</summary>
public interface IGameModeSounds
{
    string Name { get; }
    string[] SoundBanks { get; }

    /// <summary>Music of the decisive minutes; empty for none.</summary>
    string SoundEvent { get; }

    /// <summary>A film before its matches has already loaded the banks and begun the music.</summary>
    bool HasFilm { get; }
}

/// <summary>What a level brings to a match for the ears. Empty texts stand for nothing.</summary>
public interface ILevelSounds
{
    string SoundBank { get; }

    /// <summary>Music while the level loads.</summary>
    string LevelLoadingEvent { get; }
}
