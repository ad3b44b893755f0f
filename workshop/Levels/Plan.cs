using Korvanth.Workshop.Levels.Pieces;

namespace Korvanth.Workshop.Levels;

/// <summary>
/// The ground plan of a level. The edges of its rectangles divide it into cells, and each cell belongs to a house, an open space or a room.
/// There is a wall between any two neighbours that differ, so a level can't have holes.
/// </summary>
public sealed partial class Plan
{
    public const float Deep = -5;

    private sealed record Cell(House House, Space? Space, Box2 Box, int I, int J)
    {
        public bool Outdoors => Space is { Ceiling: 0 };
        public bool Indoors => Space is { Ceiling: > 0 };
    }

    /// <summary>The border between a cell and its neighbour. Its ends are given as x and z.</summary>
    /// <param name="Across">The direction from the cell to its neighbour.</param>
    private readonly record struct Border(Cell Cell, Cell Neighbour, Vector2 Across, Vector2 From, Vector2 To);

    private readonly House _nothing = new() { Height = Deep, Plain = true };
    private readonly float[] _xs;
    private readonly float[] _zs;
    private readonly Cell[,] _cells;

    /// <summary>The height up to which houses stop players and shots, well above the highest street.</summary>
    private readonly float _top;

    public readonly Space[] Spaces;
    public readonly House[] Houses;

    /// <summary>The area that contains all places where players walk.</summary>
    public readonly Box2 Field;

    public Plan(IEnumerable<PlanPiece> pieces)
    {
        var given = pieces.ToArray();
        foreach (var piece in given)
            piece.Box = piece.Box.In(piece.Spot);
        PlanPiece[] all = [.. given.SelectMany(piece => piece is Town town ? town.Houses() : (IEnumerable<PlanPiece>)[piece])];
        Spaces = [.. all.OfType<Space>()];
        Houses = [.. all.OfType<House>()];
        _top = MathF.Max(7, Spaces.OfType<Street>().Max(street => street.Floor) + 5);
        var ground = Spaces.Where(space => space is not Sea).Select(space => space.Box).ToArray();
        Field = new(ground.Min(box => box.X0), ground.Min(box => box.Z0), ground.Max(box => box.X1), ground.Max(box => box.Z1));

        _xs = [.. all.SelectMany(piece => new[] { piece.Box.X0, piece.Box.X1 }).Distinct().Order()];
        _zs = [.. all.SelectMany(piece => new[] { piece.Box.Z0, piece.Box.Z1 }).Distinct().Order()];
        _cells = new Cell[_xs.Length - 1, _zs.Length - 1];
        for (int i = 0; i < _cells.GetLength(0); i++)
        for (int j = 0; j < _cells.GetLength(1); j++)
            _cells[i, j] = MakeCell(i, j, all);
        foreach (var door in Spaces.OfType<Door>())
            door.NorthSouth =
                SpaceAt(door.Box.Centre.X, door.Box.Z1 + .05f) != null && SpaceAt(door.Box.Centre.X, door.Box.Z0 - .05f) != null;
        FindWalls();
    }

    /// <summary>Later pieces replace earlier ones. A space is cut out of the house there.</summary>
    private Cell MakeCell(int i, int j, PlanPiece[] pieces)
    {
        var box = new Box2(_xs[i], _zs[j], _xs[i + 1], _zs[j + 1]);
        House? house = null;
        Space? space = null;
        foreach (var piece in pieces)
            if (piece.Box.Holds(box.Centre.X, box.Centre.Y))
                (house, space) = piece is House newer ? (newer, null) : (house, (Space)piece);
        return new(house ?? _nothing, space, box, i, j);
    }

    private IEnumerable<Cell> Cells => _cells.Cast<Cell>();

    private Cell? CellAt(float x, float z) => Find(IndexOf(x, _xs), IndexOf(z, _zs));

    private static int IndexOf(float place, float[] edges)
    {
        var index = Array.BinarySearch(edges, place);
        return index >= 0 ? index : ~index - 1;
    }

    private Cell? Find(int i, int j) => i < 0 || j < 0 || i >= _cells.GetLength(0) || j >= _cells.GetLength(1) ? null : _cells[i, j];

    /// <summary>The borders to the neighbours in the east, west, north and south. At the edges of the plan, some are missing.</summary>
    private IEnumerable<Border> BordersOf(Cell cell)
    {
        var (x0, z0, x1, z1) = cell.Box;
        if (Find(cell.I + 1, cell.J) is { } east)
            yield return new(cell, east, Vector2.UnitX, new(x1, z0), new(x1, z1));
        if (Find(cell.I - 1, cell.J) is { } west)
            yield return new(cell, west, -Vector2.UnitX, new(x0, z0), new(x0, z1));
        if (Find(cell.I, cell.J + 1) is { } north)
            yield return new(cell, north, Vector2.UnitY, new(x0, z1), new(x1, z1));
        if (Find(cell.I, cell.J - 1) is { } south)
            yield return new(cell, south, -Vector2.UnitY, new(x0, z0), new(x1, z0));
    }

    public Space? SpaceAt(float x, float z) => CellAt(x, z)?.Space;

    public House? HouseAt(float x, float z) => CellAt(x, z) is { } cell && cell.House != _nothing ? cell.House : null;

    /// <summary>Whether no open space cuts into the house, and no other house covers a part of it.</summary>
    public bool IsWhole(House house) =>
        Cells.Where(cell => house.Box.Holds(cell.Box.Centre.X, cell.Box.Centre.Y)).All(cell => cell.House == house && !cell.Outdoors);

    public float FloorAt(float x, float z) => SpaceAt(x, z)?.FloorAt(x, z) ?? 0;

    /// <summary>Joins cells to few rectangles: first along x, then equal ones along z.</summary>
    private IEnumerable<Box2> Join(IEnumerable<Cell> cells)
    {
        var left = cells.Select(cell => (cell.I, cell.J)).ToHashSet();
        foreach (var (i, j) in left.OrderBy(cell => cell.J).ThenBy(cell => cell.I).ToArray())
        {
            if (!left.Contains((i, j)))
                continue;
            int lastI = i,
                lastJ = j;
            while (left.Contains((lastI + 1, j)))
                lastI++;
            while (Enumerable.Range(i, lastI - i + 1).All(k => left.Contains((k, lastJ + 1))))
                lastJ++;
            for (int a = i; a <= lastI; a++)
            for (int b = j; b <= lastJ; b++)
                left.Remove((a, b));
            yield return new(_xs[i], _zs[j], _xs[lastI + 1], _zs[lastJ + 1]);
        }
    }
}
