using Korvanth.Vashmere.Weapons;

namespace Korvanth.Vashmere.Match;

/// <summary>The weapons of the match and of the local player.</summary>
public abstract partial class GameController
{
    private readonly Dictionary<WeaponId, WeaponParameters> _weaponsById = [];

    public WeaponParameters[] Weapons { get; private set; } = [];

    /// <summary>The weapons that players can buy.</summary>
    public WeaponParameters[] BuyWeapons { get; private set; } = [];
    public EquipmentParameters[] Equipment { get; private set; } = [];

    protected virtual void InitWeapons()
    {
        Weapons = WeaponResources.LoadParametersOfIds(GetWeaponIds());
        BuyWeapons = WeaponResources.LoadParametersOfIds(GetBuyWeaponIds());
        Equipment = WeaponResources.LoadEquipmentParametersOfIds(GetEquipmentIds());
        foreach (var weapon in Weapons)
            _weaponsById.Add(weapon.Id, weapon);
    }

    /// <summary>The weapons that players can carry in this mode. By default all guns and knives.</summary>
    protected virtual WeaponId[] GetWeaponIds() => WeaponResources.GetBaseWeaponIds();

    protected virtual WeaponId[] GetBuyWeaponIds() => GetWeaponIds();

    protected virtual WeaponId[] GetEquipmentIds() => [];

    public WeaponParameters GetWeaponParameters(WeaponId id) => _weaponsById[id];

    /// <summary>Gives a weapon to the player, who takes it out at once.</summary>
    public void SetPlayerWeapon(WeaponId id)
    {
        _log.Debug($"SetPlayerWeapon {id}");
        if (PlayerController != null)
            PlayerController.Weaponry.AddWeapon(WeaponManager.Instance.CreateLocalWeapon(id));
        else
            _log.Warning("Can't set weapon, player not spawned");
    }

    /// <summary>Gives a saved weapon back to the player, with its skin.</summary>
    protected void SetPlayerWeapon(SavedWeapon saved)
    {
        var skin = saved.Skin;
        if (saved.OwnerActorId == GetLocalPlayer().actorID && skin != WeaponManager.Instance.GetEquippedSkinId(saved.WeaponId))
        {
            _log.Error($"Skin {skin} of {saved.WeaponId} is not equipped any more");
            skin = default;
        }
        PlayerController!.Weaponry.AddWeapon(WeaponManager.Instance.CreateWeapon(saved.WeaponId, saved.OwnerActorId, skin));
    }

    /// <summary>Gives the player the knife that they have equipped for this team.</summary>
    protected virtual void GiveDefaultWeapon() => SetPlayerWeapon(WeaponMaterialManager.Instance.GetEquippedKnifeId());

    public WeaponParameters[] GetPlayerWeapons()
    {
        if (PlayerController != null)
            return [.. PlayerController.Weaponry.GetWeapons().Select(weapon => weapon.Parameters)];
        _log.Warning("Can't get weapon's, player not spawned");
        return [];
    }

    /// <summary>The shop, or null if the mode has none.</summary>
    public WeaponShop? Shop { get; private set; }

    protected virtual WeaponShop? CreateShop() => null;

    /// <summary>Whether dead players leave weapons behind and living ones can drop theirs.</summary>
    public abstract bool IsWeaponDropSupported { get; }

    /// <summary>Called when the local player has dropped a weapon.</summary>
    public void OnWeaponDropped(WeaponParameters weapon) => ShowAlert("Alert/YouDropped", weapon);

    /// <summary>Called when the local player has picked up a weapon.</summary>
    public void OnWeaponTaken(WeaponParameters weapon) => ShowAlert("Alert/YouTake", weapon);

    private void ShowAlert(string text, WeaponParameters weapon) =>
        Display.AlertView.Show(TextUtils.Format(Texts.Get(text), weapon.DisplayName));
}
