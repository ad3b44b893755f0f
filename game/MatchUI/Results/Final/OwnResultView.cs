/*
 * Fills its labels once from the level's definition and the match counters of the given player, so
 * later changes to the counters appear only after another call of Show.
 */
using System.Globalization;
using Korvanth.Vashmere.Level;
using Korvanth.Vashmere.Match;
using Korvanth.Vashmere.UI;

namespace Korvanth.Vashmere.Game.UI.Final;

/// <summary>Shows the player's own result in front of a picture of the map.</summary>
public sealed class OwnResultView : View
{
    [Field]
    private RawImage _levelImage = null!;

    [Field]
    private Label _levelNameText = null!;

    [Field]
    private Label _killsText = null!;

    [Field]
    private Label _assistsText = null!;

    [Field]
    private Label _deathsText = null!;

    [Field]
    private Label _scoreText = null!;

    /// <summary>
    /// Makes the view visible through the inherited Show before it fills in the picture and
    /// numbers.
    /// </summary>
    public void Show(LevelDefinition level, PhotonPlayer player)
    {
        Show();
        _levelImage.Texture = level.FullScreenImage;
        _levelNameText.Text = level.DisplayName;
        Set(_killsText, player.GetKills());
        Set(_assistsText, player.GetAssists());
        Set(_deathsText, player.GetDeaths());
        Set(_scoreText, player.GetScore());
    }

    /// <summary>
    /// The invariant culture keeps the digits independent of the device's language.
    /// </summary>
    private static void Set(Label text, int value) => text.Text = value.ToString(CultureInfo.InvariantCulture);
}
