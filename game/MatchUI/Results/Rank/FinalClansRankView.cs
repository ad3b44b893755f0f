/*
 * Fills the clan panel of the rank screen from a clan match result: icon, name and colour of both
 * ranks, then two bars whose heights compare the clans' ratings. The bars are scaled by
 * FinalRankTeamsView.Compare, which takes the current height of the player's bar as the full one,
 * so a second call would start from a bar that is already scaled.
 */
using Korvanth.Vashmere.Clan;
using Korvanth.Vashmere.Match;
using Korvanth.Vashmere.UI;

namespace Korvanth.Vashmere.Game.UI;

/// <summary>Shows the ranks and strength of the two clans in a match.</summary>
public sealed class FinalClansRankView : View
{
    [Field]
    private Label _playerClanRankName = null!;

    [Field]
    private Label _enemyClanRankName = null!;

    [Field]
    private Image _playerClanRank = null!;

    [Field]
    private Image _enemyClanRank = null!;

    [Field]
    private CanvasRect _playerTeamMmr = null!;

    [Field]
    private CanvasRect _enemyTeamMmr = null!;

    public void Show(ClanRankAssigmentResult result)
    {
        ShowRank(result.PlayerClanRank, _playerClanRank, _playerClanRankName);
        ShowRank(result.EnemyClanRank, _enemyClanRank, _enemyClanRankName);
        FinalRankTeamsView.Compare(_playerTeamMmr, result.PlayerClanMmr, _enemyTeamMmr, result.EnemyClanMmr);
        Show();
    }

    /// <summary>
    /// A negative rank still gets an icon and a name, but its definition is not looked up and the
    /// icon stays white.
    /// </summary>
    private static void ShowRank(int rank, Image icon, Label name)
    {
        var clans = ClanProfileManager.Instance;
        (icon.Sprite, name.Text) = (clans.GetRankIcon(rank), clans.GetRankName(rank));
        icon.Color = rank < 0 ? Color.White : clans.GetRank(rank).Color;
    }
}
