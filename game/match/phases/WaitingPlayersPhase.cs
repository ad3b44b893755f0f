/*
 * Checks the player list every half second and ends once the Tr and Ct counts are both above zero;
 * two players on the same side keep it waiting.
 */
namespace Korvanth.Vashmere.Match;

/// <summary>Nothing begins before both sides have somebody.</summary>
public sealed class WaitingPlayersPhase : GameStateHandler
{
    public override byte Id => 10;
    public override object UpdateInterval { get; } = new WaitSeconds(0.5f);

    public override void Bind(GameController match) { }

    public override bool IsFinished()
    {
        var players = PhotonNetwork.playerList;
        return players.GetTrPlayersCount() > 0 && players.GetCtPlayersCount() > 0;
    }

    protected override void OnExit() => PhotonNetwork.FetchServerTimestamp();
}
