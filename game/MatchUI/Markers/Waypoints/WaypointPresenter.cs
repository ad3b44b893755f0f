/*
 * Copies the state of a waypoint trigger into its view. The flags and the hide distance have to be
 * set before the last two calls, because SetScreenPosition reads InView and SetObjectDistance
 * reads all three.
 */
namespace Korvanth.Vashmere.Markers;

/// <summary>Updates waypoints, for modes that guide the player to a place.</summary>
public sealed class WaypointPresenter : MarkerPresenter<WaypointView, WaypointTrigger>
{
    protected override void Present(WaypointView view, WaypointTrigger trigger, Vector3 screenPosition)
    {
        view.SetText(trigger.Text);
        view.SetColor(trigger.Color);
        view.SetSymbol(trigger.Symbol);
        view.SetTextColor(trigger.TextColor);
        (view.HideDistance, view.InView, view.ShowWhenNear) = (trigger.HideDistance, trigger.IsInView, trigger.ShowWhenNear);
        view.SetScreenPosition(screenPosition);
        view.SetObjectDistance(DistanceTo(trigger, trigger.Transform.Position));
    }
}
