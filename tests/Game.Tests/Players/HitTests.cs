using Korvanth.Vashmere.Match;
using Korvanth.Vashmere.Networking;
using Korvanth.Vashmere.Occlusion.Dynamic;
using Korvanth.Vashmere.Player;
using Korvanth.Vashmere.Weapons;

namespace Korvanth.Vashmere.Tests.Players;

/// <summary>Two complete clients: one player shoots the other.</summary>
public sealed class HitTests : IDisposable
{
    private const int Shooter = 0;
    private const int Victim = 1;

    private readonly Crowd _crowd = new(
        2,
        prepare: () =>
        {
            HitManager.Instance.Initialize(friendlyFire: false);
            RagdollManager.Instance.Init(new("Guard", "Harbour"), new("Raider", "Dust"), 1, new RagdollSettings { AutoRelease = false });
            var eye = new SceneObject("Eye", typeof(Camera), typeof(OcclusionCamera)).Transform;
            eye.Position = new(1.5f, 3, -8);
            eye.LookAt(new(1.5f, 1, 0));
        },
        weapons: WeaponId.GrenadeHE
    );

    public HitTests() => TakeSides(Team.Ct, Team.Tr);

    public void Dispose() => _crowd.Dispose();

    private void TakeSides(Team shooter, Team victim)
    {
        foreach (var viewer in (int[])[Shooter, Victim])
            _crowd[viewer]
                .Do(() =>
                {
                    foreach (var player in PhotonNetwork.playerList)
                        player.CustomProperties["team"] = (byte)(player.actorID == _crowd.Number(Shooter) ? shooter : victim);
                });
    }

    /// <summary>Once, at a bone, from where the shooter's eyes are.</summary>
    private void Shoot(BipedBone bone, float armorPenetration = 50, WeaponId weapon = WeaponId.Knife)
    {
        _crowd[Shooter]
            .Do(() =>
            {
                var (shooter, victim) = (_crowd.See(Shooter, Shooter)!, _crowd.See(Shooter, Victim)!);
                var from = shooter.MainCameraHolder.Position;
                var shot = new Bullet(armorPenetration);
                var hits = HitCaster.Cast(from, victim.CharacterBiped.GetBone(bone)!.Position - from, shot);
                foreach (var (receiver, records) in hits.PlayerHits)
                    receiver.ApplyShot(
                        new NetworkMessage
                        {
                            position = receiver.CachedTransform.Position,
                            direction = Maths.Normalize(hits.End - from),
                            weaponId = weapon,
                            hits = [.. records],
                        },
                        shooter.Hit
                    );
            });
        _crowd.Run(0.3);
    }

    private void EverybodySees(int health, int armor)
    {
        foreach (var viewer in (int[])[Shooter, Victim])
            _crowd[viewer]
                .Do(() =>
                {
                    var victim = PhotonNetwork.playerList.Single(p => p.actorID == _crowd.Number(Victim));
                    Assert.Equal((viewer, health, armor), (viewer, victim.GetHealth(), victim.GetArmor()));
                });
    }

    [Fact]
    public void A_shot_costs_by_where_it_hits_and_what_armour_stops_and_the_last_one_lets_him_fall_for_everybody()
    {
        // He begins with 99 health, 1 armour and no helmet.
        _crowd[Victim].Do(() => _crowd.See(Victim, Victim)!.SendSetArmor(50, false));
        _crowd.Run(0.3);
        Shoot(BipedBone.LeftCalf);
        EverybodySees(79, 50);
        Shoot(BipedBone.Spine2);
        EverybodySees(64, 35);

        Shoot(BipedBone.Head);
        EverybodySees(-26, 35);
        foreach (var viewer in (int[])[Shooter, Victim])
            _crowd[viewer]
                .Do(() =>
                {
                    Assert.Null(PlayerManager.Instance.GetPlayerByActorId(_crowd.Number(Victim)));
                    var lying = RagdollManager.Instance.GetRagdoll(_crowd.Number(Victim));
                    Assert.NotNull(lying);
                    Assert.True(lying.LodGroup.IsVisible);
                });
        _crowd.Run(3);
        var places = ((int[])[Shooter, Victim]).Select(viewer =>
            _crowd[viewer].Do(() => RagdollManager.Instance.GetRagdoll(_crowd.Number(Victim))!.Biped.Hip!.Position)
        );
        Assert.All(places, hip => Assert.InRange(hip.Y, 0.02f, 0.4f));
        Assert.InRange(Vector3.Distance(places.First(), places.Last()), 0, 1);
    }

    [Fact]
    public void Nobody_shoots_in_anothers_name_and_nobody_hurts_his_own_side()
    {
        var told = 0;
        _crowd[Victim]
            .Do(() =>
            {
                var (himself, other) = (_crowd.See(Victim, Victim)!, _crowd.See(Victim, Shooter)!);
                himself.Hit.SendHit(Report(WeaponId.Knife), other.Owner!, 0, 0);
                himself.Hit.SendHit(Report(WeaponId.GrenadeHE), other.Owner!, 0, 0);
                other.Hit.SendHit(Report(WeaponId.GrenadeHE), other.Owner!, 0, 0);
                HitManager.Instance.AddListener(new Ear(() => told++));
            });
        _crowd.Run(0.3);
        // What a grenade did is said by whom it struck, in the thrower's name; he had 1 armour.
        EverybodySees(90, 0);

        TakeSides(Team.Ct, Team.Ct);
        Shoot(BipedBone.Spine2);
        EverybodySees(90, 0);
        Assert.Equal(1, told);
    }

    private static NetworkMessage Report(WeaponId weapon) =>
        new() { weaponId = weapon, hits = [new BulletHitData { bone = BipedBone.Hip, damage = 10 }] };

    private sealed class Bullet(float armorPenetration) : HitParameters(100, armorPenetration, 100, 20, new Damage())
    {
        public override int GetDamage(PlayerHitbox hitbox, Vector3 direction, float distance) =>
            BipedMap.IsHeadBone(hitbox.Bone) ? 90
            : BipedMap.IsLegBone(hitbox.Bone) ? 20
            : 30;
    }

    private sealed class Ear(Action hear) : IHitEventListener
    {
        public void OnHitEvent(HitEvent hit) => hear();

        public void OnSuicideEvent(PhotonPlayer player) => hear();
    }
}
