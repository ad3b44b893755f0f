/*
 * Supplies the bounds and test points for occlusion from the weapon's collider, which Init must
 * find first.
 */
using Korvanth.Vashmere.Occlusion.Dynamic;

namespace Korvanth.Vashmere.Weapons;

/// <summary>Hides a dropped weapon while it is behind walls.</summary>
public sealed class WeaponOcclusionController : ObjectOccludee
{
    private Collider _collider = null!;

    public WeaponDropController DropController { get; private set; } = null!;

    public override void Init()
    {
        base.Init();
        _collider = this.GetRequireComponent<Collider>();
        DropController = this.GetRequireComponent<WeaponDropController>();
    }

    public override Box GetBounds() => _collider.Bounds;

    public override List<Vector3> GetTestPoints(Vector3 observer)
    {
        // The observer plays no part: the centre and two opposite corners stand for the whole box.
        var box = _collider.Bounds;
        return [box.Center, box.Max, box.Min];
    }
}
