/*
 * Keeps a fixed number of marks in one mesh and uses its arrays as a ring. Initialize must come
 * first, then AddSprites, whose returned index callers use to choose a sprite for AddDecal.
 * AddDecal only queues a mark; OnLateFrame writes the queued marks into the arrays and uploads
 * them once. Clear also runs when the effects setting changes, because the capacity and so the
 * array sizes depend on it.
 */
using Korvanth.Vashmere.Settings;

namespace Korvanth.Vashmere.Effects;

/// <summary>
/// Draws marks on surfaces. All marks of one kind share a mesh and a texture, so that they need a single draw call. If there is no more
/// room, the next mark replaces the oldest.
/// </summary>
public abstract class DecalsDrawer<T> : LazySingleton<T>
    where T : DecalsDrawer<T>
{
    private const int Corners = 4;
    private const int Indexes = 6;

    /// <summary>The distance between a mark and its surface, in metres.</summary>
    private const float Lift = 0.001f;
    private const float Reach = 500;

    private readonly List<Sprite> _sprites = [];
    private readonly Queue<PendingDecal> _pending = [];
    private DecalsParameters? _parameters;
    private MeshRenderer _renderer = null!;
    private Mesh _mesh = null!;
    /// <summary>
    /// The number of marks that fit; 0 turns marks off.
    /// </summary>
    private int _capacity;
    /// <summary>
    /// The slot for the next mark. It can equal the capacity until Write wraps it to 0.
    /// </summary>
    private int _next;
    /// <summary>
    /// Slot n owns four entries from n * 4 in the vertex, normal and UV arrays, and six from n * 6
    /// in the triangle array.
    /// </summary>
    private Vector3[] _vertices = [];
    private Vector3[] _normals = [];
    private Vector2[] _uvs = [];
    private int[] _triangles = [];

    private readonly record struct PendingDecal(Vector3 Point, Vector3 Normal, Vector2 Size, int Sprite);

    public void Initialize(DecalsParameters decalsParameters)
    {
        ArgumentNullException.ThrowIfNull(decalsParameters);
        // A second call would replace the mesh and subscribe Clear twice.
        if (_parameters != null)
            throw new InvalidOperationException("Already initialized");
        _parameters = decalsParameters;
        _mesh = new Mesh { Bounds = new(Transform.Position, new(Reach)) };
        _renderer = AddComponent<MeshRenderer>();
        (_renderer.Mesh, _renderer.Material, _renderer.CastsShadow) = (_mesh, new Material(decalsParameters.DecalsMaterial), false);
        Clear();
        VideoSettingsManager.Instance.EffectDetailChanged += Clear;
    }

    /// <summary>Adds sprites, which must all be on the same texture. Returns the index of the first one.</summary>
    public int AddSprites(Sprite[] sprites)
    {
        // Indexes continue across calls: after a first batch of 3 sprites, the next batch starts
        // at 3.
        var first = _sprites.Count;
        _sprites.AddRange(sprites);
        foreach (var sprite in sprites)
            if (sprite.Texture != _sprites[0].Texture)
                throw new InvalidOperationException(
                    $"Multiple textures not supported, {_sprites[0].Texture}!={sprite.Texture}. Different PackingTag?"
                );
        // Runs for the first batch that isn't empty. It needs the renderer that Initialize
        // creates.
        if (first == 0 && _sprites.Count > 0)
            _renderer.Material!.MainTexture = _sprites[0].Texture;
        return first;
    }

    /// <summary>Adds a mark. It appears at the end of this frame.</summary>
    /// <param name="size">In metres.</param>
    public void AddDecal(Vector3 point, Vector3 normal, Vector2 size, int sprite) => _pending.Enqueue(new(point, normal, size, sprite));

    /// <summary>Removes all marks.</summary>
    public void Clear()
    {
        // Not every mode has all kinds of marks.
        if (_parameters == null)
            return;
        _pending.Clear();
        // A capacity of 100 gives 400 vertices and 600 triangle indexes. The new arrays are all
        // zeros, so triangles of unused slots have no area and draw nothing.
        _capacity = _parameters.EffectDetails.GetCountForLevel(VideoSettingsManager.Instance.EffectDetail);
        _next = 0;
        (_vertices, _normals) = (new Vector3[_capacity * Corners], new Vector3[_capacity * Corners]);
        (_uvs, _triangles) = (new Vector2[_capacity * Corners], new int[_capacity * Indexes]);
        Upload();
    }

    protected override void OnLateFrame()
    {
        if (_pending.Count == 0)
            return;
        // Without this check, Write would index into empty arrays.
        if (_capacity == 0)
        {
            _pending.Clear();
            return;
        }
        // All marks of a frame share one upload, however many were queued.
        while (_pending.TryDequeue(out var decal))
            Write(decal);
        Upload();
    }

    private void Write(in PendingDecal decal)
    {
        // With a capacity of 3, marks fill slots 0, 1 and 2, and the fourth overwrites slot 0,
        // which holds the oldest.
        if (_next >= _capacity)
            _next = 0;
        var (corner, index) = (_next * Corners, _next * Indexes);
        var turn = Maths.LookRotation(decal.Normal);
        // Vertices are relative to the drawer. Only its position is subtracted, so marks land
        // correctly only while it is neither rotated nor scaled. The lift keeps the mark from
        // flickering against the surface.
        var center = decal.Point + decal.Normal * Lift - Transform.Position;
        var right = Vector3.Transform(Vector3.UnitX, turn) * (decal.Size.X / 2);
        var up = Vector3.Transform(Vector3.UnitY, turn) * (decal.Size.Y / 2);
        // Corners run top left, top right, bottom left, bottom right; CornersOf fills the UVs in
        // the same order.
        _vertices[corner] = center - right + up;
        _vertices[corner + 1] = center + right + up;
        _vertices[corner + 2] = center - right - up;
        _vertices[corner + 3] = center + right - up;
        _normals.AsSpan(corner, Corners).Fill(decal.Normal);
        CornersOf(_sprites[decal.Sprite], _uvs.AsSpan(corner, Corners));
        // Two triangles with the same winding share the diagonal between corners 1 and 2. For slot
        // 1, corner is 4 and the indexes become 5, 4, 6, 7, 5, 6.
        ReadOnlySpan<int> order = [1, 0, 2, 3, 1, 2];
        for (var i = 0; i < Indexes; i++)
            _triangles[index + i] = corner + order[i];
        _next++;
    }

    private static void CornersOf(Sprite sprite, Span<Vector2> uvs)
    {
        var (area, whole) = (sprite.Area, new Vector2(sprite.Texture!.Width, sprite.Texture.Height));
        // Converts pixels to fractions of the texture: an area at (64, 0) of 64 by 64 in a 256 by
        // 256 texture runs from (0.25, 0) to (0.5, 0.25).
        var low = new Vector2(area.X, area.Y) / whole;
        var high = low + new Vector2(area.Width, area.Height) / whole;
        (uvs[0], uvs[1], uvs[2], uvs[3]) = (new(low.X, high.Y), high, low, new(high.X, low.Y));
    }

    private void Upload() => (_mesh.Vertices, _mesh.Normals, _mesh.Uvs, _mesh.Triangles) = (_vertices, _normals, _uvs, _triangles);

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        // Without parameters, Initialize never subscribed.
        if (_parameters != null && VideoSettingsManager.HasInstance)
            VideoSettingsManager.Instance.EffectDetailChanged -= Clear;
    }
}
