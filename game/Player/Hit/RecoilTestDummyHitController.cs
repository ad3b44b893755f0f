using Korvanth.Vashmere.Effects;

namespace Korvanth.Vashmere.Player;

/// <summary>A dummy that never dies and only reports hits. No bullet goes through it.</summary>
public sealed class RecoilTestDummyHitController : HitController
{
    /// <summary>Whether it wears a vest. Then <see cref="GetDamage"/> leaves out the damage that the vest absorbs.</summary>
    public bool IsArmorEnabled { get; set; }

    protected override float PenetrationCost => 1000;

    /// <summary>Returns the total damage of a shot, including all its pellets.</summary>
    public int GetDamage(NetworkMessage shot) => shot.hits!.Sum(hit => hit.damage - (IsArmorEnabled ? hit.GetAbsorbedDamage() : 0));

    public override void ApplyDamage(NetworkMessage hitData, PlayerHitController? source) { }

    public override void ApplyShot(NetworkMessage hitData, PlayerHitController shooter)
    {
        foreach (var hit in hitData.hits!)
            SurfaceImpactsEmitter.Instance.EmitTargetImpact(hitData.weaponId, hit.point, -hitData.direction);
        HitManager.Instance.RaiseDummyHit(isKill: false);
        RaiseHitReceived(hitData);
    }
}
