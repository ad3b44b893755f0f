/*
 * Connects the searchable member list with the details of the selected member, and sends kicks and
 * role changes after a confirmation. Reload fills the list when the tab opens or the search text
 * changes, while Update handles clan events and keeps the selection. A click in the list leads to
 * ShowDetails, and the buttons of the details view lead to the methods that ask for confirmation.
 * These don't touch the list themselves: it follows the clan events, which are heard only while
 * the tab is open.
 */
using Korvanth.Vashmere.UI;
using Korvanth.Zenk.Clans;

namespace Korvanth.Vashmere.Main.Clan.Members;

/// <summary>Lists the members of the player's clan by role, and shows details of the selected one.</summary>
public sealed class ClanMembersTabController : TabController<ClanMembersTabController>
{
    [Field]
    private SearchField _searchField = null!;

    [Field]
    private ClanMembersScrollView _clanMembersScrollView = null!;

    [Field]
    private Label _clanMembersText = null!;

    [Field]
    private ClanMemberDetailsView _clanMemberDetailsView = null!;

    private static ZenkClanService Clans => ZenkClanService.Instance!;

    protected override void OnInitialize()
    {
        base.OnInitialize();
        _clanMembersScrollView.Initialize();
        _clanMembersScrollView.ItemSelected = ShowDetails;
        _clanMemberDetailsView.Initialize();
        _clanMemberDetailsView.KickHandler = AskToKick;
        _clanMemberDetailsView.AssignRoleHandler = AskToAssignRole;
        _clanMemberDetailsView.ChangeToLeaderHandler = AskToChangeLeader;
    }

    protected override void OnOpen()
    {
        _clanMemberDetailsView.Hide();
        Reload();
        _searchField.ChangedHandler = Reload;
        Listen(true);
    }

    protected override void OnClose()
    {
        Listen(false);
        // Removed before the search text is reset, so that the reset doesn't reload a closing
        // page.
        _searchField.ChangedHandler = null;
        _searchField.SetText("");
        _clanMembersScrollView.Clear();
        _clanMemberDetailsView.Hide();
    }

    private void Listen(bool isListening)
    {
        Clans.OnClanMemberJoinedEvent.Listen(Update, isListening);
        Clans.OnClanMemberKickedEvent.Listen(Update, isListening);
        Clans.OnClanMemberLeftEvent.Listen(Update, isListening);
        Clans.OnClanMemberRoleAssignedEvent.Listen(Update, isListening);
        Clans.OnClanMaxMembersCountIncreased.Listen(Update, isListening);
        Clans.OnRoleAssignedEvent.Listen(Update, isListening);
        Clans.OnAssignedLeaderRoleEvent.Listen(Update, isListening);
    }

    private void Reload()
    {
        ShowCount();
        _clanMembersScrollView.SetItems(GetMembers());
    }

    /// <summary>Updates the list after a change in the clan. The selected member stays selected if they are still in the clan.</summary>
    private void Update<T>(T _)
    {
        // An event may arrive when the local player is no longer in the clan, and then there is
        // nothing to show.
        if (!Clans.IsInClan())
            return;
        ShowCount();
        var members = GetMembers();
        _clanMembersScrollView.UpdateItems(members);
        // Member is null while the details are hidden, and then only the list needs an update.
        if (_clanMemberDetailsView.Member is not { } chosen)
            return;
        // The clan is asked, not the list, because a search can hide a member who is still in the
        // clan.
        if (!Clans.IsInMyClan(chosen.Id))
        {
            _clanMemberDetailsView.Hide();
            return;
        }
        // The row may have moved: a member who becomes an elder is sorted higher up. If the search
        // hides the member, the index is -1, so no row is selected here and only the details are
        // updated.
        if (Array.FindIndex(members, member => member.Id == chosen.Id) is >= 0 and var index)
            _clanMembersScrollView.SetSelectedRowIndex(index);
        // Fetched again, since the chosen record may still hold the old role.
        _clanMemberDetailsView.SetMember(Clans.GetClanMember(chosen.Id));
    }

    private void ShowCount() => _clanMembersText.Text = ClanRoles.FormatMembersCount(Clans.GetClan());

    /// <summary>Returns the members whose name starts with the search text, highest role first.</summary>
    private ZenkClanMember[] GetMembers() =>
        [
            .. Clans
                .GetClanMembersArray()
                .Where(member => member.Friend.Name.StartsWith(_searchField.Text, StringComparison.CurrentCulture))
                .OrderBy(member => member.RoleId),
        ];

    private void ShowDetails(ZenkClanMember member)
    {
        _clanMemberDetailsView.Show();
        _clanMemberDetailsView.SetMember(member);
    }

    private static void AskToKick(ZenkClanMember member) =>
        Ask(
            "Common/Confirmation",
            TextUtils.Format(Texts.Get("Clan/KickPlayerFromClan"), NameOf(member)),
            () => Clans.KickMember(member.Id, "")
        );

    private static void AskToAssignRole(ZenkClanMember member, short roleId) =>
        Ask(
            "Common/Confirmation",
            TextUtils.Format(Texts.Get("Clan/AreYouWantToAssignRole"), Clans.GetRole(roleId).Name, NameOf(member)),
            () => Clans.AssignRoleAsync(member.Id, roleId)
        );

    /// <summary>Asks the player to make another member the leader. The player then becomes a co-leader.</summary>
    private static void AskToChangeLeader(ZenkClanMember member) =>
        Ask(
            "Common/Warning",
            TextUtils.Format(Texts.Get("Clan/AreYouWantToAssignRole"), ClanRoles.GetRoleName(ClanRoles.Leader), NameOf(member)),
            () => Clans.AssignLeaderRoleAsync(member.Id, ClanRoles.CoLeader)
        );

    /// <summary>
    /// The request is passed as a function, so that it starts only when the player confirms. A Task
    /// passed directly would already be running while the question is shown.
    /// </summary>
    private static void Ask(string titleTerm, string question, Func<Task> request) =>
        Dialogs.Confirm(Texts.Get(titleTerm), question, () => _ = AsyncDialogs.AsyncComplete(request()));

    private static string NameOf(ZenkClanMember member) => TextUtils.CleanText(member.Friend.Name);
}
