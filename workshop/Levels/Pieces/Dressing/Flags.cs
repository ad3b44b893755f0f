using Korvanth.Workshop.Buildings;

namespace Korvanth.Workshop.Levels.Pieces;

/// <summary>A line of pennants to another point, given as x, height and z relative to this one.</summary>
public sealed class Flags : Piece
{
    public Vector3 To = new(10, 0, 0);
    public float Sag = .7f;
    public bool Bare;

    public override void Draw(Solid s, Level level) =>
        Props.Line(s, default, To, Sag, Bare ? null : ["#D8643F", "#F6EAD3", "#2E8C8A", "#EDB548"], (int)s.Matrix.M43);
}
