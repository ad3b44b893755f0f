/*
 * Fills one card with a weapon set and reports that set when the card is chosen. SetLoadout and
 * SetBonus both go through Set, which stores the set and the bonus and then updates the name, the
 * preview and the three grenade icons. Select passes the same stored pair to OnSelected, so a card
 * must be filled before it can be chosen.
 */
using Korvanth.Vashmere.Items;
using Korvanth.Vashmere.UI;
using Korvanth.Vashmere.Weapons;

namespace Korvanth.Vashmere.Match.Escalation;

/// <summary>Shows a set of weapons: a large picture of the main weapon and an icon for each grenade.</summary>
public sealed class LoadoutView : View
{
    [Field]
    private Button _selectButton = null!;

    [Field]
    private InventoryPreviewImage _primarySlotPreview = null!;

    [Field]
    private Label _nameText = null!;

    [Field]
    private Image _flashGrenadeSlot = null!;

    /// <summary>Marks the additional grenade of the MVP.</summary>
    [Field]
    private Image _flashGrenadeMvp = null!;

    [Field]
    private Image _heGrenadeSlot = null!;

    [Field]
    private Image _heGrenadeMvp = null!;

    [Field]
    private Image _smokeGrenadeSlot = null!;

    [Field]
    private Image _smokeGrenadeMvp = null!;

    [Field]
    private Label _keyText = null!;

    private LoadoutDefinition _loadout = null!;
    private MvpBonus? _bonus;

    public Action<LoadoutDefinition, MvpBonus?>? OnSelected { get; set; }

    protected override void OnCreated() => _selectButton.Clicked += Select;

    /// <summary>Shows the number of the key that chooses this set.</summary>
    public void SetKey(int number) => _keyText.Text = $"{number}";

    public void Select() => OnSelected?.Invoke(_loadout, _bonus);

    public void SetLoadout(LoadoutDefinition loadout) => Set(loadout, null);

    public void SetBonus(MvpBonus bonus) => Set(bonus.Loadout, bonus);

    /// <summary>
    /// Stores the pair before the grenade icons are updated, because Show reads the fields.
    /// </summary>
    private void Set(LoadoutDefinition loadout, MvpBonus? bonus)
    {
        (_loadout, _bonus) = (loadout, bonus);
        _nameText.Text = WeaponManager.Instance.GetParameters(loadout.PrimaryWeapon).DisplayName;
        var skin = (int)WeaponManager.Instance.GetEquippedSkinId(loadout.PrimaryWeapon);
        _primarySlotPreview.ShowSkinOrWeaponPreview(
            InventoryManager.Instance.IsSkin(skin) ? InventoryManager.Instance.GetSkinDefinition(skin) : null,
            loadout.PrimaryWeapon
        );
        Show(WeaponId.GrenadeFlash, _flashGrenadeSlot, _flashGrenadeMvp);
        Show(WeaponId.GrenadeHE, _heGrenadeSlot, _heGrenadeMvp);
        Show(WeaponId.GrenadeSmoke, _smokeGrenadeSlot, _smokeGrenadeMvp);
    }

    private void Show(WeaponId grenade, Image slot, Image mvp)
    {
        // Without a bonus, or with a bonus that has no grenade, the left side is null and equals
        // no grenade, so nothing is marked.
        var isExtra = _bonus?.WeaponId == grenade;
        // If the set has only a flash grenade and the bonus is an HE grenade, the flash icon
        // appears unmarked, the HE icon appears marked and the smoke icon is hidden.
        slot.SceneObject.SetActive(isExtra || _loadout.OtherSlots.Contains(grenade));
        mvp.SceneObject.SetActive(isExtra);
    }
}
