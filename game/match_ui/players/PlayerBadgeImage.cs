using Korvanth.Vashmere.Match;
using Korvanth.Workshop.Items;

namespace Korvanth.Vashmere.Game.UI;

public static class PlayerBadgeImage
{
    private static readonly PerApp<Dictionary<int, Sprite?>> _sprites = new(() => []);

    /// <summary>The badge that he wears, or nothing.</summary>
    public static void ShowBadge(Image image, PhotonPlayer player) => ShowBadge(image, player.HasBadge() ? player.GetBadgeId() : 0);

    /// <param name="id">0 for none.</param>
    public static void ShowBadge(Image image, int id)
    {
        var sprite = id == 0 ? null : GetSprite(id);
        image.Enabled = sprite != null;
        image.Sprite = sprite;
    }

    /// <summary>None for what is no badge: the number comes from another client.</summary>
    private static Sprite? GetSprite(int id)
    {
        var sprites = _sprites.Value;
        if (!sprites.TryGetValue(id, out var sprite))
            sprites[id] = sprite = Item.All.FirstOrDefault(item => item.Id == id && item.Kind == "Badge") is { } badge
                ? new Sprite(ResourceLoader.Load<Texture>($"Inventory/Badges/{badge.Name}/{badge.Name}_Preview"))
                : null;
        return sprite;
    }
}
