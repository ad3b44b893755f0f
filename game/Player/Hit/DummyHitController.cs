/*
 * Keeps a training dummy's health and armour in local fields and works out shots against them.
 * ApplyShot subtracts all hits of a message first, lets the dummy fall if no health is left, and
 * only then informs the listeners. Whoever handles OnHitAction on a fatal shot therefore runs
 * after OnKillAction and finds the dummy already inactive.
 */
using Korvanth.Vashmere.Effects;

namespace Korvanth.Vashmere.Player;

/// <summary>Handles hits on a training dummy. Its health is not sent to other clients.</summary>
public sealed class DummyHitController : HitController
{
    private const string DummyId = "Tr_Dummy";

    private readonly float _maxHealth = 100;
    private readonly float _maxArmor = 100;
    private BipedMap _bipMap = null!;
    private float _health = 100;
    private float _armor = 100;

    /// <summary>Whether it wears armour. A change takes effect with the next <see cref="ResetHealth"/>.</summary>
    public bool ArmorEnabled { get; set; }

    /// <summary>Called for each hit. The second argument says whether the dummy wears armour.</summary>
    public Action<NetworkMessage, bool>? OnHitAction { get; set; }
    public Action<DummyKillEvent>? OnKillAction { get; set; }

    public override void OnCharacterBipedSet(BipedMap bipedMap)
    {
        _bipMap = bipedMap;
        base.OnCharacterBipedSet(bipedMap);
    }

    /// <summary>
    /// Restores only the numbers; the scene object that Fall has switched off is not switched on
    /// here.
    /// </summary>
    public void ResetHealth()
    {
        _health = _maxHealth;
        _armor = ArmorEnabled ? _maxArmor : 0;
    }

    public override void ApplyDamage(NetworkMessage hitData, PlayerHitController? source) =>
        throw new NotImplementedException("Explosions do not hurt training dummies.");

    public override void ApplyShot(NetworkMessage hitData, PlayerHitController shooter)
    {
        foreach (var hit in hitData.hits!)
        {
            // Armour absorbs no more than is left of it. With 10 armour, a hit of 50 that could
            // absorb 30 absorbs 10, so armour drops to 0 and health by 40.
            var absorbed = Math.Min(_armor, hit.GetAbsorbedDamage());
            _armor -= absorbed;
            _health -= hit.damage - absorbed;
        }
        if (_health <= 0)
            Fall(hitData);
        RaiseHitReceived(hitData);
        OnHitAction?.Invoke(hitData, ArmorEnabled);
        HitManager.Instance.RaiseDummyHit(isKill: _health <= 0);
        foreach (var hit in hitData.hits!)
            SurfaceImpactsEmitter.Instance.EmitTargetImpact(hitData.weaponId, hit.point, -hitData.direction);
    }

    private void Fall(NetworkMessage hitData)
    {
        // The ragdoll is spawned from the biped while the dummy is still active. It gets no
        // starting velocity, and the local player counts as the shooter.
        RagdollManager.Instance.Spawn(new RagdollSpawnInfo(0, DummyId, _bipMap, Vector3.Zero), hitData, PhotonNetwork.player);
        SceneObject.SetActive(false);
        OnKillAction?.Invoke(new DummyKillEvent(hitData, ArmorEnabled, hitData.hits!.Any(hit => hit.bone == BipedBone.Head)));
    }
}
