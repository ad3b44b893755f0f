namespace Korvanth.Workshop.Levels.Pieces;

/// <summary>Where a team spawns. The spawn points are a metre apart, so ten players need 5 x 3 m.</summary>
public sealed class Spawn : Zone
{
    /// <summary>The zone is low, so that players don't spawn on awnings above it.</summary>
    public Spawn() => High = 2;

    public Side Side;

    /// <summary>The direction in which the players look, in degrees: 0 is north, 90 east.</summary>
    public float Facing;
}
