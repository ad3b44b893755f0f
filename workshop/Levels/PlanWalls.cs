using Korvanth.Workshop.Buildings;
using Korvanth.Workshop.Levels.Pieces;

namespace Korvanth.Workshop.Levels;

// The walls between the cells.
public sealed partial class Plan
{
    /// <summary>Smaller distances, in metres, are rounding errors.</summary>
    private const float Tolerance = .01f;

    /// <summary>The walls of streets.</summary>
    public readonly List<Run> Walls = [];

    /// <summary>The walls of rooms.</summary>
    public readonly List<Run> Inner = [];

    /// <summary>The parts of walls that rise above lower roofs.</summary>
    public readonly List<Run> Upper = [];

    private void FindWalls()
    {
        var borders = Cells.SelectMany(BordersOf).ToLookup(border => border.Across);
        FindWalls(borders[Vector2.UnitY].GroupBy(border => border.Cell.J), yaw: 0);
        FindWalls(borders[Vector2.UnitX].GroupBy(border => border.Cell.I).Select(Turned), yaw: 90);
        FindWalls(borders[-Vector2.UnitY].GroupBy(border => border.Cell.J).Select(Turned), yaw: 180);
        FindWalls(borders[-Vector2.UnitX].GroupBy(border => border.Cell.I), yaw: -90);

        static IEnumerable<Border> Turned(IEnumerable<Border> line) =>
            line.Reverse().Select(border => border with { From = border.To, To = border.From });
    }

    /// <summary>Finds the walls that face one direction, and joins neighbouring ones.</summary>
    /// <param name="lines">The borders in each line, from left to right as seen from the front of the walls.</param>
    private void FindWalls(IEnumerable<IEnumerable<Border>> lines, float yaw)
    {
        foreach (var line in lines)
        {
            Run? street = null,
                room = null,
                upper = null;
            foreach (var border in line)
            {
                AddToStreet(ref street, border, yaw);
                AddToRoom(ref room, border, yaw);
                AddAboveRoof(ref upper, border, yaw);
            }
            Finish(ref street, Walls);
            Finish(ref room, Inner);
            Finish(ref upper, Upper);
        }
    }

    private void AddToStreet(ref Run? wall, Border border, float yaw)
    {
        var (street, behind) = (border.Cell, border.Neighbour);
        var isWall = street.Outdoors && !behind.Outdoors;
        // A door in the wall may already lie in the next house.
        if (!isWall || wall?.House != behind.House && behind.Space is not Door)
            Finish(ref wall, Walls);
        if (!isWall)
            return;
        wall ??= Begin(border, behind.House, street.Space, yaw);
        Extend(wall, border, top: behind.House.Height);
    }

    private void AddToRoom(ref Run? wall, Border border, float yaw)
    {
        var (room, behind) = (border.Cell.Space!, border.Neighbour);
        var isWall = border.Cell.Indoors && !behind.Outdoors && behind.Space != room;
        if (!isWall || wall?.Before != room)
            Finish(ref wall, Inner);
        if (!isWall)
            return;
        wall ??= Begin(border, behind.House, room, yaw);
        // The top of an arch is round, so its walls are lower.
        var height = room is Door { Arch: true } arch ? arch.Ceiling - arch.Span / 2 : room.Ceiling;
        Extend(wall, border, top: Math.Max(FloorAt(room, border.From), FloorAt(room, border.To)) + height);
    }

    private void AddAboveRoof(ref Run? wall, Border border, float yaw)
    {
        var (lower, higher) = (border.Cell.House, border.Neighbour.House);
        var isWall = !border.Cell.Outdoors && !border.Neighbour.Outdoors && higher.Height > lower.Height + .05f;
        if (!isWall || wall?.House != higher || MathF.Abs(wall.Frame.M42 - lower.Height) > Tolerance)
            Finish(ref wall, Upper);
        if (!isWall)
            return;
        wall ??= Begin(border, higher, null, yaw);
        wall.Frame.M42 = lower.Height;
        wall.Height = higher.Height - lower.Height;
        wall.Length = PlaceAlong(wall, border.To);
    }

    private static Run Begin(Border border, House house, Space? before, float yaw) =>
        new()
        {
            Frame = Place.At(border.From.X, before == null ? 0 : LowestFloor(before, border), border.From.Y, yaw),
            House = house,
            Before = before,
        };

    private static void Extend(Run wall, Border border, float top)
    {
        var (from, to) = (PlaceAlong(wall, border.From), PlaceAlong(wall, border.To));
        var ground = border.Cell.Space!;
        wall.Frame.M42 = Math.Min(wall.Frame.M42, LowestFloor(ground, border));
        wall.Height = wall.Length == 0 ? top : Math.Max(wall.Height, top);
        wall.Length = to;
        wall.Ground.Add(new(from, to, FloorAt(ground, border.From), FloorAt(ground, border.To)));
        if (border.Neighbour.Indoors)
            Open(wall, border.Neighbour.Space!, LowestFloor(border.Neighbour.Space!, border), from, to);
    }

    /// <summary>Adds an opening to the space behind the wall, or makes the last one wider.</summary>
    private static void Open(Run wall, Space behind, float floor, float from, float to)
    {
        var opening = new Hole(from, floor, to - from, behind.Ceiling, behind is Door { Arch: true }, Depth: -1);
        if (wall.Openings is [.., var last] && MathF.Abs(last.X + last.W - from) < Tolerance && (last.Y, last.H) == (opening.Y, opening.H))
            wall.Openings[^1] = last with { W = last.W + opening.W };
        else
            wall.Openings.Add(opening);
    }

    /// <summary>Until a wall is finished, its heights are those of the level. Afterwards they are relative to its lower edge.</summary>
    private static void Finish(ref Run? wall, List<Run> to)
    {
        if (wall == null)
            return;
        var low = wall.Frame.M42;
        if (wall.Before != null)
        {
            wall.Height -= low;
            for (int i = 0; i < wall.Openings.Count; i++)
                wall.Openings[i] = wall.Openings[i] with { Y = wall.Openings[i].Y - low };
        }
        if (wall.Length > Tolerance && wall.Height > Tolerance)
            to.Add(wall);
        wall = null;
    }

    private static float PlaceAlong(Run wall, Vector2 point) => MathF.Abs(point.X - wall.Frame.M41) + MathF.Abs(point.Y - wall.Frame.M43);

    private static float FloorAt(Space space, Vector2 point) => space.FloorAt(point.X, point.Y);

    private static float LowestFloor(Space space, Border border) => Math.Min(FloorAt(space, border.From), FloorAt(space, border.To));
}
