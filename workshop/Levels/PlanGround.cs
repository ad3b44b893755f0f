/*
 * Draws the level surfaces of the plan, its stairs, and the faces where two floors differ in
 * height. Ground takes the cells of one space at a time: it sets the paint of the paving, then
 * draws steps or a floor, and a ceiling if there is one. Roofs and risers come afterwards for the
 * whole plan, because they depend on houses and borders instead of a single space. The methods
 * share the paint and Density of the Solid, so whoever changes Density sets it back to 1.
 */
using Korvanth.Workshop.Buildings;
using Korvanth.Workshop.Levels.Pieces;

namespace Korvanth.Workshop.Levels;

// The floors, ceilings, stairs and flat roofs.
public sealed partial class Plan
{
    public void Ground(Solid s)
    {
        // A space can cover many cells, and grouping them lets Join draw it with few rectangles.
        // Cells without a space have no floor.
        foreach (var cells in Cells.Where(cell => cell.Space != null).GroupBy(cell => cell.Space!))
        {
            var space = cells.Key;
            Pave(s, space.Paving);
            if (space is Stairs stairs)
                Steps(s, stairs);
            else
                Floor(s, space, cells);
            if (space is Sea)
                OpenSea(s, space);
            // The top of an arch is round, so it gets no flat ceiling.
            if (space.Ceiling > 0 && space is not Door { Arch: true })
                Ceiling(s, space, cells);
        }
        Roofs(s);
        // A border between two cells comes twice, once from each side. Riser skips the pass in
        // which the neighbour is nowhere higher.
        foreach (var border in Cells.SelectMany(BordersOf))
            Riser(s, border);
    }

    private static void Pave(Solid s, Paving paving)
    {
        var (material, color, gloss) = paving switch
        {
            Paving.Slabs => (Mat.Paving, "#DDC29B", 0f),
            Paving.Stone => (Mat.Stone, "#DCC8A6", 0f),
            Paving.Tiles => (Mat.Paving, "#D9A583", .1f),
            Paving.Wood => (Mat.Wood, "#B08A5E", 0f),
            Paving.Water => (Mat.Water, "#3E93A6", 0f),
            Paving.Brine => (Mat.Water, "#C98B80", 0f),
            Paving.Grass => (Mat.Plain, "#93A362", 0f),
            Paving.Sand => (Mat.Plaster, "#E0C08E", 0f),
            Paving.Salt => (Mat.Plaster, "#AD9E88", .1f),
            Paving.Snow => (Mat.Plaster, Snowfall.Paint, 0f),
            Paving.Ice => (Mat.Plain, "#6FA5C2", .9f),
            _ => throw new ArgumentOutOfRangeException(nameof(paving), paving, null),
        };
        s.Paint(material, color, gloss);
    }

    private void Floor(Solid s, Space space, IEnumerable<Cell> cells)
    {
        s.Density =
            space is Sea ? .15f
            : space.Ceiling > 0 ? 1
            : 1.15f;
        // The rectangles and the foam all belong to one face, so Foam has to run before EndFace.
        // The paint is still the one from Pave.
        s.BeginFace(new(0, space.Floor, 0), Vector3.UnitX, Vector3.UnitZ, Vector3.UnitY);
        foreach (var part in Join(cells))
            Flat(s, part, space.Floor);
        if (space is Sea)
            Foam(s, space, cells);
        s.EndFace();
        s.Density = 1;
    }

    private static void Flat(Solid s, Box2 box, float y) =>
        s.Poly(Vector3.UnitY, new(box.X0, y, box.Z0), new(box.X1, y, box.Z0), new(box.X1, y, box.Z1), new(box.X0, y, box.Z1));

    /// <summary>The water is white where it touches stone, and less so a metre away.</summary>
    private void Foam(Solid s, Space sea, IEnumerable<Cell> cells)
    {
        const float wide = 1.3f,
            above = .02f;
        // Houses have no space and so count as shore too. At the edge of the plan there is no
        // neighbour, hence no foam.
        foreach (var border in cells.SelectMany(BordersOf).Where(border => border.Neighbour.Space != sea))
        {
            var y = sea.Floor + above;
            // Across points from the sea to the shore, so this vector leads back over the water.
            // With the shore in the east, the strip runs from X1 to X1 - 1.3.
            Vector3 from = new(border.From.X, y, border.From.Y),
                to = new(border.To.X, y, border.To.Y),
                outwards = new(-border.Across.X * wide, 0, -border.Across.Y * wide);
            s.Poly(Vector3.UnitY, from, to, to + outwards, from + outwards);
            // The strip's four corners are the last vertices, in the order given to Poly. The
            // fourth and third from the end are from and to, which touch the shore; the other two
            // keep the gloss of the paint.
            foreach (int corner in new[] { 4, 3 })
                s.Vertices[^corner] = s.Vertices[^corner] with { Gloss = 1 };
        }
    }

    /// <summary>If the sea reaches the edge of the plan, it continues until the haze hides it.</summary>
    private void OpenSea(Solid s, Space sea)
    {
        const float far = 800;
        var box = sea.Box;
        bool west = box.X0 <= _xs[0],
            east = box.X1 >= _xs[^1],
            north = box.Z1 >= _zs[^1];
        var hasCharts = s.UseCharts;
        s.UseCharts = false;
        if (west)
            Flat(s, box with { X0 = box.X0 - far, X1 = box.X0 }, sea.Floor);
        if (east)
            Flat(s, box with { X0 = box.X1, X1 = box.X1 + far }, sea.Floor);
        // This strip also fills the corners: with west and east open, it is 1600 m wider than the
        // sea. The side strips end at Z1, so they don't overlap it.
        if (north)
            Flat(s, new(west ? box.X0 - far : box.X0, box.Z1, east ? box.X1 + far : box.X1, box.Z1 + far), sea.Floor);
        s.UseCharts = hasCharts;
    }

    private static void Steps(Solid s, Stairs stairs)
    {
        var count = Stairs.StepsIn(stairs.Rise);
        var (width, length) = stairs.Size;
        var tread = length / count;
        // From here on, the stairs rise along their own z, and y = 0 is their lower floor.
        s.Push(Place.At(stairs.Box.Centre.X, stairs.Floor, stairs.Box.Centre.Y, stairs.Yaw));
        for (int i = 0; i < count; i++)
        {
            float z = -length / 2 + (i + .5f) * tread,
                top = stairs.Rise * (i + 1) / count;
            // The last step reaches below the floor behind it. Its bevelled edge would leave a bright gap there.
            var overlap = i == count - 1 ? .018f : 0;
            // Each box reaches from .2 below the lower floor to the top of its step. With 8 steps
            // and a rise of 1.2, the first ends at .15 and the last at 1.2.
            s.Box(0, top / 2 - .1f, z + overlap / 2, width, top + .2f, tread + overlap, .018f, "BFRL");
        }
        s.Pop();
    }

    private void Ceiling(Solid s, Space space, IEnumerable<Cell> cells)
    {
        s.Paint(Mat.Plaster, "#EBDCC0");
        s.Density = .6f;
        foreach (var part in Join(cells))
        {
            // The height is taken at each corner, so the ceiling keeps its distance from a sloping
            // floor.
            Vector3 Corner(float x, float z) => new(x, space.FloorAt(x, z) + space.Ceiling, z);
            Vector3 first = Corner(part.X0, part.Z0),
                east = Corner(part.X1, part.Z0),
                north = Corner(part.X0, part.Z1);
            // The ceiling above stairs slopes, and the light map needs its normal.
            s.Poly(Vector3.Cross(east - first, north - first).Unit(), first, east, Corner(part.X1, part.Z1), north);
        }
        s.Density = 1;
    }

    /// <summary>Flat roofs are only visible from above.</summary>
    private void Roofs(Solid s)
    {
        s.Density = .12f;
        s.Paint(Mat.Roof, "#C9906A");
        // Tops leaves out only open spaces and ground without a house, so a roof also covers the
        // rooms cut into its house.
        foreach (var (house, top) in Tops())
            if (!house.Timber)
                Flat(s, top, house.Height);
        s.Density = 1;
    }

    /// <summary>The houses seen from above, as rectangles.</summary>
    public IEnumerable<(House House, Box2 Top)> Tops() =>
        Cells
            .Where(cell => !cell.Outdoors && cell.House != _nothing)
            .GroupBy(cell => cell.House)
            .SelectMany(house => Join(house).Select(top => (house.Key, top)));

    /// <summary>The stones between a floor and a higher one.</summary>
    private static void Riser(Solid s, Border border)
    {
        const float lap = Masonry.Lap / 2;
        // The two names are only a guess until the heights are compared below.
        if (border.Cell.Space is not { } lower || border.Neighbour.Space is not { } higher || lower == higher)
            return;
        var (from, to) = (border.From, border.To);
        float lowFrom = FloorAt(lower, from),
            lowTo = FloorAt(lower, to),
            highFrom = FloorAt(higher, from),
            highTo = FloorAt(higher, to);
        // Both ends have to be checked, since a floor beside stairs may be level with them at one
        // end and lower at the other.
        if (highFrom < lowFrom + Tolerance && highTo < lowTo + Tolerance)
            return;
        // boards around the pools of brine
        if (lower.Paving == Paving.Brine)
            s.Paint(Mat.Wood, "#8A6242");
        else
            s.Paint(Mat.Stone, "#D2B88F");
        // Below a door, the stones stand in front of the wall.
        if (!border.Neighbour.Outdoors)
            (from, to) = (from - border.Across * lap, to - border.Across * lap);
        // Beside stairs, the floors meet at one end. The face still needs four corners there.
        float bottomFrom = Math.Min(lowFrom, highFrom),
            bottomTo = Math.Min(lowTo, highTo);
        // The face looks back at the lower cell. Where stairs leave a floor at 0 and reach 1.2,
        // its height grows from .001 to 1.2.
        s.Poly(
            new(-border.Across.X, 0, -border.Across.Y),
            new(from.X, bottomFrom, from.Y),
            new(to.X, bottomTo, to.Y),
            new(to.X, Math.Max(highTo, bottomTo + .001f), to.Y),
            new(from.X, Math.Max(highFrom, bottomFrom + .001f), from.Y)
        );
    }
}
