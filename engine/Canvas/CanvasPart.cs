/*
 * Ties a component to the rectangle of its object: Joined and Release register and remove it
 * there, while Attach and Detach only make the computed layout outdated. The extensions find the
 * rectangle for any component or object.
 */
namespace Korvanth.Engine;

/// <summary>Base of components for canvases. Their object gets a <see cref="CanvasRect"/>.</summary>
public abstract class CanvasPart : Component
{
    /// <summary>
    /// The cast throws if the object has another kind of transform.
    /// </summary>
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
        /// <summary>The rectangle of the object.</summary>
        public CanvasRect CanvasRect =>
            component.Transform as CanvasRect
            ?? throw new InvalidOperationException($"{component.SceneObject} does not lie on a canvas, so it has no rectangle.");
    }

    extension(SceneObject o)
    {
        public CanvasRect CanvasRect => o.Transform.CanvasRect;
    }
}
