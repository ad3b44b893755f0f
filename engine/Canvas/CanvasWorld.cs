namespace Korvanth.Engine;

/// <summary>The data that all canvases of a client share: the size of the screen and the version of the layout.</summary>
internal sealed class CanvasWorld
{
    /// <summary>
    /// The least size of a canvas on the screen in units, independent of the resolution. Pages are made for it. Screens of another shape
    /// have more room.
    /// </summary>
    private static readonly Vector2 _leastSize = new(1920, 1080);

    private static readonly PerApp<CanvasWorld> _current = new(() => new CanvasWorld());

    public static CanvasWorld Current => _current.Value;

    /// <summary>
    /// Increased by every change that may affect a rectangle. Older sizes and positions are computed again when they are read.
    /// </summary>
    public long Version;

    public readonly List<Canvas> Canvases = [];
    public readonly List<Control> Controls = [];
    public readonly List<ScrollArea> Scrolling = [];

    private CanvasWorld()
    {
        Measure();
        Screen.Resized += Measure;
    }

    /// <summary>Virtual pixels for one canvas unit.</summary>
    public float Scale { get; private set; }

    public Vector2 CanvasSize { get; private set; }

    private void Measure()
    {
        var screen = new Vector2(Screen.Width, Screen.Height);
        Scale = Math.Min(screen.X / _leastSize.X, screen.Y / _leastSize.Y);
        CanvasSize = screen / Scale;
        Version++;
    }

    public static void Begin(App app)
    {
        var world = Current;
        var pointing = new Pointing(world);
        Drawing.DrawnWorld.Current.Canvases = new CanvasPainting(world);
        app.On(
            Stage.PointerAndText,
            () =>
            {
                Focus.Edited?.ReadKeys();
                pointing.Run();
            }
        );
        app.On(Stage.Layout, world.LayOut);
    }

    private void LayOut()
    {
        for (int i = 0; i < Controls.Count; i++)
            Controls[i].Refresh();
        foreach (var area in Scrolling)
            area.Glide();
        // Callbacks may change the layout again. This limits the number of updates before it is drawn.
        const int tries = 8;
        bool changed = true;
        for (int k = 0; k < tries && changed; k++)
        {
            changed = false;
            for (int i = 0; i < Scrolling.Count; i++)
                changed |= Scrolling[i].Settle();
        }
    }

    /// <summary>Returns the separately drawn canvases, the lowest first.</summary>
    public void Sort()
    {
        // There are few canvases, and they are nearly always sorted. A stable sort keeps the order of equal ones.
        for (int i = 1; i < Canvases.Count; i++)
        for (int k = i; k > 0 && Canvases[k].Order < Canvases[k - 1].Order; k--)
            (Canvases[k], Canvases[k - 1]) = (Canvases[k - 1], Canvases[k]);
    }
}
