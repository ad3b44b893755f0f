using Korvanth.Vashmere.Match;
using Korvanth.Vashmere.UI;

namespace Korvanth.Vashmere.Game.UI;

/// <summary>Shows which team has won or surrendered, and its MVP.</summary>
public sealed class WinTeamView : View
{
    /// <summary>The height without an MVP, in canvas units.</summary>
    private const float TitleHeight = 96;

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

    /// <summary>The height with an MVP. It is read before the first change.</summary>
    private float? _height;

    public void Show(Team loser, Color color)
    {
        Show(Texts.Get(loser == Team.Ct ? "Winners/CtGiveUp" : "Winners/TrGiveUp"), color);
        ShowMvp(false);
    }

    public void ShowDraw(string score, Color color)
    {
        Show($"{Texts.Get("Statistics/Draw")}  {score}", color);
        ShowMvp(false);
    }

    public void Show(Team winner, PhotonPlayer? mvp, string mvpText, Color color)
    {
        Show(Texts.Get(winner == Team.Ct ? "Winners/CounterTerroristsWin" : "Winners/TerroristsWin"), color);
        ShowMvp(mvp != null);
        if (mvp == null)
            return;
        _mvpAvatar.Sprite = AvatarManager.GetAvatar(mvp);
        _mvpText.Text = mvpText;
        PlayerBadgeImage.ShowBadge(_mvpBadgeImage, mvp);
    }

    private void ShowMvp(bool shown)
    {
        _mvp.SetActive(shown);
        _height ??= this.CanvasRect.Rect.Height;
        this.CanvasRect.SetHeight(shown ? _height.Value : TitleHeight);
    }

    private void Show(string title, Color color)
    {
        Show();
        _titleText.Text = title;
        (_background.Color, _background.Low) = (color, null);
    }
}
