using Korvanth.Workshop.Buildings;

namespace Korvanth.Workshop.Levels.Pieces;

/// <summary>Light bulbs on a line to another point, given as x, height and z relative to this one. They light the ground below.</summary>
public sealed class Garland : Piece
{
    public Vector3 To = new(8, 0, 0);
    public float Sag = .6f;

    public override void Draw(Solid s, Level level)
    {
        Glowing.Garland(s, To, Sag);
        level.Lanterns.Add((To / 2 - new Vector3(0, Sag + .4f, 0)).Point(s.Matrix));
    }
}
