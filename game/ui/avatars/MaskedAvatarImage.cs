using Korvanth.Zenk.Avatar;

namespace Korvanth.Vashmere.UI;

/// <summary>A picture in a frame that goes with it.</summary>
public sealed class MaskedAvatarImage : Component
{
    [Field]
    private AvatarImage _avatarImage = null!;

    public void SetAvatar(ZenkAvatar? avatar)
    {
        SceneObject.SetActive(avatar != null);
        if (avatar != null)
            _avatarImage.SetAvatar(avatar);
    }
}
