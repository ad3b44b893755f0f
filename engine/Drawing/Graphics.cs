using Korvanth.Engine.Drawing;

namespace Korvanth.Engine;

/// <summary>Draws pictures into pictures.</summary>
public static class Graphics
{
    /// <summary>Stretches a picture over a target, through one pass of a material's shader if there is one. Does nothing without a graphics device.</summary>
    public static void Draw(Texture source, RenderTarget target, Material? material = null, int pass = 0) =>
        DrawnWorld.Current.Device?.Stretch(source, target, material, pass);
}
