using Korvanth.Engine.Drawing;

namespace Korvanth.Engine;

/// <summary>Shows a mesh where its object is.</summary>
public abstract class Renderer : Component
{
    internal Properties? Overrides;

    /// <summary>Its place in the list of what may be drawn.</summary>
    internal int ListIndex = -1;

    /// <summary>The light around it, found when it has moved.</summary>
    internal readonly ProbeReading Light = new();

    /// <summary>One for each part of the mesh; the last one serves the rest.</summary>
    [Field]
    public Material[] Materials { get; set; } = [];

    /// <summary>The first one; setting it replaces them all.</summary>
    public Material? Material
    {
        get => Materials.Length > 0 ? Materials[0] : null;
        set => Materials = value == null ? [] : [value];
    }

    [Field]
    public Mesh? Mesh { get; set; }

    /// <summary>Takes its place where nobody sees the difference: from afar, which begins sooner on slow machines, and in its shadow.</summary>
    [Field]
    public Mesh? CoarseMesh { get; set; }

    [Field]
    public bool CastsShadow { get; set; } = true;

    /// <summary>In the world.</summary>
    public abstract Box Bounds { get; }

    /// <summary>Sets a property of the material for this renderer alone.</summary>
    public void SetOverride(string property, Color value) => SetOverride(property, new Vector4(value.R, value.G, value.B, value.A));

    public void SetOverride(string property, float value) => SetOverride(property, new Vector4(value, 0, 0, 0));

    public void SetOverride(string property, Vector4 value) => (Overrides ??= new()).Set(Shader.Id(property), value);

    /// <summary>The material decides again.</summary>
    public void ClearOverrides() => Overrides = null;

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
