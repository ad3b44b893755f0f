using Korvanth.Vashmere.Main.Play;
using Korvanth.Vashmere.Profile;
using Korvanth.Zenk.Lobby;

namespace Korvanth.Vashmere.Main.Lobby;

/// <summary>The page of a party of friends. Only a public party can play ranked matches.</summary>
public sealed class FriendsLobbyController : LobbyController
{
    public override bool IsActiveLobby => LobbyActions.IsFriendLobby(ZenkLobbyService.Instance?.PresentLobby);

    protected override PlayOptions DefaultPlayOptions => new() { GameMode = ModeNames.Defuse };

    protected override bool IsRanked(ZenkLobby lobby) =>
        lobby.Type == ZenkLobby.LobbyType.Public && lobby.GetPlayOptions().GameMode == ModeNames.RankedDefuse;

    protected override void CreateLobby() => _ = LobbyActions.CreateFriendLobby();

    protected override bool CanStartSearch(ZenkLobby lobby) =>
        (!IsRanked(lobby) || ValidateAverageMmrMembers(lobby)) & base.CanStartSearch(lobby);

    /// <summary>Refuses a ranked match if the best or worst member's rating is too far from the others.</summary>
    private bool ValidateAverageMmrMembers(ZenkLobby lobby)
    {
        int[] ratings = [.. lobby.LobbyMembers.Select(member => lobby.GetPlayerMmr(member.Id)).Order()];
        var expected = GetReferenceMmr(ratings);
        var isValid = true;
        foreach (var member in lobby.LobbyMembers)
        {
            var rating = lobby.GetPlayerMmr(member.Id);
            if (Math.Abs(rating - expected) <= RankedProfileManager.Instance.LobbyMaxMmrDifference)
                continue;
            if (rating != ratings[0] && rating != ratings[^1])
                continue;
            AddError("RankedMatchmakingError/IncorrectAverageMmr", member.Name);
            isValid = false;
        }
        return isValid;
    }

    /// <summary>The median of the ratings, which have to be sorted. For two players it is the lower rating.</summary>
    internal static float GetReferenceMmr(int[] ratings) =>
        ratings.Length == 2 ? ratings[0] : (ratings[(ratings.Length - 1) / 2] + ratings[ratings.Length / 2]) / 2f;
}
