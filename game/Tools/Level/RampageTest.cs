using Korvanth.Vashmere.Effects;
using Korvanth.Vashmere.Game.Rampage;

namespace Korvanth.Vashmere.Tools;

/// <summary>Adds a mark on the ground and the sound of a bat when a body is hit.</summary>
public sealed class RampageTest : Component
{
    [Field]
    private BloodDecalsParameters _decals = null!;

    [Field]
    private RampageSoundEvents _sounds = new();

    protected override void OnStarted()
    {
        BloodDecalsDrawer.Instance.Initialize(_decals.DecalsParameters);
        BloodDecalsDrawer.Instance.AddSprites([.. _decals.Decals]);
    }

    public void Strike(Vector3 point)
    {
        SoundManager.Instance.PlayOneShotAt(_sounds.BateKillSoundEvent, point);
        if (Physics.RayCast(point, -Vector3.UnitY, out var ground, _decals.CastDistance, Layers.BulletLayerMask))
            BloodDecalsDrawer.Instance.AddDecal(ground.Point, ground.Normal, _decals.Size, Rand.Range(0, _decals.Decals.Count));
    }
}
