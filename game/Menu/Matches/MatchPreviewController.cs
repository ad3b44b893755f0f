/*
 * Loads a match by its id and displays it, or an error in its place. Opening the page, confirming
 * the number dialog and pressing try again all lead to Load, which hides the old result and
 * requests the match. These paths share _matchId, the id asked for last: an answer counts only
 * while _matchId still equals the id of its own request.
 */
using Korvanth.RpcSupport;
using Korvanth.Vashmere.Profile;
using Korvanth.Vashmere.UI;
using Korvanth.Zenk.Api.Exceptions;
using Korvanth.Zenk.Matches;
using Korvanth.Zenk.Player;

namespace Korvanth.Vashmere.Main.Matches;

/// <summary>Shows a finished match with all its players. Players can also find a match here by its number.</summary>
public sealed class MatchPreviewController : OverlayTabController<MatchPreviewController>
{
    private static readonly Log _log = Log.GetLogger(nameof(MatchPreviewController));

    [Field]
    private Label _titleText = null!;

    [Field]
    private Button _findMatchButton = null!;

    [Field]
    private MatchStatisticsView _view = null!;

    [Field]
    private TryAgainErrorView _tryAgainErrorView = null!;

    [Field]
    private View _progress = null!;

    [Field]
    private MatchSelectDialog _matchSelectDialog = null!;

    private string? _matchId;

    protected override void OnInitialize()
    {
        base.OnInitialize();
        _matchSelectDialog.Initialize();
        _findMatchButton.Clicked += _matchSelectDialog.Open;
        _matchSelectDialog.Confirmed = () => Load(_matchSelectDialog.Text);
        _view.Initialize();
        _view.PlayerClicked = OpenProfile;
        _tryAgainErrorView.TryAgain = () => Load(_matchId!);
    }

    public void Open(string matchId)
    {
        // Set before Open, because OnOpen loads this id.
        _matchId = matchId;
        Open();
    }

    protected override void OnOpen() => Load(_matchId!);

    /// <summary>
    /// Answers still on their way now fail IsWaitingFor and are dropped.
    /// </summary>
    protected override void OnClose() => _matchId = null;

    private async void Load(string matchId)
    {
        _matchId = matchId;
        _titleText.Text = "Match #" + matchId;
        _matchSelectDialog.Text = matchId;
        _progress.Show();
        _view.Hide();
        _tryAgainErrorView.Hide();
        try
        {
            var match = await ZenkMatchService.Instance!.GetMatchByIdAsync(matchId);
            // If match 7 was requested and then match 8, the answer for 7 stops here and leaves
            // the progress indicator to the load of 8.
            if (!IsWaitingFor(matchId))
                return;
            _view.SetMatch(match);
            _view.Show();
        }
        catch (Exception failure)
        {
            if (failure is not MatchNotFoundRpcException)
                _log.Error(failure);
            if (!IsWaitingFor(matchId))
                return;
            // SetMatch runs inside the try as well, so a clan match that lacks one of its teams
            // ends as "is not valid", with the statistics still hidden.
            _tryAgainErrorView.Show(
                failure switch
                {
                    MatchNotFoundRpcException => $"Match {matchId} not found",
                    RpcException or ConnectionFailedException => RpcErrorText.GetMessage(failure),
                    _ => $"Match {matchId} is not valid",
                }
            );
        }
        _progress.Hide();
    }

    /// <summary>False if the player has closed the page or asked for another match meanwhile.</summary>
    private bool IsWaitingFor(string matchId) => this != null && _matchId == matchId;

    private static void OpenProfile(string playerId)
    {
        // A click on the local player's own row opens nothing.
        if (playerId != ZenkPlayerService.Instance!.Player!.Id)
            _ = AsyncDialogs.AsyncComplete(ProfileManager.Instance.ShowPlayerProfileAsync(playerId));
    }
}
