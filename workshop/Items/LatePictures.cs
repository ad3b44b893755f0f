using System.Collections.Concurrent;
using System.Security.Cryptography;
using System.Text;

namespace Korvanth.Workshop.Items;

/// <summary>
/// Textures that are there at once and get their pixels a little later, from workers. The latest page comes first, because that is what the
/// player looks at; on a page, pictures come in the order in which they were asked for.
/// </summary>
internal sealed class LatePictures
{
    private const int MostWorkers = 3;

    private static readonly PerApp<LatePictures> _current = new(() => new LatePictures());

    public static LatePictures Current => _current.Value;

    private readonly ConcurrentStack<Action> _wanted = [];
    private readonly List<Action> _page = [];
    private int _workers;
    private int _missing;

    /// <summary>How many still have no pixels.</summary>
    public int Missing => _missing;

    /// <param name="paint">red, green, blue, alpha; the bottom row first</param>
    public Texture Make(int width, int height, bool isPicture, Func<byte[]> paint)
    {
        var pixels = new byte[width * height * 4];
        var texture = new Texture(width, height, pixels) { Repeats = !isPicture, HasMipmaps = true };
        var app = App.Current;
        Interlocked.Increment(ref _missing);
        Ask(() =>
        {
            try
            {
                var painted = paint();
                app.Post(() =>
                {
                    painted.CopyTo(pixels, 0);
                    texture.Apply();
                });
            }
            finally
            {
                app.Post(() => Interlocked.Decrement(ref _missing));
            }
        });
        return texture;
    }

    /// <summary>A picture that is painted once and then kept on the disk.</summary>
    /// <param name="name">of its file</param>
    /// <param name="recipe">everything that it depends on; when that changes, it is painted anew</param>
    /// <param name="paint">red, green, blue, alpha; the bottom row first</param>
    public Texture Keep(string name, Func<string> recipe, int width, int height, Func<byte[]> paint) =>
        Make(
            width,
            height,
            isPicture: true,
            () =>
            {
                var key = SHA256.HashData(Encoding.UTF8.GetBytes(recipe())).AsSpan(0, 8);
                return KeptPixels.Get($"{name}-{width}-{Convert.ToHexStringLower(key)}", width * height * 4, paint);
            }
        );

    private void Ask(Action paint)
    {
        lock (_page)
        {
            _page.Add(paint);
            if (_page.Count == 1)
                App.Current.Post(TurnPage);
        }
    }

    /// <summary>All that was asked for in one frame belongs together.</summary>
    private void TurnPage()
    {
        lock (_page)
        {
            _page.Reverse();
            _wanted.PushRange([.. _page]);
            _page.Clear();
        }
        for (var i = 0; i < MostWorkers; i++)
            StartWorker();
    }

    private void StartWorker()
    {
        if (Interlocked.Increment(ref _workers) <= MostWorkers)
            Task.Run(Work);
        else
            Interlocked.Decrement(ref _workers);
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
        // Something may have come after the last look, when all workers still seemed to be there.
        if (!_wanted.IsEmpty)
            StartWorker();
    }
}
