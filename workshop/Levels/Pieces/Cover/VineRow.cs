/*
 * Draws a row of vines between posts and gives it a single box as its shape. Draw derives a seed
 * from the place of the row in the level, then plants stems, leaves and grapes along x with it.
 */
using Korvanth.Workshop.Buildings;

namespace Korvanth.Workshop.Levels.Pieces;

/// <summary>Vines on wires along x. They hide standing players but don't stop shots.</summary>
public sealed class VineRow : Piece
{
    public float Length = 6;
    public float High = 1.95f;

    public override void Draw(Solid s, Level level)
    {
        // At least one post interval is kept, because the loop below divides by posts. A Length of
        // 6 gives 3 intervals, so 4 posts.
        int seed = (int)(MathF.Abs(s.Matrix.M41) * 5 + MathF.Abs(s.Matrix.M43) * 11),
            posts = Math.Max(1, (int)MathF.Round(Length / 2));
        s.Paint(Mat.Wood, "#7A5A3C");
        for (int i = 0; i <= posts; i++)
            s.Box(-Length / 2 + Length * i / posts, High / 2, 0, 0.09f, High + 0.1f, 0.09f, 0, "B");
        s.Paint(Mat.Plain, "#5A4526");
        s.Box(0, High * 0.58f, 0, Length - 0.1f, High * 0.62f, 0.10f, 0.05f);
        for (float x = -Length / 2 + 0.45f; x < Length / 2; x += 0.85f)
        {
            // This is negative when x outweighs the seed, so the leaf index needs Abs.
            int plant = seed + (int)(x * 13);
            s.Paint(Mat.Wood, "#5B4230");
            s.Rod(new(x, 0, 0), new(x + 0.08f, High * 0.4f, 0), 0.05f, 0.035f, 5, false);
            string leaf = Harvest.Leaves[Math.Abs(plant) % Harvest.Leaves.Length];
            Plants.Bush(s, new(x, High * 0.62f, 0), new(0.6f, High * 0.44f, 0.27f), 150, leaf, plant, 0.31f, "#A5A83E", 0.25f);
            foreach (float z in new[] { -0.22f, 0.22f })
                Harvest.Grapes(s, new(x + 0.2f, High * 0.42f, z), Math.Abs(plant));
        }
    }

    public override IEnumerable<Shape> Shapes() => [new(Matrix4x4.Identity, new(Length, High, 0.46f), Substance.ThinWood)];
}
