using Korvanth.Vashmere.Game.UI.Weaponary;
using Korvanth.Vashmere.Match;
using Korvanth.Vashmere.Match.Defuse;
using Korvanth.Vashmere.Player;
using Korvanth.Vashmere.Weapons;

namespace Korvanth.Vashmere.Practice;

/// <summary>
/// Buys a gun, then armour, then grenades. Mostly rifles, now and then something else. A team without money agrees on saving or on cheap
/// guns, and where everything is free the player tries another gun after some deaths.
/// </summary>
internal sealed class PracticeShopper(PracticeSkill skill)
{
    private const float SecondsToChoose = 1;

    /// <summary>With more, nobody asks whether a grenade pays.</summary>
    private const int Plenty = 2000;

    /// <summary>Of a kind, one of so many that are the dearest the player can pay.</summary>
    private const int Choice = 2;

    /// <summary>Money with which everybody begins: too little to save.</summary>
    private const int PocketMoney = 1000;

    /// <summary>A cheap gun costs no more, so that the next round can bring a rifle.</summary>
    private const int CheapGun = 1800;
    private const int MoneyForPistol = 1300;
    private const int FreePistol = 200;
    private const int DeathsPerGun = 3;

    private float _nextPurchase;
    private int _viewId,
        _lives,
        _mostForGun;
    private bool _wantsGun;

    public void Shop(PlayerController player)
    {
        var match = GameController.Instance;
        var hasMoney = match is DefuseController;
        if (_viewId != player.ViewId)
        {
            (_viewId, _nextPurchase) = (player.ViewId, 0);
            _mostForGun = hasMoney ? AgreeOnPrice(player.Team) : int.MaxValue;
            _wantsGun = player.Weaponry.IsSlotEmpty(WeaponId.AKR.GetSlot()) || (hasMoney ? CanDoBetter(player) : _lives++ % DeathsPerGun == 0);
        }
        if (Time.Now < _nextPurchase || !match.GameButtons.GetView<WeaponBuyButton>().IsVisible)
            return;
        _nextPurchase = Time.Now + SecondsToChoose * Rand.Range(0.6f, 1.4f);
        if (_mostForGun == 0)
            return;
        if (_wantsGun && ChooseGun(match, player) is { } gun)
        {
            _wantsGun = false;
            match.SelectWeapon(gun);
        }
        else if (!BuyArmour(match, player.Team) && !(hasMoney && BuyPistol(match, player)))
            BuyGrenade(match, player);
    }

    /// <summary>One rifle among four pistols wins no round, so all bots of a team come to the same result.</summary>
    /// <returns>0 for saving.</returns>
    private int AgreeOnPrice(Team team)
    {
        var purses = PhotonNetwork.playerList.Where(player => player.GetTeam() == team).Select(player => player.GetMoney()).ToArray();
        var money = purses.Sum();
        if (money <= PocketMoney * purses.Length || money >= skill.Settings.SaveBelow * purses.Length)
            return int.MaxValue;
        return new Random(money).Next(2) == 0 ? 0 : CheapGun;
    }

    /// <summary>Whoever has kept a cheap gun for a while can pay a dear one.</summary>
    private bool CanDoBetter(PlayerController player) =>
        player.Weaponry.GetWeapon(WeaponId.AKR.GetSlot()) is { Parameters.Cost: <= CheapGun }
        && PhotonNetwork.player.GetMoney() > 1.6f * skill.Settings.SaveBelow;

    private WeaponParameters? ChooseGun(GameController match, PlayerController player)
    {
        var guns = match
            .BuyWeapons.Where(gun =>
                gun.Id.IsGun()
                && gun.Cost <= _mostForGun
                && gun.IsAvailableFor(player.Team)
                && !player.Weaponry.HasWeapon(gun.Id)
                && match.CanTakeWeapon(gun)
            )
            .ToArray();
        // With little money, everything but a pistol is as good as the next.
        if (_mostForGun == CheapGun && Array.FindAll(guns, gun => gun.Id.GetGunType() != GunType.Pistol) is { Length: > 0 } cheap)
            return cheap[Rand.Range(0, cheap.Length)];
        var kinds = skill.Settings.Guns.Where(habit => Array.Exists(guns, gun => gun.Id.GetGunType() == habit.Kind)).ToArray();
        var lot = Rand.Range(0, kinds.Sum(habit => habit.Popularity));
        foreach (var habit in kinds)
            if ((lot -= habit.Popularity) < 0)
            {
                var best = guns.Where(gun => gun.Id.GetGunType() == habit.Kind).OrderByDescending(gun => gun.Cost).Take(Choice).ToArray();
                return best[Rand.Range(0, best.Length)];
            }
        return null;
    }

    /// <summary>And pliers that are quicker, where they are sold.</summary>
    private static bool BuyArmour(GameController match, Team team)
    {
        foreach (var kind in (ReadOnlySpan<WeaponId>)[WeaponId.VestAndHelmet, WeaponId.Vest])
            if (
                Array.Find(match.Equipment, item => item.Id == kind) is { } armour
                && !match.HasPlayerInventory(armour)
                && match.CanTakeWeapon(armour)
            )
            {
                match.SelectEquipment(armour);
                return true;
            }
        if (
            Array.Find(match.BuyWeapons, item => item.Id == WeaponId.DefuseKit) is not { } kit
            || !kit.IsAvailableFor(team)
            || match.HasPlayerInventory(kit)
            || !match.CanTakeWeapon(kit)
        )
            return false;
        match.SelectWeapon(kit);
        return true;
    }

    /// <summary>A better one than everybody gets, where there is money for more than the gun.</summary>
    private static bool BuyPistol(GameController match, PlayerController player)
    {
        if (
            PhotonNetwork.player.GetMoney() < MoneyForPistol
            || player.Weaponry.GetWeapon(WeaponId.USP.GetSlot()) is { Parameters.Cost: > FreePistol }
        )
            return false;
        var better = match
            .BuyWeapons.Where(gun =>
                gun.Id.GetGunType() == GunType.Pistol && gun.Cost > FreePistol && gun.IsAvailableFor(player.Team) && match.CanTakeWeapon(gun)
            )
            .ToArray();
        if (better.Length == 0)
            return false;
        match.SelectWeapon(better[Rand.Range(0, better.Length)]);
        return true;
    }

    private void BuyGrenade(GameController match, PlayerController player)
    {
        var offered = match
            .BuyWeapons.Where(item => item.Id.IsGrenade() && !player.Weaponry.HasWeapon(item.Id) && match.CanTakeWeapon(item))
            .ToArray();
        if (offered.Length > 0 && (PhotonNetwork.player.GetMoney() > Plenty || skill.WantsToThrow()))
            match.SelectWeapon(offered[Rand.Range(0, offered.Length)]);
        else
            // Enough for this life.
            _nextPurchase = Time.Now + 30;
    }
}
