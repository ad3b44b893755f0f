using Korvanth.Engine.Drawing;

namespace Korvanth.Engine;

/// <summary>Outlines some renderers through walls, each in its <c>_OutlineColor</c>. Lies on the camera whose picture it changes.</summary>
public sealed class OutlineEffect : Component
{
    public List<Renderer> Renderers { get; } = [];

    /// <summary>In pixels of a picture 720 high.</summary>
    [Field]
    public float Thickness { get; set; } = 2;

    [Field]
    public Color DefaultColor { get; set; } = Color.White;

    internal override void Attach() => DrawnWorld.Current.Outlines.Add(this);

    internal override void Detach() => DrawnWorld.Current.Outlines.Remove(this);
}
