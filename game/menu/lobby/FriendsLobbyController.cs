using Korvanth.Vashmere.Main.Play;
using Korvanth.Vashmere.Profile;
using Korvanth.Zenk.Lobby;

namespace Korvanth.Vashmere.Main.Lobby;

/// <summary>A party of friends. It plays ranked matches only while everybody can join it.</summary>
public sealed class FriendsLobbyController : LobbyController
{
    public override bool IsActiveLobby => LobbyActions.IsFriendLobby(ZenkLobbyService.Instance?.PresentLobby);

    protected override PlayOptions DefaultPlayOptions => new() { GameMode = "Defuse" };

    protected override bool IsRanked(ZenkLobby lobby) =>
        lobby.Type == ZenkLobby.LobbyType.Public && lobby.GetPlayOptions().GameMode == RankedDefuse;

    protected override void CreateLobby() => _ = LobbyActions.CreateFriendLobby();

    protected override bool CanStartSearch(ZenkLobby lobby) =>
        (!IsRanked(lobby) || ValidateAverageMmrMembers(lobby)) & base.CanStartSearch(lobby);

    /// <summary>Somebody far better or worse than the others would spoil the match for everybody.</summary>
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

    /// <summary>The middle of sorted ratings; of two players the lower one's.</summary>
    internal static float GetReferenceMmr(int[] ratings) =>
        ratings.Length == 2 ? ratings[0] : (ratings[(ratings.Length - 1) / 2] + ratings[ratings.Length / 2]) / 2f;
}
