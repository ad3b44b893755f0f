/*
 * Prepares a round and holds it back until it can begin. Init publishes the new round number, the
 * start time and the bomber, and OnEnter sets up the local client and blocks its input. Update
 * then runs the clock, reports missing rivals and, once the time is up, claims a bomb that nobody
 * has taken. IsFinished needs more than the time, so the phase can outlast its clock. OnExit
 * undoes the event handlers and the input block from OnEnter.
 */
using Korvanth.Vashmere.Game.UI;
using Korvanth.Vashmere.Matchmaking;
using Korvanth.Vashmere.Weapons;

namespace Korvanth.Vashmere.Match.Defuse;

/// <summary>The start of a round. Players stand at their spawn points and buy, and one raider gets the bomb.</summary>
public class RoundStartingState(double seconds, bool isRanked) : TimedMatchPhase(seconds)
{
    private const double TickSeconds = 5;
    /// <summary>
    /// The constant is in milliseconds. Dividing by a float keeps fractions, so 1500 would give
    /// 1.5.
    /// </summary>
    private const float ReconnectSeconds = MatchmakingManager.RankedPlayerTtl / 1000f;

    private DefuseController _match = null!;
    private TeamGameStatsView _stats = null!;
    private WinnersView _winners = null!;
    private MatchStateView _announcement = null!;
    private bool _hasClaimedBomb;
    private bool _isWaitingForRivals;

    public override byte Id => MatchStates.RoundStarting;

    public override void Bind(GameController match)
    {
        _match = (DefuseController)match;
        _stats = match.GameHud.GetView<TeamGameStatsView>();
        _winners = match.GameHud.GetView<WinnersView>();
        _announcement = match.GameHud.GetView<MatchStateView>();
    }

    public override Hashtable Init()
    {
        var published = base.Init();
        // The number before this round: 0 means that the match begins, and 1 is then published.
        var round = PhotonNetwork.room!.GetRound();
        published.SetRound(round + 1);
        published.SetRoundStartTime(PhotonNetwork.time);
        _match.RecreateRoundManagers();
        foreach (var player in PhotonNetwork.playerList)
        {
            if (round == 0)
                FirstRoundProperty.Setup(player, _match.GetStartMoney());
            player.ResetRoundAssists();
            player.ResetRoundKills();
        }
        InitBombedID(published);
        return published;
    }

    /// <summary>Chooses the player who gets the bomb.</summary>
    protected virtual void InitBombedID(Hashtable published)
    {
        // Inactive raiders are left out, because they are not there to take the bomb. If no raider
        // remains, no bomber is written to the table.
        var bomber = PhotonNetwork.playerList.GetByTeamEnumerable(Team.Tr).Where(player => !player.IsInactive).ToArray().RandomElement();
        if (bomber != null)
            BomberProperty.Set(published, bomber.actorID);
    }

    /// <summary>
    /// A mode that hands out no bomb returns true here, which lets IsFinished pass and also turns
    /// ClaimBomb off.
    /// </summary>
    protected virtual bool IsBomberInitialized() => BombManager.Instance.Carrier.IsBomberInitialized();

    /// <summary>The round cannot begin while a team has no players.</summary>
    public override bool IsFinished() => base.IsFinished() && IsBomberInitialized() && _match.BothTeamsActive();

    protected override void OnEnter()
    {
        // The same object serves every round, so flags from the last one have to be cleared.
        _hasClaimedBomb = _isWaitingForRivals = false;
        _match.ClearTraces();
        _match.GetLocalPlayer().ResetRoundAssists();
        _match.GetLocalPlayer().ResetRoundKills();
        _stats.ShowRoundTime(true);
        _stats.SetTimeCritical(true);
        _stats.Show();
        _stats.SetStarting(true);
        _winners.Hide();
        _match.OnRoundStart();
        _match.Display.ShowTeamScores();
        _match.PlayerControls.AddInputBlocker(this);
        Announce();
        // The task depends on the team, so it is announced again when the team is set or changes.
        // OnExit must remove both handlers, or they would pile up with each round.
        _match.Teams.TeamJoined += Announce;
        _match.Teams.TeamChanged += Announce;
    }

    /// <summary>Tells the player their team and its task.</summary>
    private void Announce()
    {
        var room = PhotonNetwork.room!;
        // With 24 rounds this is 12: a score of 12 to 12 leaves one deciding round, and in a
        // ranked match round 12 is the last of the half.
        var toWin = _match.MaxRounds / 2;
        var task = _match.GetTask();
        // This round decides the match.
        if (room.GetTeamScore(Team.Ct) == toWin && room.GetTeamScore(Team.Tr) == toWin)
            _announcement.ShowFinalRound(task);
        else if (isRanked && room.GetRound() == toWin)
            _announcement.ShowLastRoundOfHalf(task);
        else if (task.Length > 0)
            _announcement.ShowTask(Texts.Get(_match.GetLocalTeam() == Team.Ct ? "Defuse/YouAreGuard" : "Defuse/YouAreRaider"), task);
    }

    public override void Update()
    {
        _stats.SetTime(GetRemainingTime());
        if (GetRemainingTime() <= TickSeconds)
            PlayTickSound();
        ShowMissingRivals();
        // Asks the base for the time alone. The override in this class also waits for a bomber, so
        // using it would keep the claim from being made when it is needed.
        if (base.IsFinished())
            ClaimBomb();
    }

    private void ShowMissingRivals()
    {
        // A player without a side never counts as waiting. The notice is touched only when this
        // value changes, so its countdown does not restart on each update.
        var isMissing = _match.GetLocalTeam() is (Team.Ct or Team.Tr) and var team && IsMissing(team.GetOpposite());
        if (isMissing == _isWaitingForRivals)
            return;
        _isWaitingForRivals = isMissing;
        if (isMissing)
            _announcement.Show(Texts.Get("GameState/AwaitingRivalTeamReconnection"), ReconnectSeconds, showCountdown: true);
        else
            _announcement.Hide();
    }

    /// <summary>Players who have started the game again are connected, but may still be loading when the fight should begin.</summary>
    private bool IsMissing(Team team) => PhotonNetwork.playerList.IsAllInactive(team) || base.IsFinished() && !_match.HasAppeared(team);

    /// <summary>The chosen player has not taken the bomb, so the first raider who asks gets it.</summary>
    private void ClaimBomb()
    {
        // The player needs a body in the level to take the bomb, and asks only once per round.
        if (_hasClaimedBomb || IsBomberInitialized() || _match.GetLocalTeam() != Team.Tr || _match.PlayerController == null)
            return;
        BombManager.Instance.Carrier.SetInitBomberIsMe();
        _hasClaimedBomb = true;
    }

    public override Hashtable ExitProperties()
    {
        var published = base.ExitProperties();
        // Publishes the start time only if it differs from the one Init stored in the room.
        if (_match.GetRoundStart() is var start && start != PhotonNetwork.room!.GetRoundStartTime())
            published.SetRoundStartTime(start);
        return published;
    }

    protected override void OnExit()
    {
        _match.Teams.TeamJoined -= Announce;
        _match.Teams.TeamChanged -= Announce;
        _stats.SetStarting(false);
        _match.PlayerControls.RemoveInputBlocker(this);
        // Hides the announcement only if it is the waiting notice, so that another message is left
        // alone.
        if (_isWaitingForRivals)
            _announcement.Hide();
        PhotonNetwork.FetchServerTimestamp();
    }
}
