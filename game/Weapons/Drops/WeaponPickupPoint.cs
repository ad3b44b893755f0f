using Korvanth.Vashmere.Player;

namespace Korvanth.Vashmere.Weapons;

/// <summary>Gives its weapon to nearby players who don't have one. Other clients see it in their hands.</summary>
public sealed class WeaponPickupPoint : Component
{
    /// <summary>The distance, in metres, at which a player gets the weapon.</summary>
    [Field]
    private float _distance = 1;

    [Field]
    private WeaponId _weaponId;

    /// <summary>The position of the displayed weapon relative to this object, in metres.</summary>
    [Field]
    private Vector3 _shownAt;

    private Transform _transform = null!;
    private bool _isShown;

    protected override void OnCreated() => _transform = Transform;

    protected override void OnFrame()
    {
        var player = PlayerManager.Instance.LocalPlayer;
        if (player == null)
            return;
        if (!_isShown)
            Show();
        if (Vector3.Distance(player.Transform.Position, _transform.Position) >= _distance)
            return;
        if (!player.Weaponry.HasWeapon(_weaponId))
            player.Weaponry.AddWeaponById(_weaponId, WeaponSetMode.SetAndTake);
    }

    /// <summary>Shows the weapon. Call this after the match has loaded its weapons.</summary>
    private void Show()
    {
        _isShown = true;
        var weapon = Clone(WeaponResources.LoadModel(_weaponId), _transform);
        weapon.GetRequireComponent<WeaponMap>().Init();
        var model = weapon.GetRequireComponent<WeaponLodGroup>();
        model.Init(_weaponId);
        model.SetLayer(WeaponLodGroup.OthersLayer);
        model.UseCombinedMesh();
        var material = weapon.GetRequireComponent<WeaponMaterialController>();
        material.Setup(_weaponId);
        material.UpdateMaterial();
        weapon.Transform.SetLocal(_shownAt, Maths.Euler(0, 90, 0));
        weapon.Transform.LocalScale = new Vector3(WeaponManager.Instance.GetParameters(_weaponId).FixScale);
    }
}
