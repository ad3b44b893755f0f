/*
 * Narrows the round area to a share of its current width: at 950 units, 10 rounds give 500, and 19
 * or more keep all 950.
 */
using Korvanth.Vashmere.Match;

namespace Korvanth.Vashmere.Game.UI.Final;

/// <summary>Adjusts the width to the number of rounds.</summary>
public sealed class FinalRankInfoScaler : Component
{
    private const int MostRounds = 19;

    [Field]
    private CanvasRect _roundObject = null!;

    public void FitRounds(RankAssigmentResult result) =>
        _roundObject.SetWidth(_roundObject.Rect.Width / MostRounds * Math.Min(result.MmrPerRound.Length, MostRounds));
}
