/*
 * Fills the member rows and keeps their highlight in step with an optional context menu. Selecting
 * a row opens the menu at the pointer's position, and closing the menu removes the highlight. On a
 * page without a menu, the highlight stays for as long as the row is selected.
 */
using Korvanth.Vashmere.Main.Friends.Actions;
using Korvanth.Vashmere.UI;
using Korvanth.Zenk.Actions;
using Korvanth.Zenk.Clans;
using Korvanth.Zenk.Player;

namespace Korvanth.Vashmere.Main.Clan.Members;

/// <summary>The list of a clan's members. On some pages a click opens a member's context menu.</summary>
public sealed class ClanMembersScrollView : ScrollView<ClanMemberRowView, ZenkClanMember>
{
    /// <summary>True to highlight the selected member.</summary>
    [Field]
    private bool _enabledSelection;

    [Field]
    private FriendActionPopupMenu? _friendActionPopupMenu;

    /// <summary>Sorts members by their online status, and then by their role.</summary>
    public static ZenkClanMember[] ByStatus(ZenkClanMember[] members) => [.. members.Order(new ClanMemberStatusComparer())];

    protected override void OnCreated()
    {
        base.OnCreated();
        if (_friendActionPopupMenu != null)
            _friendActionPopupMenu.Closed = () => SelectedRow?.View.SetSelected(false);
    }

    protected override void UpdateView(RowData row)
    {
        row.View.SetMember(row.Item);
        // Besides _enabledSelection, a page with a menu needs the menu to be visible. Without a
        // menu, being selected is enough.
        row.View.SetSelected(row.Selected && _enabledSelection && (_friendActionPopupMenu == null || _friendActionPopupMenu.IsVisible));
        if (row.Selected)
            _friendActionPopupMenu.IfAlive()?.Refresh(row.Item.Friend);
    }

    /// <summary>
    /// A member whose role or name has changed still counts as the same one.
    /// </summary>
    protected override bool IsSame(ZenkClanMember a, ZenkClanMember b) => a.Id == b.Id;

    protected override void OnRowSelected(RowData row, PointerEvent e)
    {
        // The local player gets no menu, and so no highlight on a page that has one.
        var showMenu = _enabledSelection && _friendActionPopupMenu != null && !row.Item.Friend.IsLocal();
        row.View.SetSelected(_enabledSelection && (showMenu || _friendActionPopupMenu == null));
        if (showMenu)
            _friendActionPopupMenu!.Show(row.Item.Friend, e.Position);
    }

    protected override void OnRowDeselected(RowData row)
    {
        row.View.SetSelected(false);
        _friendActionPopupMenu.IfAlive()?.Hide();
    }

    protected override void OnRowCleared(RowData row) => row.View.ClearAvatar();
}
