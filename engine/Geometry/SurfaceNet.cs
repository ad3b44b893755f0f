namespace Korvanth.Engine.Geometry;

/// <summary>
/// Converts the surface of a shape to triangles. Each cell of a grid that the surface crosses has one vertex, the mean of its crossings with
/// the cell's edges.
/// </summary>
internal sealed class SurfaceNet
{
    private const int Edges = 12;

    private readonly (int X, int Y, int Z) _size;

    /// <summary>The way from a corner of the grid to the next one along each axis.</summary>
    private readonly int[] _steps;
    private readonly float[] _distances;
    private readonly int[] _vertices;

    public SurfaceNet(Func<Vector3, float> distance, Vector3 low, Vector3 high, float cell)
    {
        _size = ((int)((high.X - low.X) / cell) + 2, (int)((high.Y - low.Y) / cell) + 2, (int)((high.Z - low.Z) / cell) + 2);
        _steps = [1, _size.X, _size.X * _size.Y];
        _distances = new float[_size.X * _size.Y * _size.Z];
        Workers.For(
            0,
            _size.Z,
            z =>
            {
                for (int y = 0; y < _size.Y; y++)
                for (int x = 0; x < _size.X; x++)
                    _distances[Corner(x, y, z)] = distance(low + new Vector3(x, y, z) * cell);
            }
        );

        _vertices = new int[_distances.Length];
        Array.Fill(_vertices, -1);
        for (int z = 0; z + 1 < _size.Z; z++)
        for (int y = 0; y + 1 < _size.Y; y++)
        for (int x = 0; x + 1 < _size.X; x++)
            if (Middle(Corner(x, y, z)) is { } middle)
            {
                _vertices[Corner(x, y, z)] = Places.Count;
                Places.Add(low + (new Vector3(x, y, z) + middle) * cell);
            }
    }

    /// <summary>The positions of the vertices.</summary>
    public List<Vector3> Places { get; } = [];

    private int Corner(int x, int y, int z) => (z * _size.Y + y) * _size.X + x;

    /// <summary>The mean of the surface's crossings with the edges of a cell, from 0 to 1. Null if the surface does not cross it.</summary>
    private Vector3? Middle(int cell)
    {
        Vector3 sum = default;
        var crossings = 0;
        for (int edge = 0; edge < Edges; edge++)
        {
            var axis = edge / 4;
            int first = edge % 4 & 1,
                second = edge % 4 >> 1;
            var start =
                axis == 0 ? new Vector3(0, first, second)
                : axis == 1 ? new Vector3(first, 0, second)
                : new Vector3(first, second, 0);
            var corner = cell + (int)start.X * _steps[0] + (int)start.Y * _steps[1] + (int)start.Z * _steps[2];
            float here = _distances[corner],
                there = _distances[corner + _steps[axis]];
            if (here < 0 == there < 0)
                continue;
            start[axis] += here / (here - there);
            sum += start;
            crossings++;
        }
        return crossings == 0 ? null : sum / crossings;
    }

    /// <summary>Adds two triangles for each edge of the grid that the surface crosses. They join the vertices of the four cells around it.</summary>
    /// <param name="first">The index of the first vertex in the solid.</param>
    public void Connect(Solid solid, int first)
    {
        for (int z = 1; z + 1 < _size.Z; z++)
        for (int y = 1; y + 1 < _size.Y; y++)
        for (int x = 1; x + 1 < _size.X; x++)
        for (int axis = 0; axis < 3; axis++)
        {
            var corner = Corner(x, y, z);
            if (_distances[corner] < 0 == _distances[corner + _steps[axis]] < 0)
                continue;
            int aside = _steps[axis == 0 ? 1 : 0],
                across = _steps[axis == 2 ? 1 : 2];
            int a = _vertices[corner],
                b = _vertices[corner - aside],
                c = _vertices[corner - aside - across],
                d = _vertices[corner - across];
            if (a < 0 || b < 0 || c < 0 || d < 0)
                continue;
            solid.Tri(first + a, first + b, first + c);
            solid.Tri(first + a, first + c, first + d);
        }
    }
}
