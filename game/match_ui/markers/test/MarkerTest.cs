namespace Korvanth.Vashmere.Markers;

/// <summary>Shows a player's name for a test object without a match.</summary>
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
