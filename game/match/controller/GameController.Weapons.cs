using Korvanth.Vashmere.Game.UI.Weaponary;
using Korvanth.Vashmere.Weapons;

namespace Korvanth.Vashmere.Match;

/// <summary>The weapons of the match: which there are, what the local player gets, and when and what he may buy.</summary>
public abstract partial class GameController
{
    private const float BuyPollSeconds = 0.1f;

    private readonly Dictionary<WeaponId, WeaponParameters> _weaponsById = [];
    private readonly Dictionary<WeaponId, EquipmentParameters> _equipmentById = [];
    private Routine? _buyTime;

    public WeaponParameters[] Weapons { get; private set; } = [];

    /// <summary>What can be bought.</summary>
    public WeaponParameters[] BuyWeapons { get; private set; } = [];
    public EquipmentParameters[] Equipment { get; private set; } = [];

    protected virtual void InitWeapons()
    {
        Weapons = WeaponResources.LoadParametersOfIds(GetWeaponIds());
        BuyWeapons = WeaponResources.LoadParametersOfIds(GetBuyWeaponIds());
        Equipment = WeaponResources.LoadEquipmentParametersOfIds(GetEquipmentIds());
        foreach (var weapon in Weapons)
            _weaponsById.Add(weapon.Id, weapon);
        foreach (var item in Equipment)
            _equipmentById.Add(item.Id, item);
    }

    /// <summary>All that can be carried in this mode; guns and blades, unless it says otherwise.</summary>
    protected virtual WeaponId[] GetWeaponIds() => WeaponResources.GetBaseWeaponIds();

    protected virtual WeaponId[] GetBuyWeaponIds() => GetWeaponIds();

    protected virtual WeaponId[] GetEquipmentIds() => [];

    public WeaponParameters GetWeaponParameters(WeaponId id) => _weaponsById[id];

    // ---- what the player gets ----

    /// <summary>Into his hand, at once.</summary>
    public void SetPlayerWeapon(WeaponId id)
    {
        _log.DebugFormat("SetPlayerWeapon {0}", id);
        if (PlayerController != null)
            PlayerController.Weaponry.AddWeapon(CreateWeapon(id));
        else
            _log.Warning("Can't set weapon, player not spawned");
    }

    /// <summary>One that he had before, as it looked then.</summary>
    protected void SetPlayerWeapon(SavedWeapon saved)
    {
        var skin = saved.Skin;
        if (saved.OwnerActorId == GetLocalPlayer().actorID && skin != WeaponManager.Instance.GetEquippedSkinId(saved.WeaponId))
        {
            _log.ErrorFormat("Skin {0} of {1} is not equipped any more", skin, saved.WeaponId);
            skin = default;
        }
        PlayerController!.Weaponry.AddWeapon(WeaponManager.Instance.CreateWeapon(saved.WeaponId, saved.OwnerActorId, skin));
    }

    protected virtual WeaponController CreateWeapon(WeaponId id) => WeaponManager.Instance.CreateLocalWeapon(id);

    /// <summary>The blade that he has chosen for this team.</summary>
    protected virtual void GiveDefaultWeapon() => SetPlayerWeapon(WeaponMaterialManager.Instance.GetEquippedKnifeId());

    /// <summary>Whatever he carries.</summary>
    public WeaponParameters[] GetPlayerWeapons()
    {
        if (PlayerController != null)
            return [.. PlayerController.Weaponry.GetWeapons().Select(weapon => weapon.Parameters)];
        _log.Warning("Can't get weapon's, player not spawned");
        return [];
    }

    // ---- buying ----

    /// <summary>Whether the mode sells anything.</summary>
    protected abstract bool IsWeaponBuySupported { get; }

    /// <summary>Whether the local player may buy now.</summary>
    protected abstract bool CanBuyWeapons { get; }

    /// <summary>Whether weapons lie about after their owners have died or thrown them away.</summary>
    public abstract bool IsWeaponDropSupported { get; }

    public virtual bool CanTakeWeapon(InventoryParameters item) => true;

    /// <summary>The local player has chosen a weapon to buy.</summary>
    public virtual void SelectWeapon(WeaponParameters weapon)
    {
        if (CanTakeWeapon(weapon))
            SetPlayerWeapon(weapon.Id);
    }

    public virtual void SelectEquipment(EquipmentParameters equipment)
    {
        if (CanTakeWeapon(equipment))
            ApplyEquipment(equipment);
    }

    protected virtual void ApplyEquipment(EquipmentParameters equipment)
    {
        if (PlayerController == null)
            EngineLog.Warning("Can't set equipment, player not spawned");
        else if (equipment.Id == WeaponId.VestAndHelmet)
            PlayerController.SendSetArmor(100, helmet: true);
        else if (equipment.Id == WeaponId.Vest)
            PlayerController.SendSetArmor(100, GetLocalPlayer().HasHelmet());
    }

    /// <summary>He has it already.</summary>
    public virtual bool HasPlayerInventory(InventoryParameters item) =>
        item.Id switch
        {
            WeaponId.DefuseKit => PlayerController!.Weaponry.Kit is { WeaponId: WeaponId.DefuseKit },
            WeaponId.Vest => GetLocalPlayer().GetArmor() == 100,
            WeaponId.VestAndHelmet => GetLocalPlayer().HasHelmet(),
            _ => GetPlayerWeapons().Any(weapon => weapon.Id == item.Id),
        };

    /// <summary>Who has a whole vest pays only for the helmet.</summary>
    public virtual int GetItemCost(InventoryParameters item)
    {
        var player = GetLocalPlayer();
        var hasVest = item.Id == WeaponId.VestAndHelmet && player.GetArmor() == 100 && !player.HasHelmet();
        return hasVest ? item.Cost - _equipmentById[WeaponId.Vest].Cost : item.Cost;
    }

    protected void OnWeaponBuyButton()
    {
        if (IsWeaponBuySupported && CanBuyWeapons)
            WeaponBuyHud!.OpenIfClosed();
    }

    protected void CloseWeaponBuyHud()
    {
        if (WeaponBuyHud is { IsOpened: true })
            WeaponBuyHud.Close();
    }

    /// <summary>From now on the player may buy, as long as the mode allows it.</summary>
    /// <param name="startTime">Seconds of the room's clock.</param>
    protected void StartWeaponBuyTime(double startTime, float duration)
    {
        StopRoutine(_buyTime);
        _buyTime = StartRoutine(WeaponBuyRoutine(startTime, duration));
    }

    private IEnumerator WeaponBuyRoutine(double startTime, float duration)
    {
        var button = GameButtons.GetView<WeaponBuyButton>();
        while (PhotonNetwork.time - startTime is var elapsed && elapsed <= duration && PlayerController != null)
        {
            button.SetVisible(CanBuyWeapons);
            if (CanBuyWeapons)
            {
                var left = (float)(duration - elapsed);
                WeaponBuyHud!.SetTimeLeft(left);
                button.SetTimeLeft(left);
            }
            else
                CloseWeaponBuyHud();
            yield return new WaitSeconds(BuyPollSeconds);
        }
        button.Hide();
        CloseWeaponBuyHud();
        _buyTime = null;
    }

    /// <summary>The local player has thrown it away.</summary>
    public virtual void OnWeaponDropped(WeaponParameters weapon) => ShowAlert("Alert/YouDropped", weapon);

    /// <summary>He has picked it up.</summary>
    public virtual void OnWeaponTaken(WeaponParameters weapon) => ShowAlert("Alert/YouTake", weapon);

    private void ShowAlert(string text, WeaponParameters weapon) => AlertView.Show(TextUtils.Format(Texts.Get(text), weapon.DisplayName));
}
