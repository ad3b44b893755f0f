/*
 * Fills one result panel for a surrender, a draw or a win. The public methods choose the title and
 * decide whether the MVP part shows, while the private Show makes the view visible and applies
 * title and colour.
 */
using Korvanth.Vashmere.Match;
using Korvanth.Vashmere.UI;

namespace Korvanth.Vashmere.Game.UI;

/// <summary>Shows which team has won or surrendered, and its MVP.</summary>
public sealed class WinTeamView : View
{
    [Field]
    private Panel _background = null!;

    [Field]
    private Label _titleText = null!;

    /// <summary>The part that shows the MVP.</summary>
    [Field]
    private SceneObject _mvp = null!;

    [Field]
    private Image _mvpAvatar = null!;

    [Field]
    private Image _mvpBadgeImage = null!;

    [Field]
    private Label _mvpText = null!;

    public void Show(Team loser, Color color)
    {
        // The title is chosen by the team that gave up, not by the winner.
        Show(Texts.Get(loser == Team.Ct ? "Winners/CtGiveUp" : "Winners/TrGiveUp"), color);
        _mvp.SetActive(false);
    }

    public void ShowDraw(string score, Color color)
    {
        Show($"{Texts.Get("Statistics/Draw")}  {score}", color);
        // Switches off the MVP part, which an earlier win may have left on.
        _mvp.SetActive(false);
    }

    public void Show(Team winner, PhotonPlayer? mvp, string mvpText, Color color)
    {
        Show(Texts.Get(winner == Team.Ct ? "Winners/CounterTerroristsWin" : "Winners/TerroristsWin"), color);
        _mvp.SetActive(mvp != null);
        // Without an MVP, the avatar, text and badge keep their old values, but their part is
        // switched off.
        if (mvp == null)
            return;
        _mvpAvatar.Sprite = AvatarManager.GetAvatar(mvp);
        _mvpText.Text = mvpText;
        PlayerBadgeImage.ShowBadge(_mvpBadgeImage, mvp);
    }

    private void Show(string title, Color color)
    {
        Show();
        _titleText.Text = title;
        (_background.Color, _background.Low) = (color, null);
    }
}
