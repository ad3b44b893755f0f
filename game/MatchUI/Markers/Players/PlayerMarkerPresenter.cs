using Korvanth.Vashmere.Match;
using Korvanth.Vashmere.Player;

namespace Korvanth.Vashmere.Markers;

/// <summary>
/// Updates the name plates. Teammates' names are always visible, even through walls. Enemies' names are only visible while the player aims
/// at them, without health.
/// </summary>
public sealed class PlayerMarkerPresenter : MarkerPresenter<PlayerMarkerView, PlayerMarkerTrigger>
{
    private const float SeenAlpha = 0.84f;
    private const float HiddenAlpha = 0.4f;

    /// <summary>The distance up to which spectators see all players' health, in metres.</summary>
    private const float SpectatorDistance = 30;

    // The delay before a name appears after the player aims at it, and before it disappears, in seconds.
    private const float EnemyDelay = 0.07f;
    private const float EnemyLinger = 0.3f;
    private const float HealthLinger = 0.5f;

    protected override void Present(PlayerMarkerView view, PlayerMarkerTrigger trigger, Vector3 screenPosition)
    {
        var player = trigger.Player;
        var localTeam = PhotonNetwork.player.GetTeam();
        var isFriendly = localTeam == Team.Spectator || localTeam == player.Team;
        if (view.Player != player)
            Assign(view, player, isFriendly);
        var distance = DistanceTo(trigger, player.Transform.Position);
        view.SetObjectDistance(distance);
        if (isFriendly)
            ShowFriend(view, trigger, isNear: localTeam == Team.Spectator ? distance < SpectatorDistance : null);
        else if (!ShowEnemy(view, trigger))
            return;
        if (!MarkerControls.Instance!.PlaceName(ref screenPosition, view.IsInfoVisible))
            view.SetLabelAlpha(0);
        view.SetScreenPosition(screenPosition);
    }

    private static void Assign(PlayerMarkerView view, PlayerController player, bool isFriendly)
    {
        view.Player = player;
        view.SetTeam(player.Team);
        view.SetName(player.Owner!.NickName);
        view.SetKind(isFriendly ? PlayerMarkerView.Relation.Teammate : PlayerMarkerView.Relation.Enemy);
        if (!isFriendly)
            view.ClearHealth();
    }

    /// <param name="isNear">Only set for spectators.</param>
    private static void ShowFriend(PlayerMarkerView view, PlayerMarkerTrigger trigger, bool? isNear)
    {
        view.SetLabelAlpha(trigger.OcclusionState == MarkerTrigger.VisibilityState.Visible ? SeenAlpha : HiddenAlpha);
        if (trigger.AimState == MarkerAimState.Aimed || isNear == true)
        {
            view.SetInfoVisible(true);
            view.SetHealth(trigger.Player.Health);
        }
        else if (isNear == false || trigger.TimeSinceAimLost > HealthLinger)
            view.SetInfoVisible(false);
    }

    private static bool ShowEnemy(PlayerMarkerView view, PlayerMarkerTrigger trigger)
    {
        if (trigger.AimState == MarkerAimState.Aimed)
        {
            if (trigger.TimeSinceAimed > EnemyDelay)
            {
                view.ClearHealth();
                view.SetLabelVisible(true);
            }
            return true;
        }
        if (trigger.TimeSinceAimLost <= EnemyLinger)
            return true;
        view.SetLabelVisible(false);
        view.SetInfoVisible(false);
        return false;
    }
}
