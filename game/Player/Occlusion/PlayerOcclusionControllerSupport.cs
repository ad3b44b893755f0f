/*
 * Switches a player's occlusion with the stages of their life. Setup initialises the occludee, a
 * team assignment turns its tests off, and instantiation enables occlusion and chooses by view
 * mode whether to test. Later changes of the view mode repeat that choice, and a release resets
 * the occlusion.
 */
using Korvanth.Vashmere.Occlusion.Dynamic;

namespace Korvanth.Vashmere.Player;

/// <summary>Tests a player's visibility while the whole character is shown. The first-person view is always visible.</summary>
public sealed class PlayerOcclusionControllerSupport : Controller
{
    private PlayerOcclusionController _occludee = null!;

    public override void Setup()
    {
        base.Setup();
        _occludee = this.GetRequireComponent<PlayerOcclusionController>();
        _occludee.Init();
    }

    public override void OnTeamAssigned(Team team)
    {
        base.OnTeamAssigned(team);
        _occludee.OcclusionEnabled = false;
    }

    public override void OnInstantiated()
    {
        base.OnInstantiated();
        _occludee.EnableOcclusion(now: !IsMine);
        UpdateTracking();
    }

    public override void OnViewModeChanged(ViewMode viewMode)
    {
        base.OnViewModeChanged(viewMode);
        // An earlier change needs no action, because OnInstantiated calls UpdateTracking itself.
        if (IsInstantiated)
            UpdateTracking();
    }

    public override void OnReleased()
    {
        base.OnReleased();
        _occludee.ResetOcclusion();
    }

    private void UpdateTracking()
    {
        // Clients without a camera don't hide players.
        _occludee.OcclusionEnabled = ViewMode == ViewMode.TPS && OcclusionControl.Instance.IsInitialized;
        // The tests can stop while the player is hidden, so the player has to be shown explicitly.
        if (!_occludee.OcclusionEnabled)
            _occludee.SetVisible(true);
    }
}
