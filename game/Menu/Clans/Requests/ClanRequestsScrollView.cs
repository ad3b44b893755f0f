/*
 * Passes each request to its row and opens a profile when a row is selected. The listener is
 * handed on to the rows, which give it to their action buttons.
 */
using Korvanth.Vashmere.Clan;
using Korvanth.Vashmere.Main.Clan.Requests.Actions;
using Korvanth.Vashmere.Profile;
using Korvanth.Vashmere.UI;
using Korvanth.Zenk.Clans;

namespace Korvanth.Vashmere.Main.Clan.Requests;

/// <summary>The list of requests between players and clans. A click opens the profile of the player or clan.</summary>
public sealed class ClanRequestsScrollView : PagingScrollView<ClanRequestRowView, ZenkClanRequest>
{
    public void SetListener(IClanRequestActionListener listener)
    {
        foreach (var row in GetRows())
            row.View.SetListener(listener);
    }

    protected override void UpdateView(RowData row) => row.View.SetRequest(row.Item);

    protected override void OnRowSelected(RowData row, PointerEvent e)
    {
        // Tested first, so that a join request leads to its sender even if it also has a clan.
        // Without a sender it leads to the clan.
        if (row.Item is ZenkClanJoinRequest { RequestSender: { } sender })
            _ = AsyncDialogs.AsyncComplete(ProfileManager.Instance.ShowPlayerProfileAsync(sender.Id));
        else if (row.Item.Clan is { } clan)
            _ = ClanProfileManager.Instance.OpenClanProfileAsync(clan);
    }

    protected override void OnRowDeselected(RowData row) { }
}
