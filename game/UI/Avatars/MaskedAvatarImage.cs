using Korvanth.Zenk.Avatar;

namespace Korvanth.Vashmere.UI;

/// <summary>An avatar with a frame. Both are hidden if there is no avatar.</summary>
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
