/*
 * Runs the party page for clan matches on top of LobbyController. Membership events are followed
 * from OnInitialize to Deinitialize, because a player who loses the clan must leave the party even
 * with the page closed, whereas role events matter only while it is open. When somebody joins or
 * the owner changes, the present owner's client checks the role ids and passes ownership on if
 * another member has a smaller one. CanStartSearch adds the clan's conditions to those of the base
 * class.
 */
using Korvanth.Vashmere.Main.Play;
using Korvanth.Vashmere.Matchmaking;
using Korvanth.Zenk.Clans;
using Korvanth.Zenk.Friends;
using Korvanth.Zenk.Lobby;
using Korvanth.Zenk.Lobby.Events;
using Korvanth.Zenk.Stats;

namespace Korvanth.Vashmere.Main.Lobby;

/// <summary>
/// The page of a clan's party, which plays ranked matches against other clans. Only clan members can join, and the one with the highest
/// role is its owner.
/// </summary>
public sealed class ClanLobbyController : LobbyController
{
    [Field]
    private SceneObject _onlyEldersCanStartText = null!;

    private ZenkClanService _clanService = null!;
    private ZenkClanStatsService _clanStatsService = null!;

    /// <summary>Sorts clan members by their role id, highest first. Players outside of the clan come last.</summary>
    internal sealed class MemberComparer(ZenkClanService clanService) : IComparer<ZenkFriend>
    {
        /// <summary>
        /// Has to stay below any real role id. With role ids 20 and 10 and one stranger, the order
        /// is 20, 10, stranger.
        /// </summary>
        private const int Stranger = -100000;

        public int Compare(ZenkFriend? a, ZenkFriend? b) => RankOf(b!).CompareTo(RankOf(a!));

        private int RankOf(ZenkFriend member) => clanService.IsInMyClan(member.Id) ? clanService.GetClanMember(member.Id).RoleId : Stranger;
    }

    public override bool IsActiveLobby => LobbyActions.IsClanLobby(ZenkLobbyService.Instance?.PresentLobby);

    protected override PlayOptions DefaultPlayOptions => new() { GameMode = ModeNames.ClanRankedDefuse };

    protected override bool IsRanked(ZenkLobby lobby) => true;

    protected override void CreateLobby() => _ = LobbyActions.CreateClanLobby();

    /// <summary>
    /// Takes the service from Instance, because _clanService is assigned only after
    /// base.OnInitialize has returned.
    /// </summary>
    protected override IComparer<ZenkFriend> CreateMemberComparer() => new MemberComparer(ZenkClanService.Instance!);

    protected override void OnInitialize()
    {
        base.OnInitialize();
        // The mode and the type of a clan party are fixed, so neither button reacts to clicks.
        StartButton.OptionsButton.Clickable = false;
        LobbyTypeButton.Clickable = false;
        _clanService = ZenkClanService.Instance!;
        _clanStatsService = ZenkClanStatsService.Instance!;
        ListenToMembership(true);
        // The player may have lost the clan before the listeners were added, so the state is
        // checked once by hand.
        LeaveWithoutClan();
    }

    public override void Deinitialize()
    {
        base.Deinitialize();
        ListenToMembership(false);
    }

    protected override void OnOpen()
    {
        base.OnOpen();
        // Roles may have changed while the page was closed and its role listeners were removed.
        ShowPermission();
        ListenToRoles(true);
    }

    protected override void OnClose()
    {
        base.OnClose();
        ListenToRoles(false);
    }

    private void ListenToRoles(bool isListening)
    {
        _clanService.OnRoleAssignedEvent.Listen(ShowPermission, isListening);
        _clanService.OnAssignedLeaderRoleEvent.Listen(ShowPermission, isListening);
    }

    private void ListenToMembership(bool isListening)
    {
        _clanService.OnLeftFromClanEvent.Listen(LeaveWithoutClan, isListening);
        _clanService.OnKickedFromClanEvent.Listen(LeaveWithoutClan, isListening);
    }

    /// <summary>
    /// The generic overload drops the event's argument, so one handler fits events with different
    /// argument types.
    /// </summary>
    private void LeaveWithoutClan<T>(T _) => LeaveWithoutClan();

    /// <summary>A player who is no longer in the clan also leaves its party.</summary>
    private void LeaveWithoutClan()
    {
        if (IsActiveLobby && !_clanService.IsInClan())
            RunLobbyTask(LobbyService.LeaveLobby);
    }

    private void ShowPermission<T>(T _) => ShowPermission();

    private void ShowPermission()
    {
        // The membership test comes first, so GetMyClanMember is asked only for a player who is in
        // a clan.
        var isPermitted = _clanService.IsInClan() && CanLead(_clanService.GetMyClanMember());
        CreateLobbyButton.Interactable = isPermitted;
        _onlyEldersCanStartText.SetActive(!isPermitted);
    }

    private static bool CanLead(ZenkClanMember member) => member.HasPermission(ZenkClanMemberRolePermission.CreateClanBattle);

    protected override void OnNewPlayerJoined(NewPlayerJoinedEventArgs e)
    {
        base.OnNewPlayerJoined(e);
        // All members receive this event. Only the owner acts on it, so that the request is sent
        // once.
        if (!LobbyService.IsLobbyOwner())
            return;
        var id = e.JoinedPlayer.Id;
        // A player from outside the clan is removed. A member with a smaller role id than the
        // owner's becomes the owner: 10 takes over from 20, but with equal ids the owner stays.
        if (!_clanService.IsInMyClan(id))
            _ = LobbyService.KickFromLobbyAsync(id);
        else if (_clanService.GetClanMember(id).RoleId < _clanService.GetMyClanMember().RoleId)
            _ = LobbyService.SetLobbyOwner(id);
    }

    protected override void OnLobbyOwnerChanged(LobbyOwnerChangedEventArgs e)
    {
        base.OnLobbyOwnerChanged(e);
        if (!LobbyService.IsLobbyOwner() || ActiveLobby is not { } lobby)
            return;
        // The smallest role id wins. MinBy returns null if no one in the party belongs to the
        // clan, and that is reported in the chat.
        var highest = ClanMembersOf(lobby).MinBy(member => member.RoleId);
        if (highest == null)
            Chat.AddErrorLine("Invalid clan lobby");
        else if (highest.RoleId < _clanService.GetMyClanMember().RoleId)
            _ = LobbyService.SetLobbyOwner(highest.Id);
    }

    /// <summary>
    /// Strangers are filtered out before GetClanMember is called for them.
    /// </summary>
    private IEnumerable<ZenkClanMember> ClanMembersOf(ZenkLobby lobby) =>
        lobby.LobbyMembers.Where(member => _clanService.IsInMyClan(member.Id)).Select(member => _clanService.GetClanMember(member.Id));

    protected override bool CanStartSearch(ZenkLobby lobby)
    {
        // The base check runs first and its result is kept, so its errors and those below can be
        // shown together.
        var canStart = base.CanStartSearch(lobby);
        // A stranger ends the check at once. The later steps can then take all players for clan
        // members.
        if (Array.Find(lobby.LobbyMembers, member => !_clanService.IsInMyClan(member.Id)) is { } stranger)
        {
            AddError("ClanMatchmaking/PlayerNotInClan", stranger.Name);
            return false;
        }
        if (!ClanMembersOf(lobby).Any(CanLead))
        {
            AddError("ClanMatchmaking/NoElderInLobby");
            canStart = false;
        }
        // Test regions allow incomplete teams.
        var missing = lobby.MaxMembers - lobby.LobbyMembers.Length;
        // With room for 5 and 3 players present, 2 are missing. That stops the search only in a
        // public region, and a party without a region is looked up with an empty location.
        if (missing != 0 && Regions.IsPublicRegion(lobby.GetSearchingRegion()?.Location ?? ""))
        {
            AddError("ClanMatchmaking/NotEnoughPlayers", missing.ToString());
            canStart = false;
        }
        if (Array.Find(lobby.LobbyMembers, IsInMatch) is { } busy)
        {
            AddError("ClanMatchmaking/PlayerNotFinishedLastBattle", busy.Name);
            return false;
        }
        return canStart;
    }

    /// <summary>
    /// Without loaded statistics, or without an entry for this member, the player counts as free.
    /// </summary>
    private bool IsInMatch(ZenkFriend member) =>
        _clanStatsService.Stats?.MembersStats is { } stats
        && stats.Contains(member.Id)
        && RankedMatchmakingController.IsMemberInClanRankedMatch(stats.GetById(member.Id));
}
