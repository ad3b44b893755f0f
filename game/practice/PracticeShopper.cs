using Korvanth.Vashmere.Game.UI.Weaponary;
using Korvanth.Vashmere.Match;
using Korvanth.Vashmere.Player;
using Korvanth.Vashmere.Weapons;

namespace Korvanth.Vashmere.Practice;

/// <summary>Buys a gun and then a vest, as long as the match sells anything and the money lasts.</summary>
internal sealed class PracticeShopper
{
    private const float SecondsToChoose = 1;

    /// <summary>He takes one of so many that are the dearest he can pay, so that not all carry the same.</summary>
    private const int Choice = 3;

    private float _nextPurchase;

    public void Shop(PlayerController player)
    {
        var match = GameController.Instance;
        if (Time.Now < _nextPurchase || !match.GameButtons.GetView<WeaponBuyButton>().IsVisible)
            return;
        _nextPurchase = Time.Now + SecondsToChoose;
        if (player.Weaponry.IsSlotEmpty(WeaponId.AKR.GetSlot()) && FindGuns(match, player.Team) is { Length: > 0 } guns)
            match.SelectWeapon(guns[Rand.Range(0, guns.Length)]);
        else if (Array.Find(match.Equipment, item => item.Id == WeaponId.Vest) is { } vest && !match.HasPlayerInventory(vest))
            match.SelectEquipment(vest);
    }

    private static WeaponParameters[] FindGuns(GameController match, Team team) =>
        [
            .. match
                .BuyWeapons.Where(weapon => IsEasy(weapon.Id) && weapon.IsAvailableFor(team) && match.CanTakeWeapon(weapon))
                .OrderByDescending(gun => gun.Cost)
                .Take(Choice),
        ];

    /// <summary>One hits with it without a scope, and from afar.</summary>
    private static bool IsEasy(WeaponId id) => id.GetGunType() is GunType.Rifles or GunType.Smg;
}
