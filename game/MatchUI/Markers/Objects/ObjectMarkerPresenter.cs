/*
 * Moves a marker to the screen edge or within the margin, then away from others, and finally
 * passes position and distance to the view, whose curves SetVisuals has already set.
 */
namespace Korvanth.Vashmere.Markers;

/// <summary>Updates the markers of places in the level. They stay inside the screen.</summary>
public sealed class ObjectMarkerPresenter : MarkerPresenter<ObjectMarkerView, ObjectMarkerTrigger>
{
    protected override void Present(ObjectMarkerView view, ObjectMarkerTrigger trigger, Vector3 screenPosition)
    {
        var controls = MarkerControls.Instance!;
        view.SetVisuals(trigger.Visuals);
        if (trigger.ShowOnScreenEdge)
        {
            controls.ProjectToScreenEdge(ref screenPosition, trigger.GetScreenPoint());
            controls.ClampToMargin(ref screenPosition);
            view.PointTo(controls.FromCenter(screenPosition));
        }
        else
        {
            controls.ClampToMargin(ref screenPosition);
            view.PointTo(null);
        }
        // LastHeight still holds the previous frame's height here, because only SetScreenPosition
        // below overwrites it.
        controls.KeepApart(ref screenPosition, view.LastHeight);
        view.SetScreenPosition(screenPosition);
        view.SetObjectDistance(DistanceTo(trigger, trigger.Transform.Position));
    }
}
