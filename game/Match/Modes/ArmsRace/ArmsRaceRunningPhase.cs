/*
 * Spawns the local player on entry and then compares the players' levels with the length of the
 * ladder.
 */
using Korvanth.Vashmere.Game.UI;

namespace Korvanth.Vashmere.Match.ArmsRace;

/// <summary>The match, until a player has finished with the last weapon.</summary>
public sealed class ArmsRaceRunningPhase : GameStateHandler
{
    private ArmsRaceController _match = null!;

    public override byte Id => MatchStates.Playing;

    public override void Bind(GameController match) => _match = (ArmsRaceController)match;

    protected override void OnEnter()
    {
        _match.SpawnPlayer();
        if (PhaseClock.StartedRecently)
            _match.GameHud.GetView<MatchStateView>().ShowMatchStarted();
    }

    /// <summary>
    /// With 10 weapons, level 9 still plays and level 10 ends the phase.
    /// </summary>
    public override bool IsFinished() => PhotonNetwork.playerList.Any(player => player.GetLevel() == _match.Ladder.Length);
}
