/*
 * Turns what an app draws into a PNG file, in three variants: the whole screen, the part covered
 * by a canvas rectangle, or the view of one camera. Each variant only supplies a function that
 * draws and returns a Texture. The shared Draw runs it on the graphics device inside the scope of
 * the app, encodes the result and writes the file. Without a device nothing is drawn or written
 * and the result is false.
 */
using Korvanth.Engine.Drawing;

namespace Korvanth.Engine;

/// <summary>Saves screenshots of a client, with or without a window.</summary>
public static class AppPictures
{
    /// <summary>Saves the whole screen as a PNG file.</summary>
    /// <returns>Returns false without graphics.</returns>
    public static bool SavePicture(this App app, string file) =>
        Draw(
            app,
            drawer =>
            {
                drawer.DrawFrame();
                return Screen.Capture();
            },
            file
        );

    /// <summary>Saves a part of a canvas, with everything in front and behind.</summary>
    public static bool SavePicture(this App app, string file, CanvasRect part) =>
        Draw(
            app,
            drawer =>
            {
                drawer.DrawFrame();
                var whole = Screen.Capture();
                var corners = part.WorldCorners;
                // Rounds outwards, so that partly covered pixels are kept: from 10.4 to 20.2, left
                // is 10 and width is 21 - 10 = 11. The clamps keep at least one pixel inside the
                // screen, even for a rectangle beside it.
                int left = Math.Clamp((int)corners[0].X, 0, whole.Width - 1),
                    bottom = Math.Clamp((int)corners[0].Y, 0, whole.Height - 1),
                    width = Math.Clamp((int)MathF.Ceiling(corners[2].X) - left, 1, whole.Width - left),
                    height = Math.Clamp((int)MathF.Ceiling(corners[2].Y) - bottom, 1, whole.Height - bottom);
                var cut = new byte[width * height * 4];
                for (int y = 0; y < height; y++)
                    whole.Rgba.AsSpan(((bottom + y) * whole.Width + left) * 4, width * 4).CopyTo(cut.AsSpan(y * width * 4));
                return new Texture(width, height, cut);
            },
            file
        );

    /// <summary>Saves the picture of a camera without canvases.</summary>
    public static bool SavePicture(this App app, string file, Camera camera, int width, int height) =>
        Draw(
            app,
            drawer =>
            {
                var before = camera.Target;
                // Kept in a variable, as the camera gets its earlier target back before the pixels
                // are read.
                var target = camera.Target = RenderTarget.Get(width, height, true);
                drawer.DrawAlone(camera);
                camera.Target = before;
                var picture = new Texture(width, height);
                target.ReadPixels(picture);
                target.Release();
                return picture;
            },
            file
        );

    private static bool Draw(App app, Func<FrameDrawer, Texture> draw, string file)
    {
        if (GraphicsDevice.Any is not { } device)
            return false;
        device.Run(() =>
        {
            using var _ = app.Enter();
            DrawnWorld.Current.With(device, drawer => File.WriteAllBytes(file, draw(drawer).EncodePng()));
            device.Sweep();
        });
        return true;
    }
}
