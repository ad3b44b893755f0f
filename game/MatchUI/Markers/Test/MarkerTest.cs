/*
 * Prepares the occlusion of the test object before its name plate trigger, then registers the
 * trigger with MarkerControls, whose instance has to exist by then.
 */
namespace Korvanth.Vashmere.Markers;

/// <summary>A test object with a player's name plate.</summary>
public sealed class MarkerTest : Component
{
    protected override void OnCreated()
    {
        var occludee = this.GetRequireComponent<MarkerTestOccludee>();
        occludee.Init();
        occludee.EnableOcclusion(now: true);
        var trigger = this.GetRequireComponent<PlayerMarkerTrigger>();
        trigger.OnPreInitialize();
        MarkerControls.Instance!.Register(trigger);
    }
}
