using Korvanth.Engine.Drawing;

namespace Korvanth.Engine;

/// <summary>Draws textures to render targets.</summary>
public static class Graphics
{
    /// <summary>
    /// Draws a texture to a target, optionally with one pass of a material's shader. Does nothing without a graphics device.
    /// </summary>
    public static void Draw(Texture source, RenderTarget target, Material? material = null, int pass = 0) =>
        DrawnWorld.Current.Device?.Stretch(source, target, material, pass);
}
