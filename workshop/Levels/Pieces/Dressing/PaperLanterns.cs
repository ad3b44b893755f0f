using Korvanth.Workshop.Buildings;

namespace Korvanth.Workshop.Levels.Pieces;

/// <summary>Paper lanterns on a line to another point, given as x, height and z relative to this one. They are lit at night.</summary>
public sealed class PaperLanterns : Piece
{
    public Vector3 To = new(4, 0, 0);
    public int Count = 5;
    public float Sag = .35f;

    private static readonly string[] _papers = ["#FFB45E", "#FF8A5C", "#FFD27A"];

    /// <summary>The positions of the lanterns, relative to this piece.</summary>
    public IEnumerable<Vector3> Hung => Enumerable.Range(0, Count).Select(i => At((i + .5f) / Count) - new Vector3(0, .3f, 0));

    private Vector3 At(float along) => To * along - new Vector3(0, Sag * 4 * along * (1 - along), 0);

    public override void Draw(Solid s, Level level)
    {
        Props.Line(s, default, To, Sag, null);
        var paper = 0;
        foreach (var at in Hung)
        {
            s.Push(Place.At(at.X, at.Y, at.Z));
            s.Paint(Mat.Plain, _papers[paper++ % _papers.Length]);
            s.Glow = level.IsNight ? .9f : 0;
            s.Lathe(9, false, new(.09f, -.2f), new(.18f, -.12f), new(.21f, 0), new(.18f, .12f), new(.09f, .2f));
            s.Glow = 0;
            s.Paint(Mat.Plain, "#3A2A26");
            s.Lathe(6, true, new(.1f, .19f), new(.09f, .24f));
            s.Lathe(6, true, new(.09f, -.24f), new(.1f, -.19f));
            s.Pop();
        }
    }
}
