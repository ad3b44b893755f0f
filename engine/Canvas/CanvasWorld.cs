namespace Korvanth.Engine;

/// <summary>What all canvases of one client share: the screen in their units, and which state of the layout is the newest.</summary>
internal sealed class CanvasWorld
{
    /// <summary>Every screen canvas is that high, whatever the screen.</summary>
    public const float CanvasHeight = 1080;

    private static readonly PerApp<CanvasWorld> _current = new(() => new CanvasWorld());

    public static CanvasWorld Current => _current.Value;

    /// <summary>Raised by whatever may move or resize a rectangle; sizes and places computed for an older one are computed anew when read.</summary>
    public long Version;

    public readonly List<Canvas> Canvases = [];
    public readonly List<Control> Controls = [];
    public readonly List<ScrollArea> Scrolling = [];

    private CanvasWorld()
    {
        Measure();
        Screen.Resized += Measure;
    }

    /// <summary>Virtual pixels in a canvas unit.</summary>
    public float Scale { get; private set; }

    public Vector2 CanvasSize { get; private set; }

    private void Measure()
    {
        Scale = Screen.Height / CanvasHeight;
        CanvasSize = new(Screen.Width / Scale, CanvasHeight);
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
        // A callback may fill a list, which changes the layout again. It is correct before it is drawn.
        const int tries = 8;
        bool changed = true;
        for (int k = 0; k < tries && changed; k++)
        {
            changed = false;
            for (int i = 0; i < Scrolling.Count; i++)
                changed |= Scrolling[i].Settle();
        }
    }

    /// <summary>Canvases that are drawn by themselves, the lowest first.</summary>
    public void Sort()
    {
        // Few, and nearly always in order already; a stable sort keeps equal ones in order of appearance.
        for (int i = 1; i < Canvases.Count; i++)
        for (int k = i; k > 0 && Canvases[k].Order < Canvases[k - 1].Order; k--)
            (Canvases[k], Canvases[k - 1]) = (Canvases[k - 1], Canvases[k]);
    }
}
