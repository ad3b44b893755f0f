using System.Globalization;
using Korvanth.Vashmere.Items;
using Korvanth.Vashmere.Player;
using Korvanth.Vashmere.UI;
using Korvanth.Vashmere.Weapons;

namespace Korvanth.Vashmere.Game.UI;

/// <summary>Shows who killed the player, with which weapon, and the damage between the two.</summary>
public sealed class WhoKillView : View
{
    [Field]
    private InventoryPreviewImage _previewImage = null!;

    [Field]
    private Label _weaponText = null!;

    /// <summary>An element in the colour of the weapon's rarity.</summary>
    [Field]
    private Graphic _colorPanel = null!;

    [Field]
    private SceneObject _statTrackMarker = null!;

    [Field]
    private Label _statTrackValue = null!;

    [Field]
    private Color _defaultColor = Color.White;

    [Field]
    private PlayerView _playerView = null!;

    [Field]
    private Label _damageTakenText = null!;

    [Field]
    private Label _damageGivenText = null!;

    /// <param name="hit">The last hit.</param>
    /// <param name="damageTaken">The damage by the killer in this life.</param>
    public void Show(HitEvent hit, int damageTaken, int damageGiven)
    {
        Show();
        _playerView.Show(hit.Shooter);
        var inventory = InventoryManager.Instance;
        var skin = hit.Skin;
        _previewImage.ShowSkinOrWeaponPreview(skin, hit.Weapon.Id);
        _weaponText.Text = skin != null ? inventory.GetDisplayName(skin.NumId) : hit.Weapon.DisplayName;
        _colorPanel.Color = skin != null ? inventory.GetItemColor(skin.NumId) : _defaultColor;
        ShowCounter(hit, skin);
        _damageTakenText.Text = damageTaken.ToString(CultureInfo.InvariantCulture);
        _damageGivenText.Text = damageGiven.ToString(CultureInfo.InvariantCulture);
    }

    /// <summary>Shows the weapon's kill counter, which only counts in its owner's hands.</summary>
    private void ShowCounter(HitEvent hit, SkinDefinition? skin)
    {
        var counts = skin is StatTrackSkinDefinition && hit.WeaponOwnerId == hit.Shooter.actorID;
        _statTrackMarker.SetActive(counts);
        _statTrackValue.SceneObject.SetActive(counts);
        if (counts)
            _statTrackValue.Text = hit.Shooter.GetStatTrackValue(skin!.Id).ToString(CultureInfo.InvariantCulture);
    }
}
