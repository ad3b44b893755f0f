using Korvanth.Vashmere.Player;
using Korvanth.Vashmere.Player.Test;
using Korvanth.Vashmere.Weapons;

namespace Korvanth.Vashmere.Tools;

/// <summary>A level in which the key T kills the player with the same shot each time, to test ragdolls.</summary>
public sealed class RagdollTesting : LevelTesting
{
    private const int Deadly = 1000;

    /// <summary>In metres.</summary>
    private const float EyeDistance = 3;

    [Field]
    private BipedBone _bone;

    /// <summary>The weapon decides the impulse of the shot.</summary>
    [Field]
    private WeaponId _weaponId;

    /// <summary>The origin of the shot.</summary>
    [Field]
    private Transform _directionCube = null!;

    /// <summary>Leaves enough time to watch the ragdoll.</summary>
    protected override float SpawnPause => 4;

    /// <summary>How Y strikes the fallen body again.</summary>
    [Field]
    private RagdollTester _tester = null!;

    [Field]
    private RampageTest _rampage = null!;

    protected override void OnKeys()
    {
        if (Input.KeyDown(Key.Y))
            StrikeAgain();
        if (Input.KeyDown(Key.U))
            _tester.RagdollController.IfAlive()?.ResetPose();
        if (!Input.KeyDown(Key.T) || Player == null)
            return;
        var middle = Player.Transform.Position + Vector3.UnitY;
        var place = middle + Player.Transform.Right * EyeDistance + Vector3.UnitY;
        WatchFrom(place, Maths.LookRotation(middle - place, Vector3.UnitY));
        _rampage.Strike(middle);
        var gun = (GunParameters)WeaponResources.LoadParameters(_weaponId);
        Shoot(
            _weaponId,
            Player.Transform.Position - _directionCube.Position,
            new BulletHitData
            {
                bone = _bone,
                armorPenetration = gun.ArmorPenetration,
                damage = Deadly,
                impulse = gun.Impulse,
                point = Player.Transform.Position,
            }
        );
    }

    private void StrikeAgain()
    {
        if (RagdollManager.Instance.GetRagdoll(PhotonNetwork.player.actorID) is not { } body)
            return;
        (_tester.RagdollControl, _tester.BipedMap) = (body, body.Biped);
        _tester.RagdollController = body.GetOrAdd<TestRagdollController>();
        _tester.RagdollController.Hit(_tester.HitDirector.Forward * _tester.TargetImpulse, _tester.TargetBone);
    }
}
