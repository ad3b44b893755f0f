using Korvanth.Engine.Drawing;

namespace Korvanth.Engine;

/// <summary>Saves what a client shows, whether or not it has a window.</summary>
public static class AppPictures
{
    /// <summary>Its whole picture, as a PNG file.</summary>
    /// <returns>False where nothing can be drawn.</returns>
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

    /// <summary>What a camera sees, without canvases.</summary>
    public static bool SavePicture(this App app, string file, Camera camera, int width, int height) =>
        Draw(
            app,
            drawer =>
            {
                var before = camera.Target;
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
