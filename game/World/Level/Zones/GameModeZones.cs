using Korvanth.Vashmere.Level;

namespace Korvanth.Vashmere.LevelDesign;

/// <summary>Makes its object exist only in some game modes.</summary>
public sealed class GameModeZones : Component
{
    [Field]
    private GameModes _gameModes = new();

    public GameModes GameModes => _gameModes;
}
