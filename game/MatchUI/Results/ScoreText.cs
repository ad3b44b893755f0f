using System.Globalization;

namespace Korvanth.Vashmere.Game.UI;

/// <summary>The large score of a team. Three digits are smaller, so that they fit the box.</summary>
public sealed class ScoreText(Label label)
{
    private const int LargestInFullSize = 99;
    private const float SmallerSize = 0.7f;

    private readonly float _size = label.FontSize;

    public void Show(int score)
    {
        label.FontSize = score > LargestInFullSize ? _size * SmallerSize : _size;
        label.Text = score.ToString(CultureInfo.InvariantCulture);
    }
}
