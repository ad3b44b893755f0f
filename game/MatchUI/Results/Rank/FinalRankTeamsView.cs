/*
 * Shows one rank icon per player and two bars that compare the summed ratings of the teams.
 * Compare is shared with FinalClansRankView, so a change to its scaling affects both panels.
 */
using Korvanth.Vashmere.Match;
using Korvanth.Vashmere.Profile;
using Korvanth.Vashmere.UI;

namespace Korvanth.Vashmere.Game.UI;

/// <summary>Shows the ranks of the players and the strength of both teams.</summary>
public sealed class FinalRankTeamsView : View
{
    [Field]
    private Image[] _playerTeamRanks = [];

    [Field]
    private Image[] _enemyTeamRanks = [];

    [Field]
    private CanvasRect _playerTeamMmr = null!;

    [Field]
    private CanvasRect _enemyTeamMmr = null!;

    public void Show(RankAssigmentResult result)
    {
        ShowRanks(_playerTeamRanks, result.PlayerTeamRanks);
        ShowRanks(_enemyTeamRanks, result.EnemyTeamRanks);
        Compare(_playerTeamMmr, result.PlayerTeamSumMmr, _enemyTeamMmr, result.EnemyTeamSumMmr);
        Show();
    }

    private static void ShowRanks(Image[] images, int[] ranks)
    {
        for (var i = 0; i < images.Length; i++)
        {
            // Images without a player are hidden, and ranks beyond the number of images are not
            // shown.
            images[i].SceneObject.SetActive(i < ranks.Length);
            if (i >= ranks.Length)
                continue;
            images[i].Sprite = ProfileManager.Instance.GetRankIcon(ranks[i]);
            // A negative rank has no definition to look up here, so its icon stays white.
            images[i].Color = ranks[i] < 0 ? Color.White : ProfileManager.Instance.GetRankDefinition(ranks[i]).Color;
        }
    }

    /// <summary>Scales the bars of the teams. The stronger team has the full height.</summary>
    internal static void Compare(CanvasRect own, int ownMmr, CanvasRect enemy, int enemyMmr)
    {
        // The height is read before either bar changes and serves both. At 100 units, ratings of
        // 3000 and 4000 give 75 and 100. The minimum of 1 avoids a division by zero when both are
        // 0.
        var (height, strongest) = (own.Rect.Height, Math.Max(1, Math.Max(ownMmr, enemyMmr)));
        own.SetHeight(height * ownMmr / strongest);
        enemy.SetHeight(height * enemyMmr / strongest);
    }
}
