using Korvanth.Vashmere.Match;
using Korvanth.Vashmere.Player;

namespace Korvanth.Vashmere.Markers;

/// <summary>
/// Player names: teammates' names always show, also through walls. Enemies' names only show while the player aims at them, and without
/// health.
/// </summary>
public sealed class PlayerMarkerPresenter : MarkerPresenter<PlayerMarkerView, PlayerMarkerTrigger>
{
    private const float SeenAlpha = 0.84f;
    private const float HiddenAlpha = 0.4f;

    /// <summary>Metres in which a spectator sees the health of all players.</summary>
    private const float SpectatorDistance = 30;

    // Seconds from aiming at an enemy until the name appears, and from looking away until it disappears.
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

    /// <param name="isNear">Only for spectators: the player is close.</param>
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
