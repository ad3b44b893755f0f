namespace Korvanth.Vashmere.Game.UI;

/// <summary>A progress bar in the colour of the team that makes the progress.</summary>
public sealed class MatchProgressView : GameHudView
{
    [Field]
    private Image _progressImage = null!;

    public void SetProgress(float progress) => _progressImage.Fill = Math.Clamp(progress, 0, 1);

    public void SetColor(Color color)
    {
        _progressImage.Color = color.WithAlpha(_progressImage.Color.A);
        _progressImage.Low = null;
    }
}
