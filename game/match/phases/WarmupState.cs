/*
 * Runs for a given time and on exit resets the local player's kills, assists, deaths and score;
 * since each client does so for its own player, everybody starts from zero.
 */
namespace Korvanth.Vashmere.Match;

/// <summary>Everybody may shoot and be shot, and nothing of it counts afterwards.</summary>
public sealed class WarmupState(double seconds) : TimedMatchPhase(seconds)
{
    private GameController _match = null!;

    public override byte Id => 11;
    protected override float WaitInterval => 0.05f;

    public override void Bind(GameController match) => _match = match;

    protected override void OnExit()
    {
        var player = _match.GetLocalPlayer();
        player.ResetKills();
        player.ResetAssists();
        player.ResetDeaths();
        player.ResetScore();
        PhotonNetwork.FetchServerTimestamp();
    }
}
