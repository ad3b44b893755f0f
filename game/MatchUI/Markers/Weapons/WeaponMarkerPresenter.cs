/*
 * Copies the state of a dropped weapon into its marker. The highlight and the drop time have to be
 * set before SetObjectDistance, which uses them for the size and the fade after a drop.
 */
namespace Korvanth.Vashmere.Markers;

/// <summary>Updates the markers of dropped weapons.</summary>
public sealed class WeaponMarkerPresenter : MarkerPresenter<WeaponMarkerView, WeaponMarkerTrigger>
{
    protected override void Present(WeaponMarkerView view, WeaponMarkerTrigger trigger, Vector3 screenPosition)
    {
        view.SetArrowVisible(trigger.IsPickable());
        view.SetHighlighted(trigger.IsHighlighted());
        view.SetWeapon(trigger.DropController.WeaponParameters, trigger.DropController.SkinId);
        view.DropTime = trigger.DropTime;
        view.SetScreenPosition(screenPosition);
        view.SetObjectDistance(DistanceTo(trigger, trigger.Transform.Position));
    }
}
