/*
 * Keeps the profile header of the player's own clan up to date between Open and Close. Open fills
 * it once and then listens to clan and stats events, each of which runs a full Refresh. Clicks on
 * the name or emblem start a rename or an upload, after another check of the permission. A page
 * that calls Open must call Close as well, or the handlers stay registered.
 */
using Korvanth.Vashmere.UI;
using Korvanth.Zenk.Clans;
using Korvanth.Zenk.Stats;

namespace Korvanth.Vashmere.Main.Clan;

/// <summary>Updates the header of a page about the player's own clan. Members with the permission can change its name and emblem here.</summary>
public sealed class OwnClanView : Component
{
    private const int AvatarSize = 192;

    [Field]
    private ClanProfileView _clanProfileView = null!;

    [Field]
    private ClanCreateController _clanCreateController = null!;

    private static ZenkClanService Clans => ZenkClanService.Instance!;

    /// <summary>
    /// Read anew each time, since the player's role can change while the page is open.
    /// </summary>
    private static bool MayChange => ClanRoles.HasMyPermission(ZenkClanMemberRolePermission.ChangeClanSettings);

    protected override void OnCreated()
    {
        _clanProfileView.NameClicked = OpenRenameDialog;
        _clanProfileView.AvatarClicked = ChangeAvatar;
    }

    public void Open()
    {
        Refresh();
        Listen(true);
    }

    public void Close() => Listen(false);

    private void Listen(bool isListening)
    {
        Clans.OnClanRenamedEvent.Listen(Refresh, isListening);
        Clans.OnClanAvatarChangedEvent.Listen(Refresh, isListening);
        Clans.OnClanDescriptionChangedEvent.Listen(Refresh, isListening);
        Clans.OnJoinedToClanEvent.Listen(Refresh, isListening);
        Clans.OnClanMemberJoinedEvent.Listen(Refresh, isListening);
        Clans.OnClanMemberLeftEvent.Listen(Refresh, isListening);
        Clans.OnClanMemberKickedEvent.Listen(Refresh, isListening);
        Clans.OnClanMemberStatusChangedEvent.Listen(Refresh, isListening);
        Clans.OnRoleAssignedEvent.Listen(Refresh, isListening);
        Clans.OnAssignedLeaderRoleEvent.Listen(Refresh, isListening);
        ZenkClanStatsService.Instance!.OnClanStatsUpdatedEvent.Listen(Refresh, isListening);
    }

    private void Refresh<T>(T _) => Refresh();

    private void Refresh()
    {
        // UploadAvatar comes here after a wait, when the component may be destroyed or the player
        // no longer in the clan.
        if (this == null || !Clans.IsInClan())
            return;
        _clanProfileView.SetEditable(MayChange);
        _clanProfileView.SetClan(Clans.GetClan());
        _clanProfileView.SetMembers(Clans.GetClanMembersArray());
        // Without stats that part of the view is left as it is; OnClanStatsUpdatedEvent runs
        // Refresh again.
        if (ZenkClanStatsService.Instance!.Stats is { } stats)
            _clanProfileView.SetStats(stats);
    }

    private void OpenRenameDialog()
    {
        if (MayChange)
            _clanCreateController.OpenForRename(Clans.GetClan().Name, Clans.GetClan().Tag);
    }

    private void ChangeAvatar()
    {
        if (MayChange)
            ImagePicker.PickupImage(picture => UploadAvatar(picture.EncodeJpeg()), AvatarSize);
    }

    private async void UploadAvatar(byte[] picture)
    {
        await AsyncDialogs.AsyncComplete(Clans.SetClanAvatarAsync(picture));
        Refresh();
    }
}
