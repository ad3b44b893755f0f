using Korvanth.Vashmere.Game.Pause;
using Korvanth.Vashmere.UI;
using Korvanth.Zenk.Actions;

namespace Korvanth.Vashmere.Match;

/// <summary>Starts a vote to kick a teammate, after the player has confirmed it.</summary>
public sealed class KickPlayerAction : IPlayerAction
{
    public PlayerActionId Id => PlayerActionId.KickPlayer;
    public string LocalizedText => Texts.Get("VoteMenu/KickPlayer");

    public bool IsAvailable(PhotonPlayer player) =>
        VotingManager.Instance is { IsVotingAvailable: true, CanStartVoting: true } && VotingManager.IsTeammate(player);

    /// <summary>Completes when the confirmation is shown, not when it is answered.</summary>
    public Task Execute(PhotonPlayer player)
    {
        Dialogs.Confirm(
            Texts.Get("Common/Confirmation"),
            string.Format(Texts.Get("VoteMenu/KickConfirmation"), TextUtils.CleanText(player.NickName)),
            () =>
            {
                VotingManager.Instance.StartVoting(VoteType.KickPlayer, player.UserId ?? "");
                PauseHud.Instance!.Close();
            }
        );
        return Task.CompletedTask;
    }
}
