/*
 * Runs the page of the player's own clan and keeps it current while it is open. OnOpen fills the
 * member list, decides whether the statistics are visible, and then starts listening to clan,
 * lobby and ranked profile events. These lead to two refreshes: ReloadMembers for the list and
 * RefreshStatsPanel for the statistics, which give way to an active lobby. OnClose ends the
 * listening.
 */
using Korvanth.Vashmere.Clan;
using Korvanth.Vashmere.Main.Clan.Members;
using Korvanth.Vashmere.Main.Clan.Statistics;
using Korvanth.Vashmere.Main.Lobby;
using Korvanth.Vashmere.UI;
using Korvanth.Zenk.Clans;
using Korvanth.Zenk.Lobby;
using Korvanth.Zenk.Stats;

namespace Korvanth.Vashmere.Main.Clan;

/// <summary>Shows the members and statistics of the player's clan. While there is a party, it replaces the statistics.</summary>
public sealed class ClanTabController : TabController<ClanTabController>
{
    [Field]
    private OwnClanView _ownClanView = null!;

    [Field]
    private ClanMembersScrollView _membersScrollView = null!;

    [Field]
    private ClanStatsController _clanStatsController = null!;

    [Field]
    private ClanLobbyController _lobbyController = null!;

    private ZenkClanService _clans = null!;

    public ClanLobbyController LobbyController => _lobbyController;

    protected override void OnInitialize()
    {
        base.OnInitialize();
        _clans = ZenkClanService.Instance!;
        _lobbyController.Initialize();
        _clanStatsController.Initialize();
    }

    protected override void OnOpen()
    {
        _ownClanView.Open();
        // Opened before RefreshStatsPanel, which asks this controller whether a lobby is active.
        _lobbyController.Open();
        _membersScrollView.SetItems(ClanMembersScrollView.ByStatus(_clans.GetClanMembersArray()));
        RefreshStatsPanel();
        Listen(true);
    }

    protected override void OnClose()
    {
        _ownClanView.Close();
        _lobbyController.Close();
        _clanStatsController.Close();
        Listen(false);
    }

    /// <summary>
    /// Adds or removes the same set of handlers, so that the two can't drift apart. A new event
    /// belongs here and not in OnOpen. Calls must alternate between true and false, as OnOpen and
    /// OnClose do.
    /// </summary>
    private void Listen(bool isListening)
    {
        _clans.OnJoinedToClanEvent.Listen(ReloadMembers, isListening);
        _clans.OnClanMemberJoinedEvent.Listen(ReloadMembers, isListening);
        _clans.OnClanMemberLeftEvent.Listen(ReloadMembers, isListening);
        _clans.OnClanMemberKickedEvent.Listen(ReloadMembers, isListening);
        _clans.OnClanMemberNameChangedEvent.Listen(ReloadMembers, isListening);
        _clans.OnClanMemberStatusChangedEvent.Listen(ReloadMembers, isListening);
        _clans.OnClanMemberAvatarChangedEvent.Listen(ReloadMembers, isListening);
        _clans.OnAssignedLeaderRoleEvent.Listen(ReloadMembers, isListening);
        _clans.OnRoleAssignedEvent.Listen(ReloadMembers, isListening);
        _clans.OnClanMemberRoleAssignedEvent.Listen(ReloadMembers, isListening);
        _clans.OnClanRenamedEvent.Listen(ReloadMembers, isListening);
        // Joining, leaving and kicking change the list and also the member data passed to the
        // statistics, so these events have a second handler.
        _clans.OnClanMemberJoinedEvent.Listen(RefreshStatsPanel, isListening);
        _clans.OnClanMemberLeftEvent.Listen(RefreshStatsPanel, isListening);
        _clans.OnClanMemberKickedEvent.Listen(RefreshStatsPanel, isListening);
        var lobbies = ZenkLobbyService.Instance!;
        lobbies.LobbyJoinedEvent.Listen(RefreshStatsPanel, isListening);
        lobbies.LobbyLeftEvent.Listen(RefreshStatsPanel, isListening);
        lobbies.PlayerKickedEvent.Listen(RefreshStatsPanel, isListening);
        // Subscribing needs the manager, but when the page closes during shutdown it may be gone
        // already.
        if (isListening)
            ClanRankedProfileManager.Instance.ProfileUpdated += RefreshStatsPanel;
        else if (ClanRankedProfileManager.HasInstance)
            ClanRankedProfileManager.Instance.ProfileUpdated -= RefreshStatsPanel;
    }

    /// <summary>
    /// Generic, so that one method fits events with different arguments. It ignores the argument
    /// and reads the complete member list again, which makes the order of events unimportant.
    /// </summary>
    private void ReloadMembers<T>(T _) => _membersScrollView.UpdateItems(ClanMembersScrollView.ByStatus(_clans.GetClanMembersArray()));

    private void RefreshStatsPanel<T>(T _) => RefreshStatsPanel();

    /// <summary>Updates the statistics. They are hidden during a party, or if they could not be loaded.</summary>
    private void RefreshStatsPanel()
    {
        // The order matters: the clan's members and data are read after IsInClan has confirmed
        // that there is a clan. If the members or the statistics are null, the panel is closed as
        // well.
        if (
            _lobbyController.IsActiveLobby
            || !_clans.IsInClan()
            || _clans.GetClanMembers() is not { } members
            || ZenkClanStatsService.Instance!.Stats is not { } stats
        )
        {
            _clanStatsController.CloseAndDeactivate();
            return;
        }
        // Built anew on each refresh, so the panel doesn't keep an outdated member list.
        _clanStatsController.SetProfileData(new ClanProfileData(_clans.GetClan(), members, stats));
        // An open panel just refreshes the tab the player is on. Opening is left for a panel that
        // was closed, for example during a party.
        if (_clanStatsController.IsOpened)
            _clanStatsController.RefreshCurrentTab();
        else
            _clanStatsController.Open();
    }
}
