namespace Korvanth.Vashmere.UI;

/// <summary>Lets the player choose a picture of their own.</summary>
public static class ImagePicker
{
    private static readonly PerApp<bool> _isChoosing = new();

    /// <param name="handler">Not called when there is no picture: then the player is told why.</param>
    /// <param name="maxSize">Pixels of the longer side. Larger pictures are made smaller.</param>
    public static void PickupImage(Action<Texture> handler, int maxSize)
    {
        if (_isChoosing.Value)
            return;
        _isChoosing.Value = true;
        Device.PickPicture(
            maxSize,
            picture =>
            {
                _isChoosing.Value = false;
                if (picture != null)
                    handler(picture);
                else
                    Dialogs.Message(
                        Texts.Get("AvatarSelectView/PickupCanceledTitle"),
                        Texts.Get("AvatarSelectView/PickupCanceledDescription")
                    );
            }
        );
    }
}
