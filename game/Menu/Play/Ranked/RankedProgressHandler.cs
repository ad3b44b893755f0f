using Korvanth.Vashmere.Matchmaking;
using Korvanth.Vashmere.UI;
using Korvanth.Zenk.Matchmaking;
using Korvanth.Zenk.Player;

namespace Korvanth.Vashmere.Main.Play;

/// <summary>Shows the progress of a ranked search, and opens the confirmation dialog when a match is found.</summary>
internal sealed class RankedProgressHandler
{
    private const float ConfirmationSeconds = 20;

    private readonly IMatchmakingProgress _progress;

    public RankedProgressHandler(IMatchmakingProgress progress)
    {
        _progress = progress;
        progress.OnMatchmakingProgress(RankedMatchmakingTexts.GetConnectingText());
    }

    public void Handler(ZenkMatchmakingProgressEvent report)
    {
        // The last report may arrive after the menu has been destroyed.
        var dialog = RankedConfirmationDialog.Instance;
        if (dialog == null)
            return;
        _progress.OnMatchmakingProgress(RankedMatchmakingTexts.GetStateText(report.State));
        if (report is not { State: ZenkMatchmakingState.Confirmation, MatchGroup: { } match })
        {
            dialog.Close();
            return;
        }
        if (!dialog.IsOpened)
        {
            RootPopup.CloseCurrent();
            dialog.Open(ConfirmationSeconds, match.FilterCondition, match.GetPlayersCount());
        }
        dialog.UpdateConfirmations(match.GetConfirmedPlayersCount(), report.NewConfirmedPlayers.Exists(IsLocal));
    }

    private static bool IsLocal(ZenkMatchmakingPlayer player) => player.Id == ZenkPlayerService.Instance!.Player!.Id;
}
