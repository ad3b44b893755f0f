using System.Runtime.Intrinsics;
using Korvanth.Engine.Geometry;

namespace Korvanth.Engine.Drawing;

/// <summary>
/// Selects the faces of a level that a camera can see. Without a graphics card, one core computes all vertices, so hidden ones take much of
/// a frame. Leaves out faces that are turned away, beside the picture or tiny, and bevels that are too thin to be seen. Faces at the edge of
/// the picture are drawn separately, because a triangle that must be clipped slows down all triangles of the same call.
/// </summary>
internal sealed class LevelFaces
{
    /// <summary>The unit in which the way from a vertex to its sharp corner is stored, in metres. It is also in level.glsl.</summary>
    private const float Unit = 1 / 2000f;

    /// <summary>The widest line that a bevel can leave behind because of rounding, in metres.</summary>
    private const float Line = 0.002f;

    /// <summary>The smallest visible face, as a share of a square with the width of the finest details.</summary>
    private const float Speck = 0.2f;

    /// <summary>The number of faces that are first judged together.</summary>
    private const int GroupSize = 16;

    private enum Sight
    {
        Hidden,
        Cut,
        Whole,
    }

    /// <summary>The sphere around a face or a group of faces.</summary>
    /// <param name="Bevel">The width of the bevel to which it belongs. 0 if something remains without the bevel.</param>
    private readonly record struct Ball(Vector3 Center, float Radius, float Bevel)
    {
        /// <param name="finest">The width of the finest details at a distance of 1 m.</param>
        public Sight From(Vector3 eye, in Sides sides, float finest)
        {
            var inside = sides.X * Center.X + sides.Y * Center.Y + sides.Z * Center.Z + sides.D;
            if (
                Vector128.LessThanAny(inside, Vector128.Create(-Radius))
                || Bevel > 0 && (Vector3.Distance(eye, Center) - Radius) * finest > Bevel
            )
                return Sight.Hidden;
            return Vector128.GreaterThanAll(inside, Vector128.Create(Radius)) && Plane.DotCoordinate(sides.Near, Center) > Radius
                ? Sight.Whole
                : Sight.Cut;
        }
    }

    /// <param name="Area">In square metres.</param>
    private readonly record struct Face(Vector3 Normal, float Depth, float Area, Ball Ball, int First, int Count)
    {
        /// <summary>Whether the face is turned towards the camera, and large enough to be seen.</summary>
        /// <param name="finest">The width of the finest details at a distance of 1 m.</param>
        public bool Shows(Vector3 eye, float finest)
        {
            // The distance from its plane tells how much the face is turned away.
            var above = Vector3.Dot(Normal, eye) + Depth;
            var distance = Vector3.Distance(eye, Ball.Center);
            return above > 0 && Area * above > Speck * finest * finest * distance * distance * distance;
        }
    }

    /// <param name="End">The number of faces before the next group.</param>
    private readonly record struct Group(Ball Ball, int End);

    /// <summary>The sides of the picture, which are compared at once, and the near plane. Their normals point inwards.</summary>
    private readonly struct Sides(ReadOnlySpan<Plane> p)
    {
        public readonly Vector128<float> X = Vector128.Create(p[0].Normal.X, p[1].Normal.X, p[2].Normal.X, p[3].Normal.X),
            Y = Vector128.Create(p[0].Normal.Y, p[1].Normal.Y, p[2].Normal.Y, p[3].Normal.Y),
            Z = Vector128.Create(p[0].Normal.Z, p[1].Normal.Z, p[2].Normal.Z, p[3].Normal.Z),
            D = Vector128.Create(p[0].D, p[1].D, p[2].D, p[3].D);

        public readonly Plane Near = p[4];
    }

    private readonly int[] _triangles;
    private readonly Face[] _faces;
    private readonly Group[] _groups;

    /// <summary>The first group of each part. The last entry is the number of groups.</summary>
    private readonly int[] _parts;

    private int[] _seen = [];
    private int _count;
    private readonly List<int> _cut = [];

    public LevelFaces(Mesh mesh)
    {
        _triangles = mesh.Triangles;
        var all = new List<Face>(_triangles.Length / 5);
        var groups = new List<Group>(all.Capacity / GroupSize);
        var (plain, bevels) = (new List<Face>(), new List<Face>());
        _parts = new int[mesh.Parts.Length + 1];
        for (var part = 0; part < mesh.Parts.Length; part++)
        {
            ref readonly var triangles = ref mesh.Parts[part];
            plain.Clear();
            bevels.Clear();
            for (var at = triangles.FirstIndex; at < triangles.FirstIndex + triangles.IndexCount; )
            {
                var face = FaceAt(mesh, at, triangles.FirstIndex + triangles.IndexCount);
                (face.Ball.Bevel > 0 ? bevels : plain).Add(face);
                at += face.Count;
            }
            foreach (var faces in (List<Face>[])[plain, bevels])
            foreach (var some in faces.Chunk(GroupSize))
            {
                all.AddRange(some);
                groups.Add(new(Around(some), all.Count));
            }
            _parts[part + 1] = groups.Count;
        }
        (_faces, _groups) = ([.. all], [.. groups]);
    }

    /// <summary>The vertex indices of all selected faces.</summary>
    public ReadOnlySpan<int> Seen => _seen.AsSpan(0, _count);

    public static uint Pack(Vector3 toCorner)
    {
        return Part(toCorner.X) | Part(toCorner.Y) << 8 | Part(toCorner.Z) << 16;

        static uint Part(float metres) => (byte)(sbyte)Math.Clamp(MathF.Round(metres / Unit), -127, 127);
    }

    private static Vector3 Unpack(uint way) => new Vector3((sbyte)way, (sbyte)(way >> 8), (sbyte)(way >> 16)) * Unit;

    /// <summary>Polygons were split into triangles round their first vertex. Puts them together again.</summary>
    private static Face FaceAt(Mesh mesh, int first, int end)
    {
        var (corners, triangles) = (mesh.Vertices, mesh.Triangles);
        var normal = Across(first).Unit();
        var next = first + 3;
        while (next < end && triangles[next] == triangles[first] && Vector3.Dot(Across(next).Unit(), normal) > 0.9999f)
            next += 3;
        Vector3 low = new(float.MaxValue),
            high = new(float.MinValue);
        var (bevel, isLine, area) = (0f, true, 0f);
        for (var k = first; k < next; k++)
        {
            bevel = MathF.Max(bevel, Unpack(mesh.Bones[triangles[k]]).Length());
            (low, high) = (Vector3.Min(low, corners[triangles[k]]), Vector3.Max(high, corners[triangles[k]]));
            if ((k - first) % 3 != 0)
                continue;
            isLine &= IsLine(Sharp(k), Sharp(k + 1), Sharp(k + 2));
            area += MathF.Max(Across(k).Length(), Cross(Sharp(k), Sharp(k + 1), Sharp(k + 2)).Length()) / 2;
        }
        var ball = new Ball((low + high) / 2, Vector3.Distance(low, high) / 2 + bevel, isLine ? bevel : 0);
        return new(normal, -Vector3.Dot(normal, corners[triangles[first]]), area, ball, first, next - first);

        Vector3 Across(int t) => Cross(corners[triangles[t]], corners[triangles[t + 1]], corners[triangles[t + 2]]);

        Vector3 Sharp(int k) => corners[triangles[k]] + Unpack(mesh.Bones[triangles[k]]);
    }

    private static bool IsLine(Vector3 a, Vector3 b, Vector3 c)
    {
        var longest = MathF.Max(Vector3.Distance(a, b), MathF.Max(Vector3.Distance(b, c), Vector3.Distance(c, a)));
        return Cross(a, b, c).Length() <= Line * longest;
    }

    /// <summary>The normal of a triangle. Its length is twice the area.</summary>
    private static Vector3 Cross(Vector3 a, Vector3 b, Vector3 c) => Vector3.Cross(b - a, c - a);

    private static Ball Around(Face[] faces)
    {
        var low = faces.Aggregate(new Vector3(float.MaxValue), (low, face) => Vector3.Min(low, face.Ball.Center));
        var high = faces.Aggregate(new Vector3(float.MinValue), (high, face) => Vector3.Max(high, face.Ball.Center));
        var center = (low + high) / 2;
        return new(
            center,
            faces.Max(face => Vector3.Distance(center, face.Ball.Center) + face.Ball.Radius),
            faces.Max(face => face.Ball.Bevel)
        );
    }

    /// <summary>Forgets the selected faces.</summary>
    public void Clear() => _count = 0;

    /// <summary>Selects the visible faces of a part.</summary>
    /// <param name="planes">The sides of the picture. Their normals point inwards.</param>
    /// <param name="finest">The width of the finest details at a distance of 1 m.</param>
    /// <returns>Where their indices are in <see cref="Seen"/>. Those of faces at the edge of the picture come last.</returns>
    public (int First, int Whole, int Cut) Select(int part, Vector3 eye, ReadOnlySpan<Plane> planes, float finest)
    {
        var sides = new Sides(planes);
        var first = _count;
        _cut.Clear();
        for (var i = _parts[part]; i < _parts[part + 1]; i++)
        {
            if (_groups[i].Ball.From(eye, sides, finest) == Sight.Hidden)
                continue;
            for (var k = i == 0 ? 0 : _groups[i - 1].End; k < _groups[i].End; k++)
            {
                ref readonly var face = ref _faces[k];
                if (!face.Shows(eye, finest))
                    continue;
                var sight = face.Ball.From(eye, sides, finest);
                if (sight == Sight.Whole)
                    Add(face);
                else if (sight == Sight.Cut)
                    _cut.Add(k);
            }
        }
        var whole = _count - first;
        foreach (var k in _cut)
            Add(_faces[k]);
        return (first, whole, _count - first - whole);
    }

    private void Add(in Face face)
    {
        if (_seen.Length < _count + face.Count)
            Array.Resize(ref _seen, _seen.Length * 2 + face.Count);
        for (var i = 0; i < face.Count; i++)
            _seen[_count + i] = _triangles[face.First + i];
        _count += face.Count;
    }
}
