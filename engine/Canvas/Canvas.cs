namespace Korvanth.Engine;

/// <summary>
/// What graphics are drawn on. On the screen it always is 1080 units high; its children are drawn in tree order, the first lowest.
/// </summary>
[OnePerObject]
public sealed class Canvas : CanvasPart
{
    private bool _world;

    /// <summary>Higher ones cover lower ones. Below another canvas 0 means: drawn where it stands in the tree.</summary>
    [Field]
    public int Order { get; set; }

    /// <summary>Stands in the scene, at its own size, and gets no pointer events.</summary>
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

    /// <summary>Virtual pixels in one of its units.</summary>
    public float Scale => World ? 1 : CanvasWorld.Current.Scale;

    /// <summary>It is drawn by itself, not as a part of the canvas above.</summary>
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
