/*
 * Shows the rank result once on entering, then stays until the phase ends. Enter gets the result
 * and the ranks from two virtual methods, so a derived phase can show other ranks with the same
 * steps.
 */
using Korvanth.Vashmere.Game.UI.Final;
using Korvanth.Vashmere.Profile;

namespace Korvanth.Vashmere.Match.Ranked;

/// <summary>Shows the players' new ranks after the room's server has rated them.</summary>
public class RankAssignmentPhase(double seconds) : TimedMatchPhase(seconds)
{
    public override byte Id => MatchStates.RankAssignment;
    protected override float WaitInterval => 0.1f;

    public override void Bind(GameController match) { }

    /// <summary>Returns null if the server has not sent a rating.</summary>
    protected virtual RankAssigmentResult? GetRankResult() => PhotonNetwork.player.GetRankAssignmentResult<RankAssigmentResult>();

    protected virtual IRankProvider GetRankProvider() => RankedProfileManager.Instance;

    public override void Enter()
    {
        base.Enter();
        var (ranks, hud) = (GetRankProvider(), FinalHud.Instance!);
        // The pattern fails for null as well as for an unsuccessful result, so both end in the
        // error.
        if (GetRankResult() is not { IsSuccessful: true } result)
        {
            hud.Results.RankAssignmentView.ShowError(Texts.Get("RankUp/Failed"));
            return;
        }
        // A negative number is not looked up as a rank: -1 leads to the calibration progress,
        // while 0 already has a definition.
        if (result.RankNew < 0)
            hud.Results.RankUpView.ShowCalibration(result.CalibrationMatchesPlayed, result.CalibrationMatchCount);
        else
            hud.Results.RankUpView.Show(ranks.GetRankDefinition(result.RankNew));
        hud.ShowRankUp(result, ranks);
    }

    public override void Update() { }

    protected override void OnExit() => PhotonNetwork.FetchServerTimestamp();
}
