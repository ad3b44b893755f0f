using Korvanth.Vashmere.Effects;

namespace Korvanth.Vashmere.Player;

/// <summary>A dummy that never falls and only tells what has hit it. No bullet gets through it.</summary>
public sealed class RecoilTestDummyHitController : HitController
{
    /// <summary>It wears a whole vest: <see cref="GetDamage"/> leaves out what that would take.</summary>
    public bool IsArmorEnabled { get; set; }

    protected override float PenetrationCost => 1000;

    /// <summary>What a shot costs whoever stands there, all its pellets together.</summary>
    public int GetDamage(NetworkMessage shot) =>
        shot.hits!.Sum(hit => hit.damage - (IsArmorEnabled ? (int)((100f - hit.armorPenetration) * hit.damage / 100f) : 0));

    public override void ApplyDamage(NetworkMessage hitData, PlayerHitController? source) { }

    public override void ApplyShot(NetworkMessage hitData, PlayerHitController shooter)
    {
        foreach (var hit in hitData.hits!)
            SurfaceImpactsEmitter.Instance.EmitTargetImpact(hitData.weaponId, hit.point, -hitData.direction);
        HitManager.Instance.RaiseDummyHit(isKill: false);
        RaiseHitReceived(hitData);
    }
}
