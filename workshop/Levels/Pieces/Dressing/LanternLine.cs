using Korvanth.Workshop.Buildings;

namespace Korvanth.Workshop.Levels.Pieces;

/// <summary>
/// Paper lanterns on a line to another point, given as x, height and z relative to this one. They light the ground below.
/// </summary>
public sealed class LanternLine : Piece
{
    public Vector3 To = new(10, 0, 0);
    public float Sag = 0.7f;
    public int Lanterns = 5;

    public override void Draw(Solid s, Level level)
    {
        Props.Line(s, default, To, Sag, null);
        for (int i = 0; i < Lanterns; i++)
        {
            float along = (i + 0.5f) / Lanterns;
            var at = To * along - new Vector3(0, Sag * 4 * along * (1 - along), 0);
            Harvest.Lantern(s, at, 0.2f, Harvest.Paper(i));
            if (i % 2 == 0)
                level.Lanterns.Add((at - new Vector3(0, 0.75f, 0)).Point(s.Matrix));
        }
    }
}
