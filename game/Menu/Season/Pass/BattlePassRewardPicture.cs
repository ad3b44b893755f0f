/*
 * Picks a picture for a reward, first the season's own, then that of its first item, and adds the
 * rarity colour and the coins where the content has places for them.
 */
using Korvanth.Vashmere.Items;
using Korvanth.Vashmere.Missions;
using Korvanth.Zenk.GameEvents;

namespace Korvanth.Vashmere.Main.Season;

/// <summary>The small picture of a level's reward. The season can define its own picture; otherwise the item's picture is used.</summary>
public sealed class BattlePassRewardPicture : Component
{
    private static readonly Log _log = Log.GetLogger(nameof(BattlePassRewardPicture));

    [Field]
    private Image _sprite = null!;

    [Field]
    private InventoryPreviewImage _itemPreview = null!;

    /// <summary>Has the colour of the item's rarity.</summary>
    [Field]
    private Panel? _colorPanel;

    [Field]
    private CanvasGroup? _glow;

    [Field]
    private Label? _coinsText;

    public void Show(ZenkGamePassLevel level)
    {
        var (reward, inventory) = (level.Reward, InventoryManager.Instance);
        var sprite = GameEventManager.Instance.GetRewardDefinition(level)?.Sprite;
        // Only the first item counts, and only if the inventory knows it. Otherwise 0 stands for
        // no item.
        var item = reward.Items is [var first, ..] && inventory.HasDefinition(first.ItemDefinitionId) ? first.ItemDefinitionId : 0;
        _sprite.Sprite = sprite;
        _sprite.SceneObject.SetActive(sprite != null);
        _itemPreview.SceneObject.SetActive(sprite == null && item != 0);
        if (sprite == null && item != 0)
            _itemPreview.ShowItemPreview(item);
        else if (sprite == null && !reward.IsEmpty)
            _log.Error($"Level {level.Level} of the season has a reward without a picture", this);
        // The rarity colour follows the item even when the season's picture is shown. Without an
        // item it is clear, which also removes the colour of an earlier reward.
        var color = item != 0 ? inventory.GetItemColor(inventory.GetItemDefinition(item)) : Color.Clear;
        if (_colorPanel != null)
            _colorPanel.Color = color;
        if (_glow != null)
            _glow.Color = color;
        if (_coinsText == null)
            return;
        var coins = reward.GetCurrencyAmount((int)Currency.Coins);
        _coinsText.SceneObject.SetActive(coins != null);
        // Without coins the label is hidden and its text becomes empty. Otherwise the amount is
        // shown without decimals.
        _coinsText.Text = $"{coins?.Value:0}";
    }
}
