using Korvanth.RpcSupport;
using Korvanth.Vashmere.Matchmaking;
using Korvanth.Vashmere.UI;
using Korvanth.Zenk;
using Korvanth.Zenk.Matchmaking;
using Korvanth.Zenk.Matchmaking.Api.Exceptions;
using Korvanth.Zenk.Player;

namespace Korvanth.Vashmere.Main.Play;

/// <summary>Tells the player why they have not come into a match. A cancelled search needs no message.</summary>
/// <param name="page">The page that has searched.</param>
internal sealed class SearchFailures(Component page)
{
    private const float SecondsToNoticeAnOutage = 1;

    private static readonly Log _log = Log.GetLogger(nameof(SearchFailures));

    /// <param name="region">The region of the search, if there was one.</param>
    public void Show(Exception failure, PhotonServer? region)
    {
        switch (failure)
        {
            case OperationCanceledException:
                break;
            case PhotonConnectionFailedException noRoomServer:
                Tell("Dialogs/ConnectionFailed", RankedMatchmakingTexts.GetRoomConnectionText(noRoomServer, region?.Location));
                break;
            default:
                _log.Error(failure, page);
                Tell("Dialogs/ConnectionFailed", RpcErrorText.GetMessage(failure));
                break;
        }
    }

    public void ShowRanked(Exception failure, PhotonServer region)
    {
        switch (failure)
        {
            case MatchmakingBannedRpcException:
                _log.Error(failure);
                var name = ZenkPlayerService.Instance!.Player!.Name;
                Tell("Common/Error", TextUtils.Format(Texts.Get("RankedMatchmakingError/PlayerIsBannedFromRankedGames"), name));
                break;
            case ZenkMatchmakingFailException fail:
                Tell("Common/Warning", RankedMatchmakingTexts.GetLocalizedMsg(fail));
                break;
            case InvalidMatchmakingProfileRpcException unknownProfile:
                Tell("Common/Warning", RankedMatchmakingTexts.GetLocalizedMsg(unknownProfile, region));
                break;
            case ConnectionFailedException:
                TellLostSearch();
                break;
            default:
                Show(failure, region);
                break;
        }
    }

    /// <summary>For the way back into a match.</summary>
    public void ShowReturn(Exception failure, PhotonServer? region)
    {
        if (failure is not PhotonJoinRoomException refusal)
            Show(failure, region);
        else if (refusal.Code == (short)RefusalCode.RoomNotFound)
            Tell("Common/Error", Texts.Get("Play/MatchIsOver"));
        else
            Tell("Common/Error", refusal.GetJoinErrorMsg()?.Message ?? Texts.Get("Dialogs/RequestFailed"));
    }

    /// <summary>The search has a connection of its own. If the other one is lost at the same time, the menu reports that.</summary>
    private async void TellLostSearch()
    {
        await Task.Delay(TimeSpan.FromSeconds(SecondsToNoticeAnOutage), App.Current.Clock);
        if (page != null && ZenkPlayerApi.Instance.IsConnectedAndReady)
            Tell("Dialogs/ConnectionFailed", Texts.Get("Common/ServerConnectionFailed"));
    }

    private static void Tell(string title, string message) => Dialogs.Message(Texts.Get(title), message);
}
