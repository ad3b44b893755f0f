using Korvanth.Rooms.Match;
using Korvanth.Vashmere.Game.UI.TeamSelect;

namespace Korvanth.Vashmere.Match;

/// <summary>Asks the room's server for a team. The server may refuse, for example if the team is full.</summary>
public sealed class TeamSelection(GameController match)
{
    private float _teamJoinTime;

    /// <summary>Raised when the local player has joined their first team.</summary>
    public event Action? TeamJoined;

    /// <summary>Raised when the local player has changed to the other team.</summary>
    public event Action? TeamChanged;
    public event Action? SpectatorJoined;

    public void Start() => PhotonNetwork.RegisterEvent(MatchEvents.TeamAnswer, OnTeamSelectEvent);

    public void Stop() => PhotonNetwork.Unregister(MatchEvents.TeamAnswer, OnTeamSelectEvent);

    public void RequestTeam(Team team) =>
        PhotonNetwork.RaiseEvent(MatchEvents.TeamRequest, new Hashtable { [MatchEvents.WantedTeam] = team }, reliable: true, null);

    public void SelectSpectator()
    {
        if (!match.IsGameTypeSet)
            throw new InvalidOperationException("Can't select spectator");
        RequestTeam(Team.Spectator);
    }

    /// <summary>The time since the player joined their team, in seconds. 0 if they have none.</summary>
    public float GetTimeSinceTeamJoin() => _teamJoinTime > 0 ? Time.Now - _teamJoinTime : 0;

    private void OnTeamSelectEvent(object? content, int senderId)
    {
        var answer = (object[])content!;
        var (isAccepted, hadTeam, team) = ((bool)answer[0], (byte)answer[1] != 0, (Team)(byte)answer[2]);
        if (!isAccepted)
            ShowRefusal(team, reason: (int)answer[3]);
        else if (team == Team.Spectator)
            SpectatorJoined?.Invoke();
        else if (hadTeam)
            TeamChanged?.Invoke();
        else
        {
            _teamJoinTime = Time.Now;
            TeamJoined?.Invoke();
        }
    }

    private static void ShowRefusal(Team team, int reason)
    {
        var hud = TeamSelectHud.Instance!;
        hud.ResetButtons();
        if (reason == MatchCodes.TeamIsNotPossible)
            hud.Close();
        else if (reason == MatchCodes.TeamIsFull)
            hud.ShowTeamFull(team);
    }
}
