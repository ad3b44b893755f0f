/*
 * Carries the local player's choice of team to the room and acts on the reply. RequestTeam raises
 * an event and changes nothing here; the answer enters at OnTeamSelectEvent, and OnTeamSelectReply
 * passes it to one handler for refusal, watching, changing sides or joining. Separately, changed
 * player properties arrive in OnPlayerPropertiesChanged, which updates the screens and announces
 * new teams, the local player's included. Many callbacks can come while there is no HUD, hence the
 * HasHud checks.
 */
using Korvanth.Rooms.Match;
using Korvanth.Vashmere.Game.Pause;
using Korvanth.Vashmere.Game.UI.Chat;
using Korvanth.Vashmere.Game.UI.Spectator;
using Korvanth.Vashmere.Game.UI.TeamSelect;
using Korvanth.Vashmere.Weapons;

namespace Korvanth.Vashmere.Match;

/// <summary>Teams. The player asks for one, and the room's server decides.</summary>
public abstract partial class GameController
{
    /// <summary>
    /// Reasons in the fourth item of the room's answer; the numbers must agree with those the room
    /// sends.
    /// </summary>
    private const int SideIsFull = 1;
    private const int NotPossible = 2;

    /// <summary>
    /// Team.None has no entry, so losing a team puts no line in the log.
    /// </summary>
    private static readonly IReadOnlyDictionary<Team, string> _joinTexts = new Dictionary<Team, string>
    {
        [Team.Tr] = "GameLogs/PlayerJoinedTr",
        [Team.Ct] = "GameLogs/PlayerJoinedCt",
        [Team.Spectator] = "GameLogs/PlayerJoinedSpectators",
    };

    /// <summary>
    /// 0 means not joined yet. A change of side or a move to the spectators does not touch it.
    /// </summary>
    private float _teamJoinTime;

    /// <summary>The player may choose a team.</summary>
    protected virtual bool CanChangeTeam => true;

    /// <summary>Whether the mode lets its players vote at all.</summary>
    public virtual bool IsVoteSupported => false;

    /// <summary>Whether a vote may begin now.</summary>
    public virtual bool CanStartVote => false;

    /// <summary>
    /// The key is cast because boxed keys compare by type as well: an int 0 would be a different
    /// key from the byte 0.
    /// </summary>
    public void RequestTeam(Team team) =>
        PhotonNetwork.RaiseEvent(MatchEvents.TeamRequest, new Hashtable { [(byte)0] = team }, reliable: true, null);

    public void SelectSpectator()
    {
        // Watching is for rooms that are not public; callers check IsGameTypeSet first or get the
        // exception.
        if (!IsGameTypeSet)
            throw new InvalidOperationException("Can't select spectator");
        RequestTeam(Team.Spectator);
    }

    private void OnTeamSelectEvent(object? content, int senderId)
    {
        // The order is accepted, changes side, team, reason. Unboxing needs exactly bool, byte,
        // byte and int, so another type or a shorter array throws. An accepted answer with 0 in
        // second place and a playing side ends in OnTeamJoined.
        var answer = (object[])content!;
        OnTeamSelectReply((bool)answer[0], (byte)answer[1] != 0, (Team)(byte)answer[2], (int)answer[3]);
    }

    private void OnTeamSelectReply(bool isAccepted, bool changesSide, Team team, int reason)
    {
        // Spectator is tested before changesSide, so a player who leaves a side to watch is not
        // treated as changing sides.
        if (!isAccepted)
            OnTeamRefused(team, reason);
        else if (team == Team.Spectator)
            OnSpectatorJoined();
        else if (changesSide)
            OnTeamChanged();
        else
            OnTeamJoined();
    }

    /// <summary>
    /// The buttons are reset for any refusal, so the player can choose again. NotPossible then
    /// closes the screen, SideIsFull marks the team, and another reason leaves the screen open as
    /// it is.
    /// </summary>
    private static void OnTeamRefused(Team team, int reason)
    {
        var hud = TeamSelectHud.Instance!;
        hud.ResetButtons();
        if (reason == NotPossible)
            hud.Close();
        else if (reason == SideIsFull)
            hud.ShowTeamFull(team);
    }

    /// <summary>The local player has a team now, and had none.</summary>
    protected virtual void OnTeamJoined()
    {
        _teamJoinTime = Time.Now;
        // Goes by GetLocalTeam, not by the answer, so the camera is over the base if the player's
        // team property is already set.
        PlaceOverviewCamera();
    }

    /// <summary>The player has changed to the other team.</summary>
    protected virtual void OnTeamChanged()
    {
        if (GrenadeManager.IsNetworkReady)
            GrenadeEffectEmitter.Instance.StopAll();
    }

    protected virtual void OnSpectatorJoined()
    {
        // The body must go first; a player who is dead already has none, and the call does
        // nothing.
        DestroyPlayer();
        PlaceOverviewCamera();
        ShowSpectatorHud();
    }

    /// <summary>The player is not in the level and watches others.</summary>
    protected virtual void ShowSpectatorHud()
    {
        // The two screens take each other's place; OnPlayerSpawned closes both.
        TeamSelectHud.Instance!.Close();
        SpectatorHud.Instance!.Reopen();
    }

    /// <summary>Called when there is nobody to watch.</summary>
    protected virtual void OnSpectatorHudAction() { }

    /// <summary>Seconds. 0 if the player has no team yet.</summary>
    public float GetTimeSinceTeamJoin() => _teamJoinTime > 0 ? Time.Now - _teamJoinTime : 0;

    /// <summary>Somebody, also the local player, has another team than before.</summary>
    protected virtual void OnPlayerTeamChanged(PhotonPlayer player)
    {
        if (_joinTexts.TryGetValue(player.GetTeam(), out var text))
            GameLogsView.AddPlayerMessage(player, Texts.Get(text));
        GameChatHud.Instance!.RefreshIfOpen();
    }

    public override void OnPlayerConnected(PhotonPlayer newPlayer) => RefreshPlayers();

    public override void OnPlayerDisconnected(PhotonPlayer otherPlayer)
    {
        RefreshPlayers();
        if (HasHud)
            GameLogsView.AddPlayerMessage(otherPlayer, Texts.Get("GameLogs/PlayerDisconnected"));
    }

    /// <summary>The team has voted, and the room removes the player.</summary>
    public void ReportVotedOut(string userId)
    {
        // Looks the user up in the player list, so it must be called before he has left the room;
        // afterwards no line is written.
        if (HasHud && Array.Find(PhotonNetwork.playerList, player => player.UserId == userId) is { } player)
            GameLogsView.AddBanMessage(player, Texts.Get("Voting/WasKicked"));
    }

    private void RefreshPlayers()
    {
        // Two nulls: the list itself has changed, not the properties of one player.
        if (HasHud)
            GameHud.OnPlayerPropertiesChanged(null, null);
        // Not tied to HasHud, so the chat is tested on its own and skipped if it is gone.
        GameChatHud.Instance.IfAlive()?.RefreshIfOpen();
        RefreshPause();
    }

    private static void RefreshPause()
    {
        // The pattern fails for a missing screen as well as for a closed one.
        if (PauseHud.Instance is { IsOpened: true } hud)
            hud.Refresh();
    }

    public override void OnPlayerPropertiesChanged(object[] playerAndUpdatedProps)
    {
        // Anything but exactly a player and his changes is ignored.
        if (playerAndUpdatedProps is not [PhotonPlayer player, Hashtable changes])
            return;
        if (!HasHud)
            return;
        GameHud.OnPlayerPropertiesChanged(player, changes);
        // Without this test, each changed property would announce the team again.
        if (changes.ContainsKey(MatchKeys.Team))
            OnPlayerTeamChanged(player);
        RefreshPause();
    }

    public override void OnPlayerActivityChanged(PhotonPlayer otherPlayer) =>
        _log.DebugFormat("{0} is active: {1}", otherPlayer.NickName, !otherPlayer.IsInactive);

    /// <summary>
    /// Logging is enough: OnCustomRoomPropertiesChanged asks who is master at each change.
    /// </summary>
    public override void OnMasterClientSwitched(PhotonPlayer newMasterClient) =>
        _log.DebugFormat("{0} is master now", newMasterClient.NickName);
}
