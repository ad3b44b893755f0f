/*
 * Turns the player's total points into progress within the current level, and colours it by the
 * pass they own.
 */
using Korvanth.Vashmere.Missions;
using Korvanth.Vashmere.UI;

namespace Korvanth.Vashmere.Main.Season;

/// <summary>Shows the player's level in the season and the progress to the next one, in the colours of their pass.</summary>
public sealed class BattlePassProgressView : View
{
    [Field]
    private Label _currentLevelText = null!;

    /// <summary>Shows the points in this level and the points for the next one.</summary>
    [Field]
    private Label _starsText = null!;

    [Field]
    private Image _starsProgress = null!;

    [Field]
    private Image? _gradientImage;

    private static GameEventManager Events => GameEventManager.Instance;

    public void Refresh()
    {
        // Without a current level there is nothing to measure from, so an error text and an empty
        // bar appear and the colours stay unchanged.
        if (Events.GetCurrentFreeLevel() is not { } current)
        {
            (_starsText.Text, _currentLevelText.Text, _starsProgress.Fill) = (Texts.Get("Common/Error"), "?", 0);
            return;
        }
        var have = Events.GetPoints() - current.MinPoints;
        // Both numbers count from the start of the level. With 250 points, a level from 200 and
        // the next from 300, the text is 50|100 and the bar is half full. At the last level need
        // equals have, which fills the bar.
        var need = Events.GetNextLevel() is { } next ? next.MinPoints - current.MinPoints : have;
        _currentLevelText.Text = Events.GetCurrentLevel().ToString();
        _starsText.Text = $"{have}|{need}";
        // At the last level with no extra points need is 0, and the check avoids dividing by it.
        _starsProgress.Fill = need > 0 ? have / (float)need : 1;
        ShowColors(Events.GetDefinition(), Events.IsGoldPassOwned());
    }

    private void ShowColors(GameEventDefinition look, bool isGold)
    {
        if (_gradientImage != null)
            _gradientImage.Color = WithAlphaOf(isGold ? look.GoldPassGradientColor : look.FreePassGradientColor, _gradientImage.Color);
        _currentLevelText.Color = WithAlphaOf(isGold ? look.GoldPassColor : look.FreePassColor, _currentLevelText.Color);
        _starsProgress.Color = WithAlphaOf(isGold ? look.GoldPassProgressColor : look.FreePassProgressColor, _starsProgress.Color);
    }

    /// <summary>
    /// Keeps the transparency set in the content and takes only the colour from the season.
    /// </summary>
    private static Color WithAlphaOf(Color color, Color alphaSource) => color with { A = alphaSource.A };
}
