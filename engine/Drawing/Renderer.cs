using Korvanth.Engine.Drawing;

namespace Korvanth.Engine;

/// <summary>Shows a mesh at the position of its object.</summary>
public abstract class Renderer : Component
{
    internal Properties? Overrides;

    /// <summary>The index in the list of renderers.</summary>
    internal int ListIndex = -1;

    /// <summary>The light at the object.</summary>
    internal ProbeReading Light => field ??= new();

    /// <summary>One for each part of the mesh. The last one is used for all remaining parts.</summary>
    [Field]
    public Material[] Materials { get; set; } = [];

    /// <summary>The first material. Setting it replaces all others.</summary>
    public Material? Material
    {
        get => Materials.Length > 0 ? Materials[0] : null;
        set => Materials = value == null ? [] : [value];
    }

    [Field]
    public Mesh? Mesh { get; set; }

    /// <summary>A simplified mesh for shadows and for greater distances, which are shorter on slow computers.</summary>
    [Field]
    public Mesh? CoarseMesh { get; set; }

    [Field]
    public bool CastsShadow { get; set; } = true;

    /// <summary>In world space.</summary>
    public abstract Box Bounds { get; }

    /// <summary>Changes a property of the material for this renderer only.</summary>
    public void SetOverride(string property, Color value) => SetOverride(property, new Vector4(value.R, value.G, value.B, value.A));

    public void SetOverride(string property, Vector4 value) => (Overrides ??= new()).Set(Shader.Id(property), value);

    internal override void Attach() => DrawnWorld.Current.Add(this);

    internal override void Detach() => DrawnWorld.Current.Remove(this);

    private protected static Box Moved(Box box, in Matrix4x4 by)
    {
        var half = box.Extents;
        var reach =
            Vector3.Abs(new(by.M11, by.M12, by.M13)) * half.X
            + Vector3.Abs(new(by.M21, by.M22, by.M23)) * half.Y
            + Vector3.Abs(new(by.M31, by.M32, by.M33)) * half.Z;
        return new(Vector3.Transform(box.Center, by), reach * 2);
    }
}
