namespace Korvanth.Engine;

/// <summary>Displays graphics. A canvas on the screen is at least 1920 units wide and 1080 high. Its children are drawn in tree order.</summary>
[OnePerObject]
public sealed class Canvas : CanvasPart
{
    private bool _world;

    /// <summary>Canvases with a higher value are drawn on top. 0 below another canvas keeps the place in the tree.</summary>
    [Field]
    public int Order { get; set; }

    /// <summary>The canvas is an object in the scene with its own size, and receives no pointer events.</summary>
    [Field]
    public bool World
    {
        get => _world;
        set
        {
            _world = value;
            CanvasRect.LayoutChanged();
        }
    }

    /// <summary>It fills the screen and lets nothing through: while it is there, nothing below it is drawn.</summary>
    [Field]
    public bool HidesAll { get; set; }

    /// <summary>The player waits for something that is being computed. The window only shows the progress, to leave the processor to that work.</summary>
    [Field]
    public bool IsLoading { get; set; }

    /// <summary>Virtual pixels in one of its units.</summary>
    public float Scale => World ? 1 : CanvasWorld.Current.Scale;

    /// <summary>The canvas is drawn separately, not as a part of its parent.</summary>
    internal bool IsOnItsOwn => Order != 0 || CanvasRect.Above is null;

    internal override void Attach()
    {
        base.Attach();
        CanvasWorld.Current.Canvases.Add(this);
    }

    internal override void Detach()
    {
        base.Detach();
        CanvasWorld.Current.Canvases.Remove(this);
    }
}
