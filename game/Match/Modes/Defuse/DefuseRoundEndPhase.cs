/*
 * Settles a finished round and presents the outcome. Init calls Decide once and writes the winner,
 * the team score, the loser's loss count and the round result into one table. OnEnter reads the
 * winner back from the room instead of from a field, so the table must have reached the room
 * before it runs. OnExit may then hide the room from matchmaking. A mode with other winning rules
 * overrides Decide and keeps the rest.
 */
using Korvanth.Vashmere.Game.UI;
using Korvanth.Vashmere.Weapons;

namespace Korvanth.Vashmere.Match.Defuse;

/// <summary>The end of a round. The master client decides who has won, and all clients show it.</summary>
public class DefuseRoundEndPhase(double seconds) : TimedMatchPhase(seconds)
{
    /// <summary>Above this score, matchmaking sends no new players.</summary>
    private const int LastEntryScore = 5;

    private DefuseController _match = null!;
    private TeamGameStatsView _stats = null!;
    private WinnersView _winners = null!;
    /// <summary>
    /// Stays true for the life of this object, so a master client hides the room only once.
    /// </summary>
    private bool _isRoomHidden;

    public override byte Id => MatchStates.RoundEnd;

    public override void Bind(GameController match)
    {
        _match = (DefuseController)match;
        _stats = match.GameHud.GetView<TeamGameStatsView>();
        _winners = match.GameHud.GetView<WinnersView>();
    }

    public override Hashtable Init()
    {
        var published = base.Init();
        var result = Decide();
        published.IncrementTeamScore(result.Team);
        published.AddTeamLoss(result.Team.GetOpposite());
        published.SetWinTeam(result);
        published.AddRoundResult(result);
        // The MVP can be null, for example when everyone in the winning team is inactive; then
        // nobody is credited.
        result.MvpPlayer?.AddMvp();
        return published;
    }

    protected virtual RoundResult Decide()
    {
        var (players, bomb) = (PhotonNetwork.playerList, BombManager.Instance);
        // Without a planted bomb the guards win unless all of them are dead, so time running out
        // counts for them.
        if (!_match.IsBombPlanted())
            return WonByEliminations(players.IsAllDead(Team.Ct) ? Team.Tr : Team.Ct);
        // This comes before the check for deaths, so guards who die after the defusal still win
        // the round.
        if (bomb.Fuse.IsDefused)
            return new RoundResult(Team.Ct, bomb.Fuse.Defuser, MvpReason.DefusingBomb);
        if (players.IsAllDead(Team.Ct))
        {
            // A team without players has no last death, and Max would throw on an empty sequence
            // of numbers.
            if (players.GetCtPlayersCount() == 0)
                return new RoundResult(Team.Tr, null, MvpReason.None);
            var lastDeath = players.GetByTeamEnumerable(Team.Ct).Max(player => player.GetDeathTime());
            // Players killed by the explosion did not lose the round before it.
            if (!bomb.Fuse.IsDetonated() || lastDeath <= bomb.Fuse.GetDetonationTime())
                return WonByEliminations(Team.Tr);
        }
        // Reached when guards are alive or the explosion killed the last of them. With a
        // detonation at 100.0, a last death at 99.5 returns above, but one at 100.2 ends here.
        return new RoundResult(Team.Tr, bomb.Planter, MvpReason.PlantingBomb);
    }

    /// <summary>
    /// GetMvpPlayer compares tuples from left to right: 3 kills and 1 assist beat 3 kills and none.
    /// The higher actorID settles a full tie, so the result does not depend on list order.
    /// </summary>
    protected static RoundResult WonByEliminations(Team team) => new(team, GetMvpPlayer(team), MvpReason.MostEliminations);

    /// <summary>Most kills in this round, then most assists. Null if the whole team has lost the connection.</summary>
    private static PhotonPlayer? GetMvpPlayer(Team team) =>
        PhotonNetwork
            .playerList.GetByTeamEnumerable(team)
            .Where(player => !player.IsInactive)
            .MaxBy(player => (player.GetRoundKills(), player.GetRoundAssists(), player.actorID));

    protected override void OnEnter()
    {
        var room = PhotonNetwork.room!;
        var result = room.GetWinTeam();
        _winners.Show(result.Team, result.MvpPlayer, GetMvpText(result));
        _match.RoundFinished(result.Team, result.MvpPlayer, result.MvpReason);
        _match.Display.ShowTeamScores();
        _stats.ShowRoundTime(true);
        _stats.SetTimeCritical(false);
    }

    public override void Update()
    {
        base.Update();
        _stats.SetTime(GetRemainingTime());
    }

    private static string GetMvpText(RoundResult result)
    {
        if (result.MvpPlayer == null || result.MvpReason == MvpReason.None)
            return "";
        // If the time was over, it may be that nobody was killed.
        var hasOnlyWaited =
            result.MvpReason == MvpReason.MostEliminations
            && result.MvpPlayer.GetRoundKills() == 0
            && !PhotonNetwork.playerList.IsAllDead(result.Team.GetOpposite());
        // The key contains the name of the enum member, as in Defuse/MvpDefusingBomb, so renaming
        // a member also changes the text that is looked up.
        var text = hasOnlyWaited ? "Defuse/MvpNoEliminations" : $"Defuse/Mvp{result.MvpReason}";
        return TextUtils.Format(Texts.Get(text), TextUtils.CleanText(result.MvpPlayer.NickName));
    }

    protected override void OnExit()
    {
        PhotonNetwork.FetchServerTimestamp();
        var room = PhotonNetwork.room!;
        // A best score of 5 keeps the room visible, and 6 hides it.
        if (
            !PhotonNetwork.isMasterClient
            || _isRoomHidden
            || Math.Max(room.GetTeamScore(Team.Ct), room.GetTeamScore(Team.Tr)) <= LastEntryScore
        )
            return;
        room.IsVisible = false;
        _isRoomHidden = true;
    }
}
