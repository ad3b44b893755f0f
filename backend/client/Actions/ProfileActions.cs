/*
 * The checks use clan and friend data at hand, while each Execute waits for its task through
 * AwaitWithProgress.
 */
using Korvanth.Zenk.Clans;
using Korvanth.Zenk.Friends;
using Korvanth.Zenk.Player;

namespace Korvanth.Zenk.Actions;

// Actions that open a player's profile or clan, or the local player's own profile.

public sealed class InviteToClanAction() : FriendAction(FriendActionKind.InviteToClan, "FriendActions/InviteToClan")
{
    /// <summary>
    /// Evaluated from left to right: without a clan service the result is false, and the own member
    /// entry is read only once the player is known to be in a clan. A friend in any clan is
    /// refused.
    /// </summary>
    public override bool IsAvailable(ZenkFriend friend) =>
        ZenkClanService.Instance is { } clans
        && clans.IsInClan()
        && !clans.IsInMyClan(friend.Id)
        && !friend.IsInClan()
        && clans.GetMyClanMember().HasPermission(ZenkClanMemberRolePermission.InviteMember);

    public override Task Execute(ZenkFriend friend) => Screens.AwaitWithProgress(ZenkClanService.Instance!.InviteToClanAsync(friend.Id));
}

public sealed class OpenProfileAction() : FriendAction(FriendActionKind.OpenProfile, "Profile/Title")
{
    public override bool IsAvailable(ZenkFriend friend) => !friend.IsLocal();

    public override Task Execute(ZenkFriend friend) => Screens.AwaitWithProgress(Screens.OpenProfile(friend.Id));
}

public sealed class OpenClanProfileAction() : FriendAction(FriendActionKind.OpenClanProfile, "Clan/ClanProfileTitle")
{
    public override bool IsAvailable(ZenkFriend friend) => friend.IsInClan();

    public override async Task Execute(ZenkFriend friend)
    {
        // The clan id is taken as present because IsAvailable requires a clan. If no clan comes
        // back, no profile opens.
        if (await Screens.AwaitWithProgress(ZenkClanService.Instance!.GetClanByIdAsync(friend.GetClanId()!)) is { } clan)
            await Screens.ShowClanProfile(clan);
    }
}
