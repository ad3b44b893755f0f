/*
 * Publishes the local player's charm ids for both teams through the network player, then reads the
 * owner's ids back when the weapon is shown. This lets a carrier see the charm of whoever owns the
 * weapon. The base class decides when to call Show and Hide.
 */
using Korvanth.Vashmere.Items;
using Korvanth.Vashmere.Match;
using Korvanth.Vashmere.Player;

namespace Korvanth.Vashmere.Weapons;

/// <summary>Shows the owner's charm on the first-person weapon, and tells the room about the local player's charms.</summary>
public sealed class WeaponCharmController : SkinDecoration
{
    /// <summary>
    /// True from attaching to detaching. The base class calls Hide before each Show, so this keeps
    /// Hide from detaching a charm that was never attached.
    /// </summary>
    private bool _isAttached;

    public override void Initialize(WeaponSetup setup)
    {
        base.Initialize(setup);
        CharmManager.EnsureCreated();
    }

    public override void SetPlayer(PlayerController player)
    {
        base.SetPlayer(player);
        if (!IsOwners(player))
            return;
        var (ct, tr) = (EquippedCharms(Team.Ct), EquippedCharms(Team.Tr));
        // Skips the update if the room already has the same charms.
        if (!PhotonNetwork.player.HasCharms(ct, tr))
            PhotonNetwork.player.SetCharms(ct, tr);
    }

    private static Dictionary<WeaponId, int> EquippedCharms(Team team) =>
        WeaponMaterialManager.Instance.GetEquippedByTeam(team)!.ToDictionary(skin => skin.Key, skin => skin.Value.Properties.GetCharmId());

    protected override void Show()
    {
        // Without the manager, or once the owner can't be found in the room, the weapon stays
        // bare.
        if (!CharmManager.HasInstance || PhotonPlayer.Find(OwnerActorId) is not { } owner)
            return;
        var charm = owner.GetCharm(WeaponManager.SideFor(Parameters, owner.GetTeam()), WeaponId);
        if (charm == 0)
            return;
        _isAttached = true;
        CharmManager.Instance.AttachCharm(charm, WeaponId, WeaponMap);
    }

    protected override void Hide()
    {
        if (!_isAttached)
            return;
        _isAttached = false;
        if (CharmManager.HasInstance)
            CharmManager.Instance.DetachCharm(WeaponMap);
    }
}
