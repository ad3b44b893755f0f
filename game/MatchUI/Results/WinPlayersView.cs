/*
 * Shows the first three players over a background in the given colour, each place through its own
 * PlaceView. Only the first place is required and has a badge here.
 */
using Korvanth.Vashmere.UI;

namespace Korvanth.Vashmere.Game.UI;

/// <summary>Shows the three winners of a match without teams.</summary>
public sealed class WinPlayersView : View
{
    [Field]
    private Panel _background = null!;

    [Field]
    private Label _titleText = null!;

    [Field]
    private Image _firstPlaceBadge = null!;

    [Field]
    private PlaceView _firstPlace = null!;

    [Field]
    private PlaceView _secondPlace = null!;

    [Field]
    private PlaceView _thirdPlace = null!;

    public void Show(PhotonPlayer firstPlace, PhotonPlayer? secondPlace, PhotonPlayer? thirdPlace, Color color)
    {
        // Checked before anything changes, so a missing winner throws while the view is still as
        // it was.
        ArgumentNullException.ThrowIfNull(firstPlace);
        Show();
        (_background.Color, _background.Low) = (color, null);
        _titleText.Text = Texts.Get("Winners/FirstPlace");
        _firstPlace.Show(firstPlace);
        PlayerBadgeImage.ShowBadge(_firstPlaceBadge, firstPlace);
        // Second and third place may be null when fewer players took part, and are passed on as
        // they are.
        _secondPlace.Show(secondPlace);
        _thirdPlace.Show(thirdPlace);
    }
}
