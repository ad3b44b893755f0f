namespace Korvanth.Vashmere.Match.Ranked;

/// <summary>Half-time. The teams change sides, keep their scores and start with the same money again.</summary>
/// <param name="keepTeams">True in public rooms, where the server has already moved the players.</param>
public sealed class TeamSwapState(double seconds, int startMoney, bool keepTeams) : TimedMatchPhase(seconds)
{
    public override byte Id => MatchStates.TeamSwap;
    protected override float WaitInterval => 0.1f;

    public override void Bind(GameController match) { }

    public override Hashtable Init()
    {
        var published = base.Init();
        var room = PhotonNetwork.room!;
        var (ct, tr) = (room.GetTeamPlayers(Team.Ct), room.GetTeamPlayers(Team.Tr));
        var movesPlayers = !keepTeams || room.GetGameType() != GameType.Public;
        foreach (var (players, otherSide) in new[] { (ct, Team.Tr), (tr, Team.Ct) })
        foreach (var player in players)
        {
            if (movesPlayers)
                player.SetTeam(otherSide);
            player.SetMoney(startMoney);
        }
        published.SetTeamScore(Team.Ct, room.GetTeamScore(Team.Tr));
        published.SetTeamScore(Team.Tr, room.GetTeamScore(Team.Ct));
        published.SetSwappedTeam(true);
        published.ResetTeamLosses();
        return published;
    }

    /// <summary>What a player has just bought or earned without a connection would otherwise replace the new amount.</summary>
    protected override void OnEnter()
    {
        if (PhotonNetwork.player.GetTeam() is Team.Ct or Team.Tr)
            PhotonNetwork.player.SetMoney(startMoney);
    }

    public override void Update() { }

    protected override void OnExit() => PhotonNetwork.FetchServerTimestamp();
}
