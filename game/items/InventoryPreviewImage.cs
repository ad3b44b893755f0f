using Korvanth.Vashmere.Weapons;

namespace Korvanth.Vashmere.Items;

/// <summary>Shows the picture of an item. It is seen as soon as it has been drawn.</summary>
public sealed class InventoryPreviewImage : Component
{
    private RawImage? _rawImage;

    public RawImage RawImage => _rawImage != null ? _rawImage : _rawImage = this.GetRequireComponent<RawImage>();

    public void ShowItemPreview(int id) => Show(InventoryManager.Instance.GetSkinDefinition(id).BasePath);

    public void ShowWeaponPreview(WeaponId weaponId) => Show($"Weapons/{weaponId}/{weaponId}");

    /// <param name="skin">None for the plain weapon.</param>
    public void ShowSkinOrWeaponPreview(SkinDefinition? skin, WeaponId weaponId)
    {
        if (skin != null)
            ShowItemPreview(skin.NumId);
        else
            ShowWeaponPreview(weaponId);
    }

    private void Show(string path) => RawImage.Texture = Assets.Load<Texture>(path + "_Preview");
}
