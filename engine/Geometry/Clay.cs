namespace Korvanth.Engine.Geometry;

/// <summary>
/// Organic shapes as distance functions: bodies, gloves, boots, helmets, rocks. Parts are blended smoothly, then converted to triangles.
/// </summary>
public sealed class Clay
{
    private readonly record struct Part(Vector3 Low, Vector3 High, float Blend, Func<Vector3, float> Distance, bool Cuts);

    private readonly List<Part> _parts = [];

    /// <summary>The strength of brighter edges and darker hollows.</summary>
    public float Paint = .55f;

    /// <summary>Adds folds or noise to the surface.</summary>
    public Func<Vector3, float>? Bump;

    /// <summary>A capsule with different radii at its ends.</summary>
    public Clay Limb(
        Vector3 from,
        Vector3 to,
        float fromRadius,
        float toRadius,
        float blend = .02f,
        float flat = 1,
        Vector3 flatAxis = default
    )
    {
        var reach = new Vector3(MathF.Max(fromRadius, toRadius) + blend);
        var way = to - from;
        var squared = MathF.Max(way.LengthSquared(), 1e-9f);
        return Add(
            Vector3.Min(from, to) - reach,
            Vector3.Max(from, to) + reach,
            blend,
            p =>
            {
                var along = Math.Clamp(Vector3.Dot(p - from, way) / squared, 0, 1);
                var beside = p - from - way * along;
                if (flat != 1)
                    beside += flatAxis * Vector3.Dot(beside, flatAxis) * (1 / flat - 1);
                return beside.Length() - Maths.Lerp(fromRadius, toRadius, along);
            }
        );
    }

    public Clay Egg(Vector3 middle, Vector3 radii, float blend = .02f, bool cuts = false) =>
        Add(
            middle - radii - new Vector3(blend),
            middle + radii + new Vector3(blend),
            blend,
            p =>
            {
                var relative = (p - middle) / radii;
                var length = relative.Length();
                return length < 1e-5f ? -radii.X : length * (length - 1) / (relative / radii).Length();
            },
            cuts
        );

    /// <summary>A box with round edges.</summary>
    public Clay Brick(Vector3 middle, Vector3 half, float round, float blend = .02f, bool cuts = false, Matrix4x4? turn = null)
    {
        var back = Matrix4x4.Identity;
        if (turn is { } turned)
            Matrix4x4.Invert(turned, out back);
        var extent = turn == null ? half : new Vector3(half.Length());
        var rim = new Vector3(blend + round);
        return Add(
            middle - extent - rim,
            middle + extent + rim,
            blend,
            p =>
            {
                var outside =
                    Vector3.Abs(turn == null ? p - middle : Vector3.TransformNormal(p - middle, back)) - half + new Vector3(round);
                var inside = MathF.Min(MathF.Max(outside.X, MathF.Max(outside.Y, outside.Z)), 0);
                return Vector3.Max(outside, Vector3.Zero).Length() + inside - round;
            },
            cuts
        );
    }

    /// <summary>Adds a part of any shape.</summary>
    /// <param name="low">The lowest corner of its bounding box.</param>
    /// <param name="blend">How far it melts into its neighbours, in metres.</param>
    /// <param name="distance">The distance to its surface. Negative inside.</param>
    /// <param name="cuts">The part is cut out instead of added.</param>
    public Clay Add(Vector3 low, Vector3 high, float blend, Func<Vector3, float> distance, bool cuts = false)
    {
        _parts.Add(new(low, high, blend, distance, cuts));
        return this;
    }

    /// <summary>The distance to the surface. Negative inside.</summary>
    public float Distance(Vector3 p)
    {
        float distance = 1;
        foreach (var part in _parts)
        {
            if (distance < 1 && !part.Cuts && IsBeyond(part, p, distance))
                continue;
            var own = part.Cuts ? -part.Distance(p) : part.Distance(p);
            var share = part.Blend <= 0 ? 0 : MathF.Max(part.Blend - MathF.Abs(distance - own), 0) / part.Blend;
            var melted = share * share * part.Blend * .25f;
            distance = part.Cuts ? MathF.Max(distance, own) + melted : MathF.Min(distance, own) - melted;
        }
        return Bump == null ? distance : distance + Bump(p);
    }

    private static bool IsBeyond(in Part part, Vector3 p, float distance) =>
        p.X < part.Low.X - distance
        || p.Y < part.Low.Y - distance
        || p.Z < part.Low.Z - distance
        || p.X > part.High.X + distance
        || p.Y > part.High.Y + distance
        || p.Z > part.High.Z + distance;

    /// <summary>The direction away from the surface.</summary>
    public Vector3 Normal(Vector3 p) => Normal(p, 0.001f);

    private Vector3 Normal(Vector3 p, float step) =>
        new Vector3(
            Distance(p + new Vector3(step, 0, 0)) - Distance(p - new Vector3(step, 0, 0)),
            Distance(p + new Vector3(0, step, 0)) - Distance(p - new Vector3(0, step, 0)),
            Distance(p + new Vector3(0, 0, step)) - Distance(p - new Vector3(0, 0, step))
        ).Unit();

    /// <summary>
    /// Converts the shape to triangles with the solid's current material. The cell size is 0.006 for first-person hands and 0.015 for a
    /// character.
    /// </summary>
    /// <param name="skin">Returns the two bones of a place, and the share of the second one.</param>
    /// <param name="tint">Returns the colour by place and normal.</param>
    public void Into(Solid solid, float cell, Func<Vector3, (byte, byte, float)>? skin = null, Func<Vector3, Vector3, Vector3>? tint = null)
    {
        Vector3 low = new(1e9f),
            high = new(-1e9f);
        foreach (var part in _parts)
            if (!part.Cuts)
                (low, high) = (Vector3.Min(low, part.Low), Vector3.Max(high, part.High));
        var net = new SurfaceNet(Distance, low - new Vector3(cell * 2), high + new Vector3(cell * 2), cell);
        var made = new Vertex[net.Places.Count];
        Workers.For(0, made.Length, i => made[i] = MakeVertex(net.Places[i]));
        var first = solid.Vertices.Count;
        solid.Vertices.AddRange(made);
        net.Connect(solid, first);

        Vertex MakeVertex(Vector3 place)
        {
            var normal = Normal(place, cell * .4f);
            // The net only comes close to the surface.
            for (int i = 0; i < 2; i++)
            {
                place -= normal * Math.Clamp(Distance(place), -cell * .5f, cell * .5f);
                normal = Normal(place, cell * .4f);
            }
            var (bone0, bone1, weight1) = skin?.Invoke(place) ?? (solid.Bone, solid.Bone, 0);
            return new Vertex
            {
                Position = place.Point(solid.Matrix),
                Normal = normal.Direction(solid.Matrix).Unit(),
                Uv = FlatUv(place, normal) * solid.UvScale,
                Tint = Vector3.Min((tint?.Invoke(place, normal) ?? solid.Tint) * MathF.Max(Wear(place, normal, cell), .3f), Vector3.One),
                Gloss = solid.Gloss,
                Light = new(1, solid.Mask, solid.Glow, 1),
                Chart = -1,
                Bone0 = bone0,
                Bone1 = bone1,
                Weight1 = weight1,
            };
        }
    }

    /// <summary>The brightness of a place: above 1 on edges, below 1 in hollows.</summary>
    private float Wear(Vector3 place, Vector3 normal, float cell)
    {
        float reach = MathF.Max(cell * 1.6f, .012f),
            ridge = Math.Clamp((Distance(place - normal * reach) + reach) / reach, 0, 1),
            hollow = Math.Clamp((reach - Distance(place + normal * reach)) / reach, 0, 1);
        return 1 + Paint * (ridge * .9f - hollow * 1.3f);
    }

    /// <summary>Texture coordinates in metres, as if the texture were projected from the side to which the surface faces.</summary>
    public static Vector2 FlatUv(Vector3 place, Vector3 normal)
    {
        var side = Vector3.Abs(normal);
        return side.Y > .75f ? new(place.X, place.Z)
            : side.X > side.Z ? new(place.Z, -place.Y)
            : new(place.X, -place.Y);
    }
}
