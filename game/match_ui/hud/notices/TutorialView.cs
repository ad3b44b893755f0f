/*
 * Picks the picture for the device, lies over its siblings as the last of them, and is destroyed
 * by a click on the close button.
 */
using Korvanth.Vashmere.UI;

namespace Korvanth.Vashmere.Game.UI;

/// <summary>A picture of the controls, seen once.</summary>
public sealed class TutorialView : View
{
    [Field]
    private Button _closeButton = null!;

    [Field]
    private Image _mobileImage = null!;

    [Field]
    private Sprite _androidSprite = null!;

    [Field]
    private Sprite _iosSprite = null!;

    protected override void OnCreated()
    {
        _closeButton.Clicked += () => Destroy(SceneObject);
        _closeButton.SceneObject.SetActive(true);
        Transform.SetLast();
        // Only the start of the model name counts; whatever does not begin with iPhone gets the
        // Android picture.
        _mobileImage.Sprite = Device.Model.StartsWith("iPhone") ? _iosSprite : _androidSprite;
    }
}
