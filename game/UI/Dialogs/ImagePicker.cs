namespace Korvanth.Vashmere.UI;

/// <summary>Lets the player choose a picture from their files.</summary>
public static class ImagePicker
{
    private static readonly PerApp<bool> _isChoosing = new();

    /// <param name="handler">Receives the picture. If none was chosen, the player sees a message instead.</param>
    /// <param name="maxSize">The longer side in pixels. Larger pictures are scaled down.</param>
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
