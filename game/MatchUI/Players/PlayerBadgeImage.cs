using Korvanth.Vashmere.Match;
using Korvanth.Vashmere.Profile;

namespace Korvanth.Vashmere.Game.UI;

public static class PlayerBadgeImage
{
    /// <summary>Shows the player's badge, or hides the image if they have none.</summary>
    public static void ShowBadge(Image image, PhotonPlayer player)
    {
        var sprite = player.HasBadge() ? Badges.GetSprite(player.GetBadgeId()) : null;
        image.Enabled = sprite != null;
        image.Sprite = sprite;
    }
}
