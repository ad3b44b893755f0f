using System.Collections.Concurrent;
using System.Runtime.CompilerServices;
using System.Security.Cryptography;
using System.Text;

namespace Korvanth.Workshop.Items;

/// <summary>
/// Textures that are there at once and get their pixels a little later, from workers. The latest page comes first, because that is what the
/// player looks at; on a page, pictures come in the order in which they were asked for. A client without a window, such as a bot, has only
/// those painted that something reads.
/// </summary>
internal sealed class LatePictures
{
    private const int MostWorkers = 3;

    private static readonly PerApp<LatePictures> _current = new(() => new LatePictures());

    public static LatePictures Current => _current.Value;

    private readonly ConcurrentStack<Action> _wanted = [];
    private readonly List<Action> _page = [];
    private readonly ConditionalWeakTable<Texture, object?> _unseen = [];
    private readonly App _app = App.Current;
    private int _workers;
    private int _missing;

    /// <summary>Has everything painted that was loaded. True when all of it is there.</summary>
    public bool Finish()
    {
        foreach (var (texture, _) in _unseen.ToArray())
            texture.Want();
        return _missing == 0;
    }

    /// <param name="paint">red, green, blue, alpha; the bottom row first</param>
    public Texture Make(int width, int height, bool isPicture, Func<byte[]> paint)
    {
        var texture = new Texture(width, height, made => Ask(made, paint)) { Repeats = !isPicture, HasMipmaps = true };
        if (_app.Options.Headless)
            _unseen.Add(texture, null);
        else
            texture.Want();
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

    private void Ask(Texture texture, Func<byte[]> paint)
    {
        _unseen.Remove(texture);
        Interlocked.Increment(ref _missing);
        Ask(() =>
        {
            try
            {
                var painted = paint();
                _app.Post(() => texture.Fill(painted));
            }
            finally
            {
                _app.Post(() => Interlocked.Decrement(ref _missing));
            }
        });
    }

    private void Ask(Action paint)
    {
        lock (_page)
        {
            _page.Add(paint);
            if (_page.Count == 1)
                _app.Post(TurnPage);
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
            Workers.Run(PaintOne);
        else
            Interlocked.Decrement(ref _workers);
    }

    /// <summary>One at a time, because other clients may wait for the same workers.</summary>
    private void PaintOne()
    {
        if (_app.IsQuitting)
            _wanted.Clear();
        if (_wanted.TryPop(out var paint))
            try
            {
                paint();
            }
            catch (Exception failure)
            {
                EngineLog.Exception(failure, "a picture of an item");
            }
        Interlocked.Decrement(ref _workers);
        if (!_wanted.IsEmpty)
            StartWorker();
    }
}
