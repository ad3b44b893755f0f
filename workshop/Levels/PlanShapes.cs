/*
 * Turns the plan into shapes for collisions. Houses become blocks from Deep up to _top. Each space
 * adds solid ground up to its floor and, if it has a ceiling, a block from there to _top. Join
 * keeps the number of shapes low, and Masses gives the same house rectangles without the narrow
 * ones.
 */
using Korvanth.Workshop.Levels.Pieces;

namespace Korvanth.Workshop.Levels;

// The collisions.
public sealed partial class Plan
{
    public IEnumerable<Shape> Shapes() =>
        Join(SolidCells)
            .Select(box => Block(box, Deep, _top, Substance.Plaster))
            .Concat(Cells.Where(cell => cell.Space != null).GroupBy(cell => cell.Space!).SelectMany(cells => ShapesOf(cells.Key, cells)));

    /// <summary>The solid parts of the plan as few large boxes. The renderer and bots use them to find out what is hidden.</summary>
    public IEnumerable<Box2> Masses() => Join(SolidCells).Where(box => Math.Min(box.Width, box.Depth) > .8f);

    /// <summary>
    /// Cells of _nothing stay empty, and ShapesOf handles those with a space.
    /// </summary>
    private IEnumerable<Cell> SolidCells => Cells.Where(cell => cell.Space == null && cell.House != _nothing);

    private IEnumerable<Shape> ShapesOf(Space space, IEnumerable<Cell> cells)
    {
        var parts = Join(cells).ToArray();
        // The steps are a single shape here, whose top climbs by Rise.
        if (space is Stairs stairs)
            yield return new(
                Place.At(stairs.Box.Centre.X, Deep, stairs.Box.Centre.Y, stairs.Yaw),
                new(stairs.Size.Width, stairs.Floor - Deep, stairs.Size.Length),
                Substance.Concrete,
                Rise: stairs.Rise
            );
        else
            foreach (var part in parts)
                yield return Block(part, Deep, space.Floor, Feel(space.Paving));
        if (space is Door { Arch: true } arch)
            foreach (var shape in BesideArch(arch))
                yield return shape;
        if (space.Ceiling <= 0)
            yield break;
        foreach (var part in parts)
        {
            // Over stairs the ceiling slopes, so the block starts at the higher of two opposite
            // corners. A ceiling at _top or above needs none, as its height would be zero or less.
            var ceiling = Math.Max(space.FloorAt(part.X0, part.Z0), space.FloorAt(part.X1, part.Z1)) + space.Ceiling;
            if (ceiling < _top)
                yield return Block(part, ceiling, _top, Substance.Plaster);
        }
    }

    /// <summary>The wall beside the curve of an arch, in eight steps.</summary>
    private static IEnumerable<Shape> BesideArch(Door arch)
    {
        const int steps = 8;
        var radius = arch.Span / 2;
        for (int i = 0; i < steps; i++)
        {
            // x is the middle of a step, so it stays within the radius and the root is real. With
            // a span of 2, the first step has x = -.875 and starts .52 below the top of the arch.
            float width = arch.Span / steps,
                x = (i + .5f) * width - radius,
                y = arch.Floor + arch.Ceiling - radius + MathF.Sqrt(radius * radius - x * x);
            // The shift by x comes before the turn, so it runs along the opening in both
            // directions.
            yield return new(
                Place.At(x, 0, 0) * Place.At(arch.Box.Centre.X, y, arch.Box.Centre.Y, arch.NorthSouth ? 0 : 90),
                new(width, arch.Floor + arch.Ceiling - y + .01f, arch.NorthSouth ? arch.Box.Depth : arch.Box.Width),
                Substance.Plaster,
                Stops.Shots | Stops.Looks
            );
        }
    }

    /// <summary>
    /// A shape stands on its origin, so from is its lower edge.
    /// </summary>
    private static Shape Block(Box2 box, float from, float to, Substance substance) =>
        new(Place.At(box.Centre.X, from, box.Centre.Y), new(box.Width, to - from, box.Depth), substance);

    private static Substance Feel(Paving paving) =>
        paving switch
        {
            Paving.Wood => Substance.Wood,
            Paving.Tiles or Paving.Ice => Substance.Tile,
            Paving.Grass or Paving.Water or Paving.Brine or Paving.Sand or Paving.Salt or Paving.Snow => Substance.Ground,
            _ => Substance.Concrete,
        };
}
