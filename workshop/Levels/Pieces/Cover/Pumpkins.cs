/*
 * Piles pumpkins in shrinking rings over a cone that fills the gaps, then sets the carved ones in
 * a row in front. Besides the solid, Draw also changes the level, by adding a lantern.
 */
using Korvanth.Workshop.Buildings;

namespace Korvanth.Workshop.Levels.Pieces;

/// <summary>A heap of pumpkins. It is cover for crouching players.</summary>
public sealed class Pumpkins : Piece
{
    public float Radius = 1.1f;
    public float High = 0.9f;

    /// <summary>How many of the pumpkins are carved and lit.</summary>
    public int Carved = 1;

    public override void Draw(Solid s, Level level)
    {
        int seed = (int)(MathF.Abs(s.Matrix.M41) * 7 + MathF.Abs(s.Matrix.M43) * 3),
            count = 0;
        s.Paint(Mat.Plain, "#8A5A2C");
        s.Lathe(10, false, new(Radius * 0.8f, 0), new(Radius * 0.62f, High * 0.5f), new(0.02f, High * 0.7f));
        // With the default sizes, wide is 0.88, 0.42 and -0.04, giving rings of 10, 5 and 1
        // pumpkins. The limit below zero lets that last one through as the top, and Max keeps it
        // in the middle.
        for (float up = 0, wide = Radius * 0.8f; wide > -0.1f; up += High * 0.34f, wide -= Radius * 0.42f)
        {
            int around = Math.Max(1, (int)(wide * MathF.Tau / 0.52f));
            for (int i = 0; i < around; i++, count++)
            {
                float a = (i + 0.5f * Noise.Rnd(i, seed)) * MathF.Tau / around,
                    size = 0.24f + 0.08f * Noise.Rnd(count, seed, 2);
                Harvest.Pumpkin(s, new(MathF.Sin(a) * MathF.Max(0, wide), up, MathF.Cos(a) * MathF.Max(0, wide)), size, seed + count);
            }
        }
        for (int i = 0; i < Carved; i++)
        {
            // Centres the row: three carved pumpkins stand at -0.8, 0 and 0.8.
            float x = (i - (Carved - 1) / 2f) * 0.8f;
            s.Push(Place.At(x, 0, -Radius - 0.12f, x * 20));
            Harvest.Pumpkin(s, default, 0.3f, 0, isCarved: true);
            s.Pop();
        }
        // One lantern serves the whole row. Its place is converted with the solid's current
        // matrix, as the list belongs to the level.
        if (Carved > 0)
            level.Lanterns.Add(new Vector3(0, 0.4f, -Radius - 0.6f).Point(s.Matrix));
    }

    public override IEnumerable<Shape> Shapes() =>
        [new(Matrix4x4.Identity, new(Radius * 2, High, Radius * 2), Substance.ThinWood, Round: true)];
}
