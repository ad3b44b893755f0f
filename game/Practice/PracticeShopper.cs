using Korvanth.Vashmere.Match;
using Korvanth.Vashmere.Match.Defuse;
using Korvanth.Vashmere.Match.Escalation;
using Korvanth.Vashmere.Player;
using Korvanth.Vashmere.Weapons;

namespace Korvanth.Vashmere.Practice;

/// <summary>
/// Buys a gun, then armour, then a better pistol and grenades. The gun is usually a rifle. After a lost round, a team with little money saves
/// for the next one together. In modes where everything is free, the bot tries another gun after some deaths.
/// </summary>
internal sealed class PracticeShopper(PracticeSkill skill)
{
    private const float SecondsToChoose = 1;

    /// <summary>A bot chooses among this many of the most expensive guns of a kind that it can afford.</summary>
    private const int Choice = 2;

    /// <summary>With less money than this, a bot does not replace the pistol that everybody gets.</summary>
    private const int MoneyForPistol = 1300;
    private const int FreePistol = 200;
    private const float OwnPistolShare = 0.4f;

    /// <summary>With more money than this, a bot buys every grenade that it can carry.</summary>
    private const int Plenty = 900;
    private const int DeathsPerGun = 3;

    /// <summary>One in this many bots of a team buys smoke.</summary>
    private const int SmokeBearers = 3;

    private float _nextPurchase;
    private int _viewId,
        _lives,
        _mostForGun;
    private bool _wantsGun;

    public void Shop(PlayerController player)
    {
        var match = GameController.Instance;
        // Players cannot move until they have chosen a set of weapons.
        if (match is EscalationGameController escalation)
            escalation.FinishLoadoutChoice();
        var hasMoney = match is DefuseController;
        if (_viewId != player.ViewId)
        {
            // The first bot only buys after the last one has counted the team's money.
            (_viewId, _nextPurchase) = (player.ViewId, hasMoney ? Time.Now + SecondsToChoose * Rand.Range(1f, 2f) : 0);
            _mostForGun = match is DefuseController rounds ? AgreeOnPrice(rounds, player.Team) : int.MaxValue;
            _wantsGun = player.Weaponry.IsSlotEmpty(WeaponId.AKR.GetSlot()) || (hasMoney ? IsRich : _lives++ % DeathsPerGun == 0);
        }
        if (Time.Now < _nextPurchase || _mostForGun == 0 || match.Shop is not { CanBuyWeapons: true } shop)
            return;
        _nextPurchase = Time.Now + SecondsToChoose * Rand.Range(0.6f, 1.4f);
        if (_wantsGun && ChooseGun(shop, player) is { } gun)
        {
            _wantsGun = false;
            shop.SelectWeapon(gun);
        }
        else if (!BuyArmour(shop, player.Team) && !(hasMoney && BuyPistol(shop, player)))
            BuyGrenade(shop, player);
    }

    /// <summary>
    /// The most that a gun may cost in this life, or 0 if the team buys nothing. All bots of a team come to the same result, because a single
    /// rifle does not win a round.
    /// </summary>
    private int AgreeOnPrice(DefuseController match, Team team)
    {
        var room = PhotonNetwork.room!;
        var isLastChance = room.GetTeamScore(team.GetOpposite()) >= match.MaxRounds / 2;
        if (room.GetTeamLosses(team) == 0 || isLastChance)
            return int.MaxValue;
        var money = (int)PhotonNetwork.playerList.Where(player => player.GetTeam() == team).Average(player => player.GetMoney());
        if (money >= skill.Settings.SaveBelow)
            return int.MaxValue;
        // Even if this round is lost, too, the money must be enough for rifles in the next one.
        return Math.Max(0, money + match.GetNextLossReward(team) - skill.Settings.SaveFor);
    }

    /// <summary>Whether the bot has so much money that it replaces its gun by a more expensive one.</summary>
    private bool IsRich => PhotonNetwork.player.GetMoney() > 1.2f * skill.Settings.SaveBelow;

    private WeaponParameters? ChooseGun(WeaponShop shop, PlayerController player)
    {
        var least = IsRich ? player.Weaponry.GetWeapon(WeaponId.AKR.GetSlot())?.Parameters.Cost ?? 0 : 0;
        var guns = shop
            .BuyWeapons.Where(gun =>
                gun.Id.IsGun()
                && gun.Cost > least
                && gun.Cost <= _mostForGun
                && !player.Weaponry.HasWeapon(gun.Id)
                && IsFor(shop, player, gun)
            )
            .ToArray();
        var large = Array.FindAll(guns, gun => gun.Id.GetGunType() != GunType.Pistol);
        if (large.Length == 0)
            return ChoosePistol(guns, player.Team);
        // All cheap guns are equally useful.
        if (_mostForGun < int.MaxValue)
            return large[Rand.Range(0, large.Length)];
        // A rich bot that wants a kind without a better gun keeps its own one.
        var kinds = skill
            .Settings.Guns.Where(habit => least > 0 || Array.Exists(large, gun => gun.Id.GetGunType() == habit.Kind))
            .ToArray();
        var lot = Rand.Range(0, kinds.Sum(habit => habit.Popularity));
        foreach (var habit in kinds)
            if ((lot -= habit.Popularity) < 0)
            {
                var best = large.Where(gun => gun.Id.GetGunType() == habit.Kind).OrderByDescending(gun => gun.Cost).Take(Choice).ToArray();
                return best.Length > 0 ? best[Rand.Range(0, best.Length)] : null;
            }
        return null;
    }

    /// <summary>Prefers the pistol that only the bot's own team can buy.</summary>
    private static WeaponParameters? ChoosePistol(WeaponParameters[] pistols, Team team)
    {
        var better = Array.FindAll(pistols, pistol => pistol.Id.GetGunType() == GunType.Pistol && pistol.Cost > FreePistol);
        var own = Array.FindAll(better, pistol => !pistol.IsAvailableFor(team.GetOpposite()));
        var choice = own.Length > 0 && Rand.Value < OwnPistolShare ? own : better;
        return choice.Length > 0 ? choice[Rand.Range(0, choice.Length)] : null;
    }

    private static bool IsFor(WeaponShop shop, PlayerController player, WeaponParameters item) =>
        item.IsAvailableFor(player.Team) && shop.CanTakeWeapon(item);

    /// <summary>Buys armour, or a defuse kit where it is sold. False if the bot has both or cannot pay for them.</summary>
    private static bool BuyArmour(WeaponShop shop, Team team)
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
        if (
            Array.Find(shop.BuyWeapons, item => item.Id == WeaponId.DefuseKit) is not { } kit
            || !kit.IsAvailableFor(team)
            || shop.HasPlayerInventory(kit)
            || !shop.CanTakeWeapon(kit)
        )
            return false;
        shop.SelectWeapon(kit);
        return true;
    }

    private static bool BuyPistol(WeaponShop shop, PlayerController player)
    {
        if (
            PhotonNetwork.player.GetMoney() < MoneyForPistol
            || player.Weaponry.GetWeapon(WeaponId.USP.GetSlot()) is { Parameters.Cost: > FreePistol }
        )
            return false;
        if (ChoosePistol(Array.FindAll(shop.BuyWeapons, gun => IsFor(shop, player, gun)), player.Team) is not { } pistol)
            return false;
        shop.SelectWeapon(pistol);
        return true;
    }

    /// <summary>Around a bomb, one cloud of smoke is enough for a team, and flashes help those who attack. Elsewhere nobody needs smoke.</summary>
    private static bool IsUseful(WeaponId grenade, PlayerController player)
    {
        var bringsSmoke = BombManager.IsNetworkReady && PracticeTeam.Rank(player) % SmokeBearers == 0;
        return grenade switch
        {
            WeaponId.GrenadeSmoke => bringsSmoke,
            WeaponId.GrenadeFlash => !bringsSmoke && (player.Team == Team.Tr || !BombManager.IsNetworkReady),
            _ => true,
        };
    }

    private void BuyGrenade(WeaponShop shop, PlayerController player)
    {
        var offered = shop
            .BuyWeapons.Where(item =>
                item.Id.IsGrenade() && IsUseful(item.Id, player) && !player.Weaponry.HasWeapon(item.Id) && shop.CanTakeWeapon(item)
            )
            .ToArray();
        if (offered.Length > 0 && (PhotonNetwork.player.GetMoney() > Plenty || skill.WantsToThrow()))
            shop.SelectWeapon(offered[Rand.Range(0, offered.Length)]);
        else
            // Buy nothing more in this life.
            _nextPurchase = Time.Now + 30;
    }
}
