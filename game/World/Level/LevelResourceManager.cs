namespace Korvanth.Vashmere.Level;

/// <summary>Keeps the list of levels while a scene needs it.</summary>
public sealed class LevelResourceManager : LazySingleton<LevelResourceManager>
{
    public LevelDefinition[] Levels { get; private set; } = [];

    protected override void OnCreated() => Levels = LevelCatalog.GetAllLevels();

    public LevelDefinition[] GetLevels(string gameMode) => [.. Levels.Where(level => level.GameModes.Contains(gameMode))];

    /// <summary>Returns null if the level no longer exists.</summary>
    public Texture? GetFullScreenImage(string levelName) => Array.Find(Levels, level => level.Name == levelName)?.FullScreenImage;
}
