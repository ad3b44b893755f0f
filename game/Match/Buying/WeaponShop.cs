using Korvanth.Vashmere.Game.UI.Weaponary;
using Korvanth.Vashmere.Weapons;

namespace Korvanth.Vashmere.Match;

/// <summary>Gives the local player what they choose on the buy screen, free of charge. It opens for some seconds of each life.</summary>
public class WeaponShop(GameController match)
{
    private const float PollSeconds = 0.1f;

    private static readonly Log _log = Log.GetLogger(nameof(WeaponShop));

    private Routine? _buyTime;
    private double _closingTime;

    /// <summary>Raised after the local player has received a weapon.</summary>
    public event Action<WeaponParameters>? WeaponTaken;

    /// <summary>Players can also buy weapons that are meant for the other team.</summary>
    public bool SellsToBothTeams { get; init; }

    public WeaponParameters[] BuyWeapons => match.BuyWeapons;
    public EquipmentParameters[] Equipment => match.Equipment;

    protected GameController Match => match;

    private static WeaponBuyHud Hud => WeaponBuyHud.Instance!;

    /// <summary>The local player may buy now.</summary>
    public virtual bool CanBuyWeapons => match.PlayerController != null && PhotonNetwork.time <= _closingTime;

    /// <summary>
    /// Whether the sender of a call could have bought armour. All clients get the same answer, so that nobody can renew theirs during a fight.
    /// </summary>
    /// <param name="age">Seconds since the sender's spawn.</param>
    public virtual bool SellsArmorTo(double age, PhotonMessageInfo info) => false;

    public void OnWeaponBuyButton()
    {
        if (CanBuyWeapons)
            Hud.OpenIfClosed();
    }

    /// <summary>From now on the player can buy whenever the shop allows it.</summary>
    /// <param name="startTime">Seconds on the room's clock.</param>
    /// <param name="duration">Seconds. Infinity for the player's whole life.</param>
    public void StartWeaponBuyTime(double startTime, float duration)
    {
        _closingTime = startTime + duration;
        match.StopRoutine(_buyTime);
        _buyTime = match.StartRoutine(WeaponBuyRoutine());
    }

    private IEnumerator WeaponBuyRoutine()
    {
        var button = match.GameButtons.GetView<WeaponBuyButton>();
        while (match.PlayerController != null && PhotonNetwork.time <= _closingTime)
        {
            button.SetVisible(CanBuyWeapons);
            if (!CanBuyWeapons)
                CloseHud();
            else if (double.IsFinite(_closingTime))
            {
                var left = (float)(_closingTime - PhotonNetwork.time);
                Hud.SetTimeLeft(left);
                button.SetTimeLeft(left);
            }
            yield return new WaitSeconds(PollSeconds);
        }
        Close();
    }

    /// <summary>The time is over, or the player has left the level.</summary>
    public void Close()
    {
        match.StopRoutine(_buyTime);
        _buyTime = null;
        match.GameButtons.GetView<WeaponBuyButton>().Hide();
        CloseHud();
    }

    private static void CloseHud()
    {
        if (WeaponBuyHud.Instance is { IsOpened: true } hud)
            hud.Close();
    }

    public virtual bool CanTakeWeapon(InventoryParameters item) => true;

    /// <summary>The player has chosen a weapon on the buy screen.</summary>
    public virtual void SelectWeapon(WeaponParameters weapon)
    {
        if (!CanTakeWeapon(weapon))
            return;
        match.SetPlayerWeapon(weapon.Id);
        WeaponTaken?.Invoke(weapon);
    }

    /// <summary>The player has chosen armour on the buy screen.</summary>
    public virtual void SelectEquipment(EquipmentParameters equipment)
    {
        if (CanTakeWeapon(equipment))
            ApplyEquipment(equipment);
    }

    protected void ApplyEquipment(EquipmentParameters equipment)
    {
        var player = match.PlayerController;
        if (player == null)
            _log.Warning("Can't set equipment, player not spawned");
        else if (equipment.Id == WeaponId.VestAndHelmet)
            player.Life.SendSetArmor(100, helmet: true);
        else if (equipment.Id == WeaponId.Vest)
            player.Life.SendSetArmor(100, player.Life.ExpectedHelmet);
    }

    public bool HasPlayerInventory(InventoryParameters item) =>
        item.Id switch
        {
            WeaponId.DefuseKit => match.PlayerController!.Weaponry.Kit is { WeaponId: WeaponId.DefuseKit },
            WeaponId.Vest => match.PlayerController!.Life.ExpectedArmor == 100,
            WeaponId.VestAndHelmet => match.PlayerController!.Life.ExpectedHelmet,
            _ => match.GetPlayerWeapons().Any(weapon => weapon.Id == item.Id),
        };

    /// <summary>A player with a full vest pays only for the helmet.</summary>
    public int GetItemCost(InventoryParameters item)
    {
        var hasVest = item.Id == WeaponId.VestAndHelmet && match.PlayerController!.Life is { ExpectedArmor: 100, ExpectedHelmet: false };
        return hasVest ? item.Cost - Array.Find(Equipment, other => other.Id == WeaponId.Vest)!.Cost : item.Cost;
    }
}
