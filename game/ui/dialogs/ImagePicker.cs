namespace Korvanth.Vashmere.UI;

/// <summary>Lets the player choose a picture of their own.</summary>
public static class ImagePicker
{
    /// <param name="handler">Not called when there is no picture: then the player is told why.</param>
    /// <param name="maxSize">Pixels of the longer side. Larger pictures are made smaller.</param>
    public static void PickupImage(Action<Texture> handler, int maxSize) =>
        Device.PickPicture(
            maxSize,
            picture =>
            {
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
