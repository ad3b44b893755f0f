namespace Korvanth.Workshop.Levels.Pieces;

/// <summary>A wall of sandbags. Six rows hide crouching players, eight rows standing ones.</summary>
public sealed class Sandbags : Piece
{
    public float Length = 2.8f;
    public int Rows = 6;

    public override void Draw(Solid s, Level level)
    {
        int seed = (int)(s.Matrix.M41 * 10);
        for (int r = 0; r < Rows; r++)
        {
            int n = (int)(Length / .46f) - r % 2;
            for (int i = 0; i < n; i++)
            {
                float q = Noise.Rnd(i, r, seed);
                s.Paint(Mat.Cloth, q > .5f ? "#C7AE84" : "#BBA077");
                s.Push(Place.At((i - (n - 1) / 2f) * .46f, .08f + r * .148f, (q - .5f) * .05f, (q - .5f) * 10));
                s.Box(0, 0, 0, .452f, .15f, .32f, .055f);
                s.Pop();
            }
        }
    }

    public override IEnumerable<Shape> Shapes() => [new(Matrix4x4.Identity, new(Length, Rows * .15f, .36f), Substance.Ground)];
}
