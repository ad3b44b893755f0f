/*
 * Simulates a renderer's mesh as knots joined by threads that resist stretching but may go slack.
 * Advance first weaves a copy of the mesh if the renderer does not show that copy yet, then runs
 * fixed steps for the elapsed time and writes the knots back into the copy. Knots move in world
 * space, so a moving object drags its held knots and the others follow.
 */
using Korvanth.Engine.Drawing;

namespace Korvanth.Engine;

/// <summary>
/// Lets the mesh of a renderer hang and move in the wind. The edge nearest to the object's y axis is fixed, like a flag at its pole.
/// </summary>
[Needs(typeof(MeshRenderer))]
public sealed class Cloth : Component
{
    private const int Relaxations = 3;

    private Mesh? _from,
        _shown;
    /// <summary>
    /// One entry per knot, not per vertex. The first is in object space, the other two are in world
    /// space.
    /// </summary>
    private Vector3[] _rest = [],
        _at = [],
        _before = [];
    private (int A, int B, float Length)[] _threads = [];
    private bool[] _isHeld = [];

    /// <summary>The knot of each vertex. At seams several vertices share one.</summary>
    private int[] _knotOf = [];
    private float _owed;
    private Matrix4x4 _place;

    /// <summary>In world space, in addition to gravity.</summary>
    [Field]
    public Vector3 SteadyAcceleration { get; set; }

    /// <summary>The random variation in each step.</summary>
    [Field]
    public Vector3 RandomAcceleration { get; set; }

    internal override void Attach() => DrawnWorld.Current.Cloths.Add(this);

    internal override void Detach() => DrawnWorld.Current.Cloths.Remove(this);

    internal void Advance(float delta)
    {
        if (GetComponent<MeshRenderer>() is not { } renderer || renderer.Mesh == null)
            return;
        if (renderer.Mesh != _shown)
            Weave(renderer);
        _place = Transform.WorldMatrix;
        // Time below one step is carried over to the next call. The cap drops the rest of a long
        // pause, which would otherwise cost many steps at once.
        for (_owed = MathF.Min(_owed + delta, 0.1f); _owed >= Time.Step; _owed -= Time.Step)
            Step();
        Show();
    }

    private void Weave(MeshRenderer renderer)
    {
        _from = renderer.Mesh!;
        _shown = MeshBuilder.Copy(_from);
        renderer.Mesh = _shown;
        var knots = new Dictionary<(int, int, int), int>();
        var places = new List<Vector3>();
        _knotOf = new int[_from.Vertices.Length];
        for (int i = 0; i < _knotOf.Length; i++)
        {
            var v = _from.Vertices[i];
            // Rounds to cells of 2 mm, so that the vertices of a seam become one knot and the
            // cloth does not tear there. For example, 0.1 and 0.1004 both give 50.
            var key = ((int)MathF.Round(v.X * 500), (int)MathF.Round(v.Y * 500), (int)MathF.Round(v.Z * 500));
            if (!knots.TryGetValue(key, out _knotOf[i]))
            {
                knots[key] = _knotOf[i] = places.Count;
                places.Add(v);
            }
        }
        _rest = [.. places];
        var place = Transform.WorldMatrix;
        _at = Array.ConvertAll(_rest, v => Vector3.Transform(v, place));
        _before = [.. _at];
        float nearest = _rest.Min(FromPole),
            farthest = _rest.Max(FromPole);
        // Holds the nearest 2% of the width: with distances from 0 to 1 m, every knot up to 0.02
        // m.
        _isHeld = Array.ConvertAll(_rest, v => FromPole(v) <= nearest + (farthest - nearest) * 0.02f);
        var threads = new HashSet<(int, int)>();
        for (int i = 0; i < _from.Triangles.Length; i += 3)
        for (int k = 0; k < 3; k++)
        {
            int a = _knotOf[_from.Triangles[i + k]],
                b = _knotOf[_from.Triangles[i + (k + 1) % 3]];
            // Ordering the pair makes an edge shared by two triangles a single thread.
            if (a != b)
                threads.Add((Math.Min(a, b), Math.Max(a, b)));
        }
        // Measured in world space, so the lengths include the object's scale at this moment.
        _threads = [.. threads.Select(t => (t.Item1, t.Item2, Vector3.Distance(_at[t.Item1], _at[t.Item2])))];

        static float FromPole(Vector3 v) => new Vector2(v.X, v.Z).Length();
    }

    private void Step()
    {
        const float air = 0.97f;
        for (int i = 0; i < _at.Length; i++)
        {
            if (_isHeld[i])
            {
                _before[i] = _at[i] = Vector3.Transform(_rest[i], _place);
                continue;
            }
            var push =
                SteadyAcceleration
                + new Vector3(0, -9.81f, 0)
                + RandomAcceleration * new Vector3(Rand.Range(-1f, 1f), Rand.Range(-1f, 1f), Rand.Range(-1f, 1f));
            // The velocity is not stored but follows from the last two positions, of which 97% is
            // kept per step.
            var next = _at[i] + (_at[i] - _before[i]) * air + push * (Time.Step * Time.Step);
            _before[i] = _at[i];
            _at[i] = next;
        }
        // Correcting one thread stretches its neighbours, so several rounds spread the error.
        for (int round = 0; round < Relaxations; round++)
            foreach (var (a, b, length) in _threads)
            {
                var between = _at[b] - _at[a];
                var now = between.Length();
                // Threads pull, but never push.
                if (now <= length)
                    continue;
                // Two free knots share the correction: at length 1 and distance 1.2, each moves
                // 0.1. Beside a held knot, the free one moves the whole way.
                var share = _isHeld[a] == _isHeld[b] ? 0.5f : 1;
                var move = between * ((now - length) / now * share);
                if (!_isHeld[a])
                    _at[a] += move;
                if (!_isHeld[b])
                    _at[b] -= move;
            }
    }

    private void Show()
    {
        Matrix4x4.Invert(_place, out var home);
        var vertices = _shown!.Vertices;
        for (int i = 0; i < vertices.Length; i++)
            vertices[i] = Vector3.Transform(_at[_knotOf[i]], home);
        MeshBuilder.SmoothNormals(vertices, _shown.Triangles, _shown.Normals, _from!.Normals);
        // The array was changed in place. Only the setter raises the version and discards the
        // computed bounds.
        _shown.Vertices = vertices;
    }
}
