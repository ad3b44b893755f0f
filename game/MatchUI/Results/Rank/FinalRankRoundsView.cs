/*
 * Fills a fixed row of round items from the match result and hides those without a round. Each
 * shown item also passes its sign to the sequence player, which later triggers its animation and
 * the callback that feeds the totals.
 */
using Korvanth.Vashmere.Match;

namespace Korvanth.Vashmere.Game.UI.Final;

/// <summary>Shows how each round has changed the rating.</summary>
public sealed class FinalRankRoundsView : Component
{
    [Field]
    private FinalRankRoundItem[] _rankRoundItems = [];

    /// <param name="counted">Called with the change of each round when its animation starts.</param>
    public void SetRounds(RankAssigmentResult result, AnimatorSequentialPlayer player, Action<float> counted)
    {
        var rounds = result.MmrPerRound;
        // Max throws on an empty array, hence the check. For changes of 12 and -4 the scale is 12,
        // so the second bar has a third of the full height.
        var scale = rounds.Length == 0 ? 0 : rounds.Max(MathF.Abs);
        for (var i = 0; i < _rankRoundItems.Length; i++)
        {
            var item = _rankRoundItems[i];
            item.SetExecuteAction(counted);
            if (i >= rounds.Length)
            {
                item.Hide();
                continue;
            }
            item.SetMmr(rounds[i], scale);
            // Both player arrays need an entry for each round shown.
            item.SetPlayerTeamPlayers(result.PlayersPerRound[i]);
            item.SetEnemyTeamPlayers(result.EnemiesPerRound[i]);
            player.SetNegativeEffect(item.Animator, item.MmrSign);
        }
    }
}
