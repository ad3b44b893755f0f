namespace Korvanth.Engine;

/// <summary>
/// Shows a mesh that follows bones. All meshes of a model have the same order of bones, so that <see cref="Renderer.Mesh"/> can be replaced
/// by another level of detail.
/// </summary>
public sealed class SkinnedRenderer : Renderer
{
    public const int MaxBones = 24;

    // The distance between the joints and the surface of the body, including equipment.
    private const float Reach = 0.35f;

    /// <summary>In the order of the mesh's <see cref="Mesh.BindPoses"/>.</summary>
    [Field]
    public Transform[] Bones
    {
        get;
        set =>
            field =
                value.Length <= MaxBones
                    ? value
                    : throw new ArgumentException($"{this} has {value.Length} bones; {MaxBones} are the most that can be drawn.");
    } = [];

    private readonly Vector4[] _rows = new Vector4[MaxBones * 3];
    private int _rowsFrame = -1;

    /// <summary>The current matrix of each bone, from the mesh to the world.</summary>
    internal ReadOnlySpan<Vector4> Rows(int frame)
    {
        if (_rowsFrame != frame)
        {
            _rowsFrame = frame;
            var binds = Mesh?.BindPoses ?? [];
            for (int i = 0; i < Bones.Length; i++)
            {
                var place = Bones[i].WorldMatrix;
                Drawing.Rows.Write(i < binds.Length ? binds[i] * place : place, _rows.AsSpan(i * 3, 3));
            }
        }
        return _rows.AsSpan(0, Bones.Length * 3);
    }

    public override Box Bounds
    {
        get
        {
            if (Bones.Length == 0)
                return Mesh == null ? new(Transform.Position, Vector3.Zero) : Moved(Mesh.Bounds, Transform.WorldMatrix);
            Vector3 low = new(float.MaxValue),
                high = new(float.MinValue);
            foreach (var bone in Bones)
            {
                var at = bone.Position;
                (low, high) = (Vector3.Min(low, at), Vector3.Max(high, at));
            }
            return Box.Between(low - new Vector3(Reach), high + new Vector3(Reach));
        }
    }
}
