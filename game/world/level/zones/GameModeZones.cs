using Korvanth.Vashmere.Level;

namespace Korvanth.Vashmere.LevelDesign;

/// <summary>Activates its object only in some game modes.</summary>
public sealed class GameModeZones : Component
{
    [Field]
    private GameModes _gameModes = new();

    public GameModes GameModes => _gameModes;
}
