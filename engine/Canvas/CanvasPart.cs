namespace Korvanth.Engine;

/// <summary>A component that only makes sense on a canvas: its object gets a rectangle.</summary>
public abstract class CanvasPart : Component
{
    public CanvasRect CanvasRect => (CanvasRect)Transform;

    internal override void Joined() => CanvasRect.Know(this, true);

    internal override void Attach() => CanvasRect.LayoutChanged();

    internal override void Detach() => CanvasRect.LayoutChanged();

    internal override void Release() => CanvasRect.Know(this, false);
}

public static class CanvasParts
{
    extension(Component component)
    {
        /// <summary>The rectangle of an object that lies on a canvas.</summary>
        public CanvasRect CanvasRect =>
            component.Transform as CanvasRect
            ?? throw new InvalidOperationException($"{component.SceneObject} does not lie on a canvas, so it has no rectangle.");
    }

    extension(SceneObject o)
    {
        public CanvasRect CanvasRect => o.Transform.CanvasRect;
    }
}
