/*
 * Sorts the room's players with the caller's comparer and fills up to six pooled views, coloured
 * by team and optionally marking each team's leader. The pool is created at the first Refresh and
 * kept for later ones.
 */
using Korvanth.Vashmere.Match;
using Korvanth.Vashmere.UI;

namespace Korvanth.Vashmere.Game.UI;

/// <summary>Shows the six best players from the left.</summary>
public sealed class PersonalLeaderBoardView : View
{
    private const int MaxPlayers = 6;

    [Field]
    private Color _trColor;

    [Field]
    private Color _ctColor;

    [Field]
    private PersonalLeaderBoardPlayerView _playerViewTemplate = null!;

    private ViewPool<PersonalLeaderBoardPlayerView>? _pool;

    public void Refresh(bool showScores, bool showLeaders, IComparer<PhotonPlayer> comparer)
    {
        var players = PhotonNetwork.playerList.OrderByDescending(player => player, comparer).ToArray();
        var (trLeader, ctLeader) = showLeaders ? (FindLeader(players, Team.Tr), FindLeader(players, Team.Ct)) : (null, null);
        _pool ??= new ViewPool<PersonalLeaderBoardPlayerView>(_playerViewTemplate, MaxPlayers);
        // With 10 players, 6 views are taken and Zip ignores the last 4 players; a leader among
        // those is not marked.
        foreach (var (view, player) in _pool.GetMany(Math.Min(MaxPlayers, players.Length)).Zip(players))
            view.Refresh(player, player.GetTeam() == Team.Ct ? _ctColor : _trColor, showScores, player == trLeader || player == ctLeader);
    }

    /// <summary>
    /// Relies on the descending order: the first match is the team's best. A team without a score
    /// above 0 has no leader.
    /// </summary>
    private static PhotonPlayer? FindLeader(PhotonPlayer[] ordered, Team team) =>
        Array.Find(ordered, player => player.GetTeam() == team && player.GetScore() > 0);
}
