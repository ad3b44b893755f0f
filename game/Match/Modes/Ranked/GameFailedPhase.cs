/*
 * Ends a match without a winner and shows the final players, a score of 0 to 0 and the reason.
 * Init adds the players to the published properties, and OnEnter reads the list back from the room
 * instead of using the current players. The reason also comes from a room property, which
 * GetReason turns into text.
 */
using Korvanth.Rooms.Match;
using Korvanth.Vashmere.Game.UI;
using Korvanth.Vashmere.Game.UI.Final;

namespace Korvanth.Vashmere.Match.Ranked;

/// <summary>The room's server has cancelled the match. Nobody has won, and all players see the reason.</summary>
public sealed class GameFailedPhase(double seconds) : TimedMatchPhase(seconds)
{
    private GameController _match = null!;
    private StatisticsView _statistics = null!;

    public override byte Id => MatchStates.Failed;

    public override void Bind(GameController match) => (_match, _statistics) = (match, match.GameHud.GetView<StatisticsView>());

    public override Hashtable Init()
    {
        var published = base.Init();
        published.SetFinalPlayers(PhotonNetwork.playerList);
        return published;
    }

    protected override void OnEnter()
    {
        _match.DestroyPlayer();
        _statistics.ShowFinalPlayers(PhotonNetwork.room!.GetFinalPlayers(), isRankMode: true);
        _statistics.SetCtScore(0);
        _statistics.SetTrScore(0);
        _statistics.SetMatchFailed(true, GetReason());
        FinalHud.Instance!.ShowStatistics(_statistics);
    }

    private static string GetReason()
    {
        var written = PhotonNetwork.room!.GetGameFailedErrorMsg();
        var message = string.IsNullOrEmpty(written) ? null : Json.Read<GameFailedErrorMsg>(written);
        // A missing message gives null here, which matches no code and ends in the general text,
        // as does an unknown code.
        return message?.Code switch
        {
            MatchCodes.NobodyCame => Texts.Get("Statistics/MatchFailed"),
            MatchCodes.NotStored or 11 => message.Message ?? "",
            _ => Texts.Get("Common/SomethingWentWrong"),
        };
    }
}
