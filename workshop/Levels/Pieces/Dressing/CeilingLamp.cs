namespace Korvanth.Workshop.Levels.Pieces;

/// <summary>A lamp under a ceiling. Rooms without a view of the sky need one for every 12 square metres.</summary>
public sealed class CeilingLamp : Piece
{
    public Vector2 Size = new(.9f, .9f);
    public float Power = 1;

    public override void Draw(Solid s, Level level)
    {
        s.Paint(Mat.Plain, "#2B3A41", .3f);
        s.Box(0, .03f, 0, Size.X + .12f, .06f, Size.Y + .12f, .01f, "T");
        s.Paint(Mat.Plain, "#FFDDA6");
        s.Glow = Power;
        for (int i = 0; i < 3; i++)
        for (int k = 0; k < 3; k++) // small faces are lit per vertex, and only such faces can glow
        {
            float x = (i / 3f - .5f) * Size.X,
                z = (k / 3f - .5f) * Size.Y,
                a = Size.X / 3,
                b = Size.Y / 3;
            var n = -Vector3.UnitY;
            s.Facet(n, [new(x, -.005f, z), new(x + a, -.005f, z), new(x + a, -.005f, z + b), new(x, -.005f, z + b)], [n, n, n, n]);
        }
        s.Glow = 0;
    }
}
