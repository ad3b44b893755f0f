using System.Collections.Concurrent;

namespace Korvanth.Workshop.Items;

/// <summary>
/// Textures that are there at once and get their pixels a little later, from workers. What was asked for last comes first: that is
/// what the player looks at.
/// </summary>
internal sealed class LatePictures
{
    private const int MostWorkers = 3;
    private readonly ConcurrentStack<Action> _wanted = [];
    private int _workers;

    /// <param name="paint">red, green, blue, alpha; the bottom row first</param>
    public Texture Make(int width, int height, bool isPicture, Func<byte[]> paint)
    {
        var pixels = new byte[width * height * 4];
        var texture = new Texture(width, height, pixels) { Repeats = !isPicture, HasMipmaps = true };
        var app = App.Current;
        _wanted.Push(() =>
        {
            var painted = paint();
            app.Post(() =>
            {
                painted.CopyTo(pixels, 0);
                texture.Apply();
            });
        });
        if (Interlocked.Increment(ref _workers) <= MostWorkers)
            Task.Run(Work);
        else
            Interlocked.Decrement(ref _workers);
        return texture;
    }

    private void Work()
    {
        while (_wanted.TryPop(out var paint))
            try
            {
                paint();
            }
            catch (Exception failure)
            {
                EngineLog.Exception(failure, "a picture of an item");
            }
        Interlocked.Decrement(ref _workers);
    }
}
