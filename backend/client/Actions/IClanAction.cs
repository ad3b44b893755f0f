using Korvanth.Zenk.Clans;
using Korvanth.Zenk.Stats;

namespace Korvanth.Zenk.Actions;

public enum ClanActionType
{
    ViewClanProfile = 0,
    JoinToClan = 1,
    SendJoinRequestToClan = 2,
    OpenAnotherClanProfile = 3,
    InviteToClan = 4,
}

/// <summary>An action for a clan, usually one that the player does not belong to.</summary>
public interface IClanAction : IItemAction<ClanActionType, ZenkClan>;

public sealed class JoinToClanAction() : AskToJoinClanAction(ClanActionType.JoinToClan, "Clan/Join", ZenkClanType.Opened);

public sealed class SendJoinRequestToClanAction()
    : AskToJoinClanAction(ClanActionType.SendJoinRequestToClan, "Clan/SendJoinRequest", ZenkClanType.ByRequest);

/// <summary>Both actions send the same request. The type of the clan decides whether the player joins at once.</summary>
public abstract class AskToJoinClanAction(ClanActionType type, string term, ZenkClanType clanType) : IClanAction
{
    public ClanActionType ActionType => type;

    public string LocalizedText => ActionScreens.Current.GetText(term);

    public bool IsAvailable(ZenkClan clan) => !ZenkClanService.Instance!.IsInClan() && clan.ClanType == clanType;

    public Task Execute(ZenkClan clan) =>
        ActionScreens.Current.AwaitWithProgress(ZenkClanService.Instance!.RequestToJoinClanAsync(clan.Id));
}

public sealed class OpenAnotherClanProfileAction : IClanAction
{
    public ClanActionType ActionType => ClanActionType.OpenAnotherClanProfile;

    public string LocalizedText => ActionScreens.Current.GetText("Clan/ClanProfileTitle");

    public bool IsAvailable(ZenkClan clan) => true;

    public async Task Execute(ZenkClan clan)
    {
        var screens = ActionScreens.Current;
        // The player has already seen the error message.
        if (
            await screens.AwaitWithProgress(ZenkClanService.Instance!.GetClanMembersAsync(clan.Id)) is { } members
            && await screens.AwaitWithProgress(ZenkClanStatsService.Instance!.GetClanStatsByIdAsync(clan.Id)) is { } stats
        )
            screens.ShowClanProfile(clan, members, stats);
    }
}
