/*
 * Setup adds the player's trigger, OnInstantiated registers it for other players, and OnReleased
 * undoes this and clears the aim state, leaving the trigger ready for another OnInstantiated.
 */
namespace Korvanth.Vashmere.Markers;

/// <summary>Shows a player's name plate while they are in the match. The local player has none.</summary>
public sealed class PlayerMarkerController : Player.Controller
{
    private PlayerMarkerTrigger _trigger = null!;
    private bool _isRegistered;

    public override void Setup()
    {
        base.Setup();
        _trigger = AddComponent<PlayerMarkerTrigger>();
        _trigger.OnPreInitialize();
    }

    public override void OnInstantiated()
    {
        base.OnInstantiated();
        // Remembered so that OnReleased only unregisters a trigger that was really registered,
        // which the local player's never is.
        _isRegistered = !IsMine && MarkerControls.IsReady;
        if (_isRegistered)
            MarkerControls.Instance!.Register(_trigger);
    }

    public override void OnReleased()
    {
        base.OnReleased();
        if (_isRegistered && MarkerControls.IsReady)
            MarkerControls.Instance!.Unregister(_trigger);
        _isRegistered = false;
        _trigger.ResetState();
    }
}
