/*
 * Shows the profile of a clan from data that was loaded beforehand. ClanProfileManager raises
 * ProfileLoaded, Open stores the data, and OnOpen passes its parts to the header, the member list
 * and the statistics. The subscription lasts from Initialize to Deinitialize, so a profile can
 * arrive while the page is closed.
 */
using Korvanth.Vashmere.Clan;
using Korvanth.Vashmere.Main.Clan.Actions;
using Korvanth.Vashmere.Main.Clan.Members;
using Korvanth.Vashmere.Main.Clan.Statistics;
using Korvanth.Vashmere.UI;

namespace Korvanth.Vashmere.Main.Clan;

/// <summary>The profile of any clan. Call <see cref="ClanProfileManager.OpenClanProfileAsync"/> to open it from anywhere.</summary>
public sealed class ClanProfileController : OverlayTabController<ClanProfileController>
{
    [Field]
    private ClanProfileView _clanProfileView = null!;

    [Field]
    private ClanMembersScrollView _clanMembersScrollView = null!;

    [Field]
    private ClanStatsController _clanStatsController = null!;

    [Field]
    private Button _openPopupButton = null!;

    [Field]
    private ClanActionPopupMenu _clanPopup = null!;

    private ClanProfileData? _data;

    public override void Initialize()
    {
        base.Initialize();
        _clanStatsController.Initialize();
        // Reads _data at the time of the click, so the menu gets the clan shown now and not an
        // earlier one.
        _openPopupButton.Clicked += () => _clanPopup.Show(_data!.Clan, _openPopupButton.CanvasRect.Position.AsVector2());
        ClanProfileManager.Instance.ProfileLoaded += Open;
    }

    public override void Deinitialize()
    {
        if (ClanProfileManager.HasInstance)
            ClanProfileManager.Instance.ProfileLoaded -= Open;
        base.Deinitialize();
    }

    public void Open(ClanProfileData data)
    {
        // One profile can be opened from another. The page is closed first, so that OnOpen fills
        // it again with the new data.
        CloseForNext();
        _data = data;
        Open();
    }

    protected override void OnOpen()
    {
        // Needs _data, so the page has to be opened through the overload that takes the data.
        var (clan, members) = (_data!.Clan, _data.Members.AsArray());
        _clanProfileView.SetEditable(false);
        _clanProfileView.SetClan(clan);
        _clanProfileView.SetMembers(members);
        _clanProfileView.SetStats(_data.Stats);
        _clanMembersScrollView.SetItems(ClanMembersScrollView.ByStatus(members));
        // The button is hidden if the menu would have no action to offer for this clan.
        _openPopupButton.SceneObject.SetActive(_clanPopup.IsAnyAvailable(clan));
        _clanStatsController.SetProfileData(_data);
        _clanStatsController.Open();
    }

    protected override void OnClose() => _clanStatsController.Close();
}
