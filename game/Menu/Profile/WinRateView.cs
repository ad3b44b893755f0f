using System.Globalization;
using Korvanth.Vashmere.UI;

namespace Korvanth.Vashmere.Main.Profile;

/// <summary>Shows victories and defeats as numbers and as a diagram.</summary>
public abstract class WinRateView : View
{
    [Field]
    private Image _winsDiagram = null!;

    [Field]
    private Image _losesDiagram = null!;

    [Field]
    private Label _winsPercentsText = null!;

    [Field]
    private Label _winsText = null!;

    [Field]
    private Label _losesText = null!;

    /// <param name="lostShare">The visible part of the defeats' diagram, from 0 to 1.</param>
    protected void ShowWins(int won, int played, float lostShare)
    {
        _winsText.Text = won.ToString(CultureInfo.InvariantCulture);
        _losesText.Text = (played - won).ToString(CultureInfo.InvariantCulture);
        _winsPercentsText.Text = $"{(played < 1 ? 0 : won * 100 / played)}%";
        _winsDiagram.Fill = played < 1 ? 0 : won / (float)played;
        _losesDiagram.Fill = played < 1 ? 0 : lostShare;
    }
}
