using Korvanth.Engine.Animation;

namespace Korvanth.Vashmere.Weapons;

/// <summary>Gives out weapons and takes them back.</summary>
public sealed class WeaponManager : LazySingleton<WeaponManager>
{
    private readonly Dictionary<WeaponId, Stack<WeaponController>> _free = [];

    /// <param name="ownerId">Number of the player for whom it is made.</param>
    public WeaponController CreateWeapon(WeaponId id, int ownerId, InventoryId skinId)
    {
        var weapon = _free.TryGetValue(id, out var free) && free.TryPop(out var waiting) ? waiting : Build(id);
        weapon.SceneObject.SetActive(true);
        weapon.Assign(ownerId, skinId);
        return weapon;
    }

    public WeaponController CreateDefaultKnife() => CreateWeapon(WeaponId.Knife, 0, InventoryId.None);

    public void ReleaseWeapon(WeaponController weapon)
    {
        weapon.Release();
        weapon.SceneObject.SetActive(false);
        weapon.Transform.SetParent(Transform, keepWorld: false);
        if (!_free.TryGetValue(weapon.WeaponId, out var free))
            _free[weapon.WeaponId] = free = [];
        free.Push(weapon);
    }

    private WeaponController Build(WeaponId id)
    {
        if (!id.IsKnife())
            throw new NotSupportedException($"There is no {id} to carry yet.");
        var path = $"Weapons/{id}/{id}";
        var model = Clone(ResourceLoader.Load<SceneObject>(path + "_Parts"), Transform);
        foreach (var renderer in model.GetComponentsInChildren<MeshRenderer>(inactive: true))
            renderer.Material = ResourceLoader.Load<Material>(path + "_PBR");
        // It lies in whatever hand holds it.
        model.AddComponent<Animator>().Graph = ResourceLoader.Load<AnimatorGraph>("Motion/Weapon");
        var weapon = model.AddComponent<KnifeController>();
        weapon.Setup(ResourceLoader.Load<WeaponParameters>(path), WeaponPlacements.Of(ResourceLoader.Load<Hold>(path + "_Hold")));
        return weapon;
    }
}
