/*
 * Ranks the players, publishes the best three and shows them while the controls are blocked. Init
 * writes the podium to the room properties, and Enter reads it from there, so the display doesn't
 * depend on a local ranking.
 */
using Korvanth.Vashmere.Game.UI;

namespace Korvanth.Vashmere.Match;

/// <summary>Shows the three winners of a match without teams.</summary>
public sealed class PersonalWinnersState(double seconds) : TimedMatchPhase(seconds)
{
    private GameController _match = null!;
    private WinnersView _winners = null!;
    private PersonalGameStatsView _stats = null!;

    public override byte Id => MatchStates.Winners;

    public override void Bind(GameController match)
    {
        _match = match;
        _winners = match.GameHud.GetView<WinnersView>();
        _stats = match.GameHud.GetView<PersonalGameStatsView>();
    }

    public override Hashtable Init()
    {
        var published = base.Init();
        var players = PhotonNetwork.playerList;
        // The comparer puts better players higher, hence the descending order. With fewer than
        // three players the list is shorter.
        var podium = new PodiumPlayers([.. players.OrderByDescending(player => player, _match.GetPlayerComparer()).Take(3)]);
        podium.FirstPlace.AddMvp();
        published.SetFinalPlayers(players);
        published.SetWinPlayers(podium);
        published.SetFinalWinTeam(MatchResult.ForTeam(podium.FirstPlace.GetTeam()));
        return published;
    }

    public override void Enter()
    {
        base.Enter();
        _stats.Hide();
        // The blocker is registered under this object, so OnExit must remove it with the same one.
        _match.PlayerControls.AddControlsBlocker(this);
        var podium = PhotonNetwork.room!.GetWinPlayers();
        _winners.Show(podium.FirstPlace, podium.SecondPlace, podium.ThirdPlace);
        // Only first place hears the winner's music; second and third count as not having won.
        SoundManager.Instance.SetGameModeMusicFinal(hasWon: podium.FirstPlace.IsLocal);
    }

    public override void Update() { }

    protected override void OnExit() => _match.PlayerControls.RemoveControlsBlocker(this);
}
