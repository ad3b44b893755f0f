namespace Korvanth.Workshop.Levels.Pieces;

/// <summary>A wall of sandbags. Six rows hide crouching players, eight rows standing ones.</summary>
public sealed class Sandbags : Piece
{
    private const float Bag = .46f;

    public float Length = 2.8f;
    public int Rows = 6;

    public override void Draw(Solid s, Level level)
    {
        int seed = (int)(s.Matrix.M41 * 10);
        for (int r = 0; r < Rows; r++)
        {
            // The wall is wider at its foot. In every second row, a bag lies across each end.
            float deep = Maths.Lerp(.5f, .34f, r / (Rows - 1f)),
                y = .08f + r * .148f;
            int n = (int)(Length / Bag) - r % 2;
            for (int i = 0; i < n; i++)
                Lay(s, (i - (n - 1) / 2f) * Bag, y, new(.452f, .15f, deep), Noise.Rnd(i, r, seed));
            if (r % 2 == 1)
                foreach (int end in new[] { -1, 1 })
                    Lay(s, end * (n * Bag / 2 + .12f), y, new(.25f, .15f, deep + .06f), Noise.Rnd(end + 50, r, seed));
        }
    }

    private static void Lay(Solid s, float x, float y, Vector3 size, float lot)
    {
        s.Paint(Mat.Cloth, lot > .5f ? "#C7AE84" : "#BBA077");
        s.Push(Place.At(x, y, (lot - .5f) * .05f, (lot - .5f) * 10));
        s.Box(default, size, .055f);
        s.Pop();
    }

    public override IEnumerable<Shape> Shapes() => [new(Matrix4x4.Identity, new(Length, Rows * .15f, .36f), Substance.Ground)];
}
