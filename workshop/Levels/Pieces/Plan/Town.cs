/*
 * Splits one rectangle of the plan into a grid of House pieces that fill it without gaps. Houses
 * makes them lazily, row by row, and takes sizes, colours and heights from Noise with the town's
 * Seed. Neighbours work out their common edge separately, so Noise must give the same number for
 * the same arguments.
 */
using Korvanth.Workshop.Buildings;

namespace Korvanth.Workshop.Levels.Pieces;

/// <summary>A rectangle of many houses, each about Lot metres wide, in different colours and heights.</summary>
public sealed class Town : PlanPiece
{
    /// <summary>
    /// Must be above 0, because Houses divides by it. The number of houses is rounded down: 35 m
    /// with lots of 10 m gives 3 columns.
    /// </summary>
    public float Lot = 10;
    public float Low = 6;
    public float High = 8.6f;
    public int Seed = 1;

    /// <summary>The colours of the walls, and those of shutters and doors.</summary>
    public TownPaint[] Paints = [TownPaint.White, TownPaint.Sand, TownPaint.Ochre, TownPaint.Rose, TownPaint.Cream, TownPaint.Sand];
    public TownPaint[] Trims = [TownPaint.Teal, TownPaint.Blue, TownPaint.Teal, TownPaint.Coral];

    /// <summary>The share of half-timbered houses with steep roofs.</summary>
    public float Timber;

    public IEnumerable<House> Houses()
    {
        // A rectangle smaller than a lot still gets one house.
        int rows = Math.Max(1, (int)(Box.Depth / Lot)),
            columns = Math.Max(1, (int)(Box.Width / Lot)),
            last = -1;
        for (int j = 0; j < rows; j++)
        for (int i = 0; i < columns; i++)
        {
            // Inner edges move by up to a quarter of a lot and snap to half metres, while the
            // outer ones stay on the rectangle. The row j is part of the noise, so side walls
            // differ from row to row.
            float X(int k) =>
                k == 0 ? Box.X0
                : k == columns ? Box.X1
                : MathF.Round((Box.X0 + (k + .5f * (Noise.Rnd(k, j, Seed) - .5f)) * Lot) * 2) / 2;
            // The row is left out of this noise on purpose of the grid: all houses of a row share
            // the same front and back lines, so rows neither overlap nor part.
            float Z(int k) =>
                k == 0 ? Box.Z0
                : k == rows ? Box.Z1
                : MathF.Round((Box.Z0 + (k + .4f * (Noise.Rnd(k, Seed, 3) - .5f)) * Lot) * 2) / 2;
            int c = (int)(Noise.Rnd(i, j, Seed + 7) * Paints.Length);
            // The same index twice running moves on to the next one, and 5 wraps to 0 with six
            // paints.
            if (c == last)
                c = (c + 1) % Paints.Length;
            last = c;
            yield return new()
            {
                Box = new(X(i), Z(j), X(i + 1), Z(j + 1)),
                Paint = Paints[c],
                Trim = Trims[(int)(Noise.Rnd(i, j, Seed + 9) * Trims.Length)],
                Height = MathF.Round((Low + (High - Low) * Noise.Rnd(i, j, Seed + 8)) * 5) / 5,
                Timber = Noise.Rnd(i, j, Seed + 10) < Timber,
                Seed = i * 31 + j * 17 + Seed,
            };
        }
    }
}
