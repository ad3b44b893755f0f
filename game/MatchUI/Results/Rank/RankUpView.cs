/*
 * Switches between two panels that exclude each other: one with the icon, name and colour of a
 * rank, one with the progress towards a first rank. Both public Show methods go through ShowPanel,
 * which also makes the view itself visible.
 */
using Korvanth.Vashmere.Profile;
using Korvanth.Vashmere.UI;

namespace Korvanth.Vashmere.Game.UI.Final;

/// <summary>Shows the player's rank after a match, or how many matches they still need for one.</summary>
public sealed class RankUpView : View
{
    /// <summary>An element in the colour of the rank.</summary>
    [Field]
    private Graphic _gradientImage = null!;

    [Field]
    private Image _image = null!;

    [Field]
    private Label _nameText = null!;

    [Field]
    private Label _calibrationText = null!;

    [Field]
    private SceneObject _calibrationPanel = null!;

    [Field]
    private SceneObject _rankPanel = null!;

    public void Show(RankDefinition rank)
    {
        // Takes the colour from the rank but the alpha from the element, so its transparency
        // survives repeated calls.
        _gradientImage.Color = rank.Color.WithAlpha(_gradientImage.Color.A);
        ShowPanel(isRanked: true);
        (_image.Sprite, _image.Color, _nameText.Text) = (rank.Icon, rank.Color, rank.Name);
    }

    public void ShowCalibration(int played, int total)
    {
        ShowPanel(isRanked: false);
        _calibrationText.Text = DescribeCalibration(played, total);
    }

    /// <summary>
    /// With 3 played of 10, the translated text is followed by "3 | 10".
    /// </summary>
    internal static string DescribeCalibration(int played, int total) =>
        $"{Texts.Get("RankedMatchmaking/Play10CaliabrationGames")} {played} | {total}";

    private void ShowPanel(bool isRanked)
    {
        _rankPanel.SetActive(isRanked);
        _calibrationPanel.SetActive(!isRanked);
        Show();
    }
}
