using Korvanth.Vashmere.Player;

namespace Korvanth.Vashmere.Weapons;

/// <summary>A place of a level that arms whoever comes near without this weapon. Others learn of it by his hands alone.</summary>
public sealed class WeaponPickupPoint : Component
{
    /// <summary>Metres.</summary>
    [Field]
    private float _distance = 1;

    [Field]
    private WeaponId _weaponId;

    private Transform _transform = null!;

    protected override void OnCreated() => _transform = Transform;

    protected override void OnFrame()
    {
        var player = PlayerManager.Instance.LocalPlayer;
        if (player == null || Vector3.Distance(player.Transform.Position, _transform.Position) >= _distance)
            return;
        if (!player.Weaponry.HasWeapon(_weaponId))
            player.Weaponry.AddWeaponById(_weaponId, WeaponSetMode.SetAndTake);
    }
}
