using Korvanth.Vashmere.Game.UI.Chat;
using Korvanth.Vashmere.Game.UI.Spectator;
using Korvanth.Vashmere.Game.UI.TeamSelect;
using Korvanth.Vashmere.Weapons;

namespace Korvanth.Vashmere.Match;

/// <summary>Teams and the players who join, change or leave them.</summary>
public abstract partial class GameController
{
    private static readonly IReadOnlyDictionary<Team, string> _joinTexts = new Dictionary<Team, string>
    {
        [Team.Tr] = "GameLogs/PlayerJoinedTr",
        [Team.Ct] = "GameLogs/PlayerJoinedCt",
        [Team.Spectator] = "GameLogs/PlayerJoinedSpectators",
    };

    public TeamSelection Teams { get; private set; } = null!;

    /// <summary>Whether the player can choose a team.</summary>
    public virtual bool CanChangeTeam => true;

    /// <summary>Whether the mode supports votes.</summary>
    public virtual bool IsVoteSupported => false;

    /// <summary>Whether a vote can start now.</summary>
    public virtual bool CanStartVote => false;

    private void InitTeams()
    {
        Teams = new TeamSelection(this);
        Teams.TeamJoined += OnTeamJoined;
        Teams.TeamChanged += OnTeamChanged;
        Teams.SpectatorJoined += OnSpectatorJoined;
        Teams.Start();
    }

    /// <summary>Called when the local player has joined their first team.</summary>
    protected virtual void OnTeamJoined() => PlaceOverviewCamera();

    /// <summary>Called when the player has changed to the other team.</summary>
    protected virtual void OnTeamChanged()
    {
        // The player waits for the next life in the match, not before the teams.
        TeamSelectHud.Instance!.Close();
        if (GrenadeManager.IsNetworkReady)
            GrenadeEffectEmitter.Instance.StopAll();
    }

    private void OnSpectatorJoined()
    {
        // They may have just died.
        StopRoutine(_deathRoutine);
        HideDeath();
        DestroyPlayer();
        PlaceOverviewCamera();
        ShowSpectatorHud();
    }

    /// <summary>Shows the screen for spectators.</summary>
    protected void ShowSpectatorHud()
    {
        TeamSelectHud.Instance!.Close();
        SpectatorHud.Instance!.Reopen();
    }

    /// <summary>Called when there is nobody to watch.</summary>
    public virtual void OnSpectatorHudAction() { }

    /// <summary>Called for every player, also the local one.</summary>
    protected virtual void OnPlayerTeamChanged(PhotonPlayer player)
    {
        if (_joinTexts.TryGetValue(player.GetTeam(), out var text))
            Display.LogPlayer(player, Texts.Get(text));
        GameChatHud.Instance!.RefreshIfOpen();
    }

    public override void OnPlayerConnected(PhotonPlayer newPlayer) => Display.RefreshPlayers();

    public override void OnPlayerDisconnected(PhotonPlayer otherPlayer)
    {
        Display.RefreshPlayers();
        Display.LogPlayer(otherPlayer, Texts.Get("GameLogs/PlayerDisconnected"));
    }

    /// <summary>Called when a team has voted to kick a player and the room removes them.</summary>
    public void ReportVotedOut(string userId)
    {
        if (Array.Find(PhotonNetwork.playerList, player => player.UserId == userId) is { } player)
            Display.LogBan(player, Texts.Get("Voting/WasKicked"));
    }

    public override void OnPlayerPropertiesChanged(object[] playerAndUpdatedProps)
    {
        if (playerAndUpdatedProps is not [PhotonPlayer player, Hashtable changes])
            return;
        // Spectators can join a team during a round, which lasts while both teams have living players.
        if (changes.ContainsKey(MatchKeys.Team) && player.GetTeam() == Team.Spectator)
            player.SetHealth(0);
        if (!Display.IsBuilt)
            return;
        Display.RefreshPlayer(player, changes);
        if (changes.ContainsKey(MatchKeys.Team))
            OnPlayerTeamChanged(player);
    }

    public override void OnPlayerActivityChanged(PhotonPlayer otherPlayer) =>
        _log.Debug($"{otherPlayer.NickName} is active: {!otherPlayer.IsInactive}");

    public override void OnMasterClientSwitched(PhotonPlayer newMasterClient) => _log.Debug($"{newMasterClient.NickName} is master now");
}
