/*
 * Switches one image between two sprites, and only when the owner's helmet state has changed.
 */
using Korvanth.Vashmere.Match;
using Korvanth.Vashmere.UI;

namespace Korvanth.Vashmere.Controls;

/// <summary>An icon for armour, with or without a helmet.</summary>
public sealed class ArmorImage : View
{
    [Field]
    private Image _image = null!;

    [Field]
    private Sprite _vestAndHelmetSprite = null!;

    [Field]
    private Sprite _vestSprite = null!;

    /// <summary>
    /// Starts as false to match the vest sprite from OnCreated; UpdateImage relies on both
    /// agreeing.
    /// </summary>
    private bool _hasHelmet;

    protected override void OnCreated() => _image.Sprite = _vestSprite;

    public void UpdateImage(PhotonPlayer owner)
    {
        if (owner.HasHelmet() == _hasHelmet)
            return;
        _hasHelmet = !_hasHelmet;
        _image.Sprite = _hasHelmet ? _vestAndHelmetSprite : _vestSprite;
    }
}
