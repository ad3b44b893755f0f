using Korvanth.Vashmere.Match;
using Korvanth.Vashmere.Match.Defuse;
using Korvanth.Vashmere.Player;
using Korvanth.Vashmere.Weapons;

namespace Korvanth.Vashmere.Practice;

/// <summary>
/// Buys a gun, then armour, then grenades. The gun is usually a rifle. A team with little money saves together. In modes where
/// everything is free, the bot tries another gun after some deaths.
/// </summary>
internal sealed class PracticeShopper(PracticeSkill skill)
{
    private const float SecondsToChoose = 1;

    /// <summary>A bot chooses among this many of the most expensive guns of a kind that it can afford.</summary>
    private const int Choice = 3;

    /// <summary>The money at the start of a match. It is too little for saving to make sense.</summary>
    private const int PocketMoney = 1000;
    private const int DeathsPerGun = 3;

    private float _nextPurchase;
    private int _viewId,
        _lives;
    private bool _wantsGun;

    public void Shop(PlayerController player)
    {
        var match = GameController.Instance;
        var hasMoney = match is DefuseController;
        if (_viewId != player.ViewId)
        {
            (_viewId, _nextPurchase) = (player.ViewId, 0);
            _wantsGun = !hasMoney && _lives++ % DeathsPerGun == 0;
        }
        if (Time.Now < _nextPurchase || match.Shop is not { CanBuyWeapons: true } shop)
            return;
        _nextPurchase = Time.Now + SecondsToChoose * Rand.Range(0.6f, 1.4f);
        if (hasMoney && IsSaving(player.Team))
            return;
        if ((_wantsGun || player.Weaponry.IsSlotEmpty(WeaponId.AKR.GetSlot())) && ChooseGun(shop, player) is { } gun)
        {
            _wantsGun = false;
            shop.SelectWeapon(gun);
        }
        else if (!BuyArmour(shop))
            BuyGrenade(shop, player);
    }

    /// <summary>Whether the team is saving money. It saves together, because a single rifle does not win a round.</summary>
    private bool IsSaving(Team team)
    {
        var money = PhotonNetwork.playerList.Where(player => player.GetTeam() == team).Average(player => player.GetMoney());
        return money > PocketMoney && money < skill.Settings.SaveBelow;
    }

    private WeaponParameters? ChooseGun(WeaponShop shop, PlayerController player)
    {
        var guns = shop.BuyWeapons.Where(gun => gun.Id.IsGun() && gun.IsAvailableFor(player.Team) && shop.CanTakeWeapon(gun)).ToArray();
        var kinds = skill.Settings.Guns.Where(habit => Array.Exists(guns, gun => IsWorthIt(gun, habit, player))).ToArray();
        var lot = Rand.Range(0, kinds.Sum(habit => habit.Popularity));
        foreach (var habit in kinds)
            if ((lot -= habit.Popularity) < 0)
            {
                var best = guns.Where(gun => IsWorthIt(gun, habit, player)).OrderByDescending(gun => gun.Cost).Take(Choice).ToArray();
                return best[Rand.Range(0, best.Length)];
            }
        return null;
    }

    /// <summary>Whether the gun is better than the one that the bot has.</summary>
    private static bool IsWorthIt(WeaponParameters gun, PracticeGunHabit habit, PlayerController player) =>
        gun.Id.GetGunType() == habit.Kind && !player.Weaponry.HasWeapon(gun.Id);

    private static bool BuyArmour(WeaponShop shop)
    {
        foreach (var kind in (ReadOnlySpan<WeaponId>)[WeaponId.VestAndHelmet, WeaponId.Vest])
            if (
                Array.Find(shop.Equipment, item => item.Id == kind) is { } armour
                && !shop.HasPlayerInventory(armour)
                && shop.CanTakeWeapon(armour)
            )
            {
                shop.SelectEquipment(armour);
                return true;
            }
        return false;
    }

    private void BuyGrenade(WeaponShop shop, PlayerController player)
    {
        var offered = shop
            .BuyWeapons.Where(item => item.Id.IsGrenade() && !player.Weaponry.HasWeapon(item.Id) && shop.CanTakeWeapon(item))
            .ToArray();
        if (offered.Length > 0 && skill.WantsToThrow())
            shop.SelectWeapon(offered[Rand.Range(0, offered.Length)]);
        else
            // Buy nothing more in this life.
            _nextPurchase = Time.Now + 30;
    }
}
