namespace Korvanth.Vashmere.Level;

/// <summary>The playable levels. Incomplete definitions are logged and left out.</summary>
public static class LevelCatalog
{
    private const string Folder = "Levels";

    private static readonly Log _log = Log.GetLogger(nameof(LevelCatalog));

    public static LevelDefinition[] GetAllLevels() => [.. ResourceLoader.LoadAll<LevelDefinition>(Folder).Where(IsValid)];

    public static LevelDefinition[] GetLevels(string gameMode) => [.. GetAllLevels().Where(level => level.GameModes.Contains(gameMode))];

    /// <summary>Finds levels by name, in the order of the catalogue. Unknown names are ignored.</summary>
    public static LevelDefinition[] GetLevels(string[] names) => [.. GetAllLevels().Where(level => names.Contains(level.Name))];

    public static LevelDefinition GetRandomLevel(string gameMode)
    {
        // On a new computer, the first match begins sooner this way.
        var levels = LevelLoading.PreferFast(GetLevels(gameMode));
        return levels[Rand.Range(0, levels.Length)];
    }

    public static LevelDefinition GetLevel(string name)
    {
        var level = ResourceLoader.Load<LevelDefinition>($"{Folder}/{name}");
        return IsValid(level) ? level : throw new ArgumentException($"{name} is not valid");
    }

    public static bool IsValid(LevelDefinition level)
    {
        var reason =
            level.SceneName.Length == 0 ? ", SceneName is empty"
            : level.CtCharacters.Skins.Length == 0 ? ", CtCharacters is empty"
            : level.TrCharacters.Skins.Length == 0 ? ", TrCharacters is empty"
            : null;
        if (reason != null)
            _log.Error("Invalid " + level.Name + reason);
        return reason == null;
    }
}
