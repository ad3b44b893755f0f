/*
 * Reports one point for each explosion that fits the condition, listening to GrenadeManager from
 * construction until DisableTrigger.
 */
using Korvanth.Vashmere.Missions.Configuration;
using Korvanth.Vashmere.Weapons;

namespace Korvanth.Vashmere.Missions;

/// <summary>Counts the local player's grenades that explode in the right place.</summary>
public sealed class GrenadeMissionTrigger : GameMissionTrigger<GrenadeCondition>, IGrenadeDetonationListener
{
    public GrenadeMissionTrigger(GameMission gameMission, GrenadeCondition condition, Action<GameMission, int> handler)
        : base(gameMission, condition, handler) => GrenadeManager.Instance.AddDetonationListener(this);

    public override void DisableTrigger() => GrenadeManager.Instance.RemoveDetonationListener(this);

    public void OnGrenadeDetonatedEvent(GrenadeDetonatedEvent detonation)
    {
        // The pattern rejects a missing thrower as well as a remote one. The zone is tested
        // against the place of the explosion, not the place of the throw.
        if (
            detonation.thrower is { IsLocal: true }
            && Condition.Grenade.Accepts(detonation.weaponId)
            && Condition.Zone.Accepts(detonation.position)
        )
            Handle(1);
    }
}
