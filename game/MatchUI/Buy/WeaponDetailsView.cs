using System.Globalization;
using Korvanth.Vashmere.Items;
using Korvanth.Vashmere.UI;
using Korvanth.Vashmere.Weapons;

namespace Korvanth.Vashmere.Game.UI.Weaponary;

/// <summary>Shows the details of an item: how it will look in the player's hands, and its parameters.</summary>
public sealed class WeaponDetailsView : View
{
    private const float GlowAlpha = 0.3f;

    [Field]
    private Label _nameText = null!;

    /// <summary>The name of the player's skin in the colour of its rarity.</summary>
    [Field]
    private Label _skinText = null!;

    /// <summary>The background in the colour of the skin.</summary>
    [Field]
    private Panel _glow = null!;

    [Field]
    private InventoryPreviewImage _previewImage = null!;

    [Field]
    private Label _costText = null!;

    [Field]
    private GunParametersView _gunParamtersView = null!;

    protected override void OnCreated()
    {
        _gunParamtersView.Show();
        Clear();
    }

    /// <summary>Sets the weapons of the match. The bars are relative to the best of them.</summary>
    public void SetInventories(WeaponParameters[] weapons) => _gunParamtersView.SetGuns([.. weapons.OfType<GunParameters>()]);

    /// <summary>Hides the details because no item is selected.</summary>
    public void Clear() => Hide();

    /// <param name="hasPrice">False in modes without money.</param>
    public void Show(InventoryParameters item, bool hasPrice)
    {
        Show();
        _nameText.Text = WeaponItemsView.GetName(item);
        _costText.Text = hasPrice ? string.Create(CultureInfo.InvariantCulture, $"${item.Cost:N0}") : "";
        var skinId = item is WeaponParameters ? WeaponManager.Instance.GetEquippedSkinId(item.Id) : InventoryId.None;
        var skin = skinId == InventoryId.None ? null : InventoryManager.Instance.GetSkinDefinition((int)skinId);
        ShowSkin(skin);
        _previewImage.ShowSkinOrWeaponPreview(skin, item.Id);
        if (item is GunParameters gun)
            _gunParamtersView.ShowGun(gun);
        else
            _gunParamtersView.Hide();
    }

    private void ShowSkin(SkinDefinition? skin)
    {
        _skinText.Text = skin == null ? "" : InventoryManager.Instance.GetDisplayName(skin.NumId);
        _skinText.Color = skin == null ? Color.Clear : InventoryManager.Instance.GetItemColor(skin.NumId);
        _glow.Shadow = _skinText.Color.WithAlpha(skin == null ? 0 : GlowAlpha);
    }
}
