namespace Korvanth.Workshop.Levels.Pieces;

/// <summary>Where a side begins a round. Points lie a metre apart, so ten players need 5 x 3 m.</summary>
public sealed class Spawn : Zone
{
    /// <summary>Players are put on what lies below its upper side: not on the awnings.</summary>
    public Spawn() => High = 2;

    public Side Side;

    /// <summary>Where its players look, in quarters of a turn: 0 north, 90 east.</summary>
    public float Facing;
}
