using System.Collections.Concurrent;
using System.Runtime.CompilerServices;
using System.Security.Cryptography;
using System.Text;

namespace Korvanth.Workshop.Items;

/// <summary>
/// Creates textures at once and draws their pixels later in background threads. The newest page comes first, because the player is looking
/// at it. The pictures of a page keep their order. Those of the menu wait while a match is loading. Clients without a window, such as bots,
/// only draw textures whose pixels are read.
/// </summary>
internal sealed class LatePictures
{
    private const int MostWorkers = 3;

    private static readonly PerApp<LatePictures> _current = new(() => new LatePictures());

    public static LatePictures Current => _current.Value;

    private readonly ConcurrentStack<(Action Paint, bool IsForMatch)> _wanted = [];
    private readonly List<Action> _page = [];
    private readonly ConditionalWeakTable<Texture, object?> _unseen = [];
    private readonly ConditionalWeakTable<Texture, object?> _unfinished = [];
    private readonly App _app = App.Current;
    private int _workers;

    /// <summary>Draws all textures that were loaded. Returns true if all of them have their pixels.</summary>
    public bool Finish()
    {
        foreach (var (texture, _) in _unseen.ToArray())
            texture.Want();
        return !_unfinished.Any();
    }

    /// <summary>Whether the texture has been requested but does not have its pixels yet.</summary>
    public bool IsUnfinished(Texture texture) => _unfinished.TryGetValue(texture, out _);

    /// <param name="isPicture">It comes from a file, so its pixels need not stay in memory. Otherwise it is painted for a surface.</param>
    /// <param name="paint">Returns the pixels in RGBA format, the bottom row first.</param>
    /// <param name="isUrgent">It takes a few milliseconds and fills the screen. It does not wait until the workers have built a map.</param>
    public Texture Make(int width, int height, bool isPicture, Func<byte[]> paint, bool isUrgent = false)
    {
        var texture = new Texture(width, height, made => Ask(made, paint, isPicture, isUrgent)) { Repeats = !isPicture, HasMipmaps = true };
        if (_app.Options.Headless)
            _unseen.Add(texture, null);
        else
            texture.Want();
        return texture;
    }

    /// <summary>A picture that is drawn once and then stored on disk.</summary>
    /// <param name="name">The name of the file.</param>
    /// <param name="recipe">Returns everything that the picture depends on. If this has changed, the picture is drawn again.</param>
    /// <param name="paint">Returns the pixels in RGBA format, the bottom row first.</param>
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

    private void Ask(Texture texture, Func<byte[]> paint, bool isPicture, bool isUrgent)
    {
        _unseen.Remove(texture);
        _unfinished.Add(texture, null);
        if (isUrgent)
            Task.Run(() => Run(Draw));
        else
            Ask(Draw);

        void Draw()
        {
            try
            {
                var painted = paint();
                _app.Post(() => texture.Fill(painted, isPicture ? paint : null));
            }
            finally
            {
                _app.Post(() => _unfinished.Remove(texture));
            }
        }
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

    /// <summary>Everything that was requested within one frame belongs to the same page.</summary>
    private void TurnPage()
    {
        var isForMatch = Screen.IsLoading;
        lock (_page)
        {
            _page.Reverse();
            _wanted.PushRange([.. _page.Select(paint => (paint, isForMatch))]);
            _page.Clear();
        }
        for (var i = 0; i < MostWorkers; i++)
            StartWorker();
    }

    private void StartWorker()
    {
        if (Interlocked.Increment(ref _workers) <= MostWorkers)
            PaintNext();
        else
            Interlocked.Decrement(ref _workers);
    }

    private void PaintNext()
    {
        if (Screen.IsLoading && _wanted.TryPeek(out var next) && !next.IsForMatch)
            _app.Post(PaintNext);
        else
            Workers.Run(PaintOne);
    }

    /// <summary>Draws a single picture, because other clients may wait for the same workers.</summary>
    private void PaintOne()
    {
        if (_app.IsQuitting)
            _wanted.Clear();
        if (_wanted.TryPop(out var next))
            Run(next.Paint);
        Interlocked.Decrement(ref _workers);
        if (!_wanted.IsEmpty)
            StartWorker();
    }

    private static void Run(Action paint)
    {
        try
        {
            paint();
        }
        catch (Exception failure)
        {
            EngineLog.Exception(failure, "a picture of an item");
        }
    }
}
