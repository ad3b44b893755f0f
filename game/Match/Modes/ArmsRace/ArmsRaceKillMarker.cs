using Korvanth.Vashmere.UI;

namespace Korvanth.Vashmere.Match.ArmsRace;

/// <summary>The mark for one of the kills that are needed for the next weapon.</summary>
public sealed class ArmsRaceKillMarker : View
{
    [Field]
    private Panel _image = null!;

    [Field]
    private Color _activeColor = Color.White;

    [Field]
    private Color _inactiveColor = Color.White;

    public void SetLit(bool lit) => _image.Color = lit ? _activeColor : _inactiveColor;
}
