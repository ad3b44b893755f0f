using Korvanth.Engine.Drawing;

namespace Korvanth.Engine;

/// <summary>Draws outlines of renderers through walls, each in its <c>_OutlineColor</c>. Add it to a camera.</summary>
public sealed class OutlineEffect : Component
{
    public List<Renderer> Renderers { get; } = [];

    /// <summary>In pixels, for a screen height of 720.</summary>
    [Field]
    public float Thickness { get; set; } = 2;

    [Field]
    public Color DefaultColor { get; set; } = Color.White;

    internal override void Attach() => DrawnWorld.Current.Outlines.Add(this);

    internal override void Detach() => DrawnWorld.Current.Outlines.Remove(this);
}
