/*
 * Lets one client of a Crowd send or do what the rules of the game forbid, then checks what the
 * clients hold afterwards. Do runs code as the given client, and See(viewer, who) returns that
 * viewer's copy of a player. Messages need time to arrive, so the networked tests run the crowd
 * before they assert. The snapshot test needs no second client, as it only asks IsPossible.
 */
using Korvanth.Vashmere.Match;
using Korvanth.Vashmere.Networking;
using Korvanth.Vashmere.Player;
using Korvanth.Vashmere.Tests.Weapons;
using Korvanth.Vashmere.Weapons;

namespace Korvanth.Vashmere.Tests.Players;

public sealed class RightsTests
{
    [Fact]
    public void Players_cannot_change_the_life_or_position_of_others()
    {
        using var crowd = new Crowd(2);
        crowd[1]
            .Do(() =>
            {
                // Client 1 acts here on its own copy of player 0, whom it does not own.
                var victim = crowd.See(1, 0)!;
                victim.View.RPC("SetArmorViaServer", PhotonTargets.AllBufferedViaServer, 0, false);
                victim.View.RPC("DieViaServer", PhotonTargets.AllViaServer);
                PhotonNetwork.RaiseEvent(10, new object[] { 99, 0, null!, victim.ViewId }, true, null);
            });
        crowd.Run(0.5);
        // Both clients are asked, because a change refused by only one of them would leave the two
        // in disagreement.
        foreach (var viewer in (int[])[0, 1])
        {
            var player = crowd.See(viewer, 0)!;
            crowd[viewer].Do(() => Assert.Equal((100, true), (player.Health, player.Owner!.HasHelmet())));
        }
        Assert.Equal(0, crowd.See(0, 0)!.Network.Epoch);
    }

    [Fact]
    public void Players_cannot_heal_or_protect_themselves_with_forged_messages()
    {
        using var crowd = Armoury.Open(2);
        // The real hit comes first: it takes health down to 40 at most, so any healing by the
        // later messages would show.
        Hit(damage: 60, penetration: 100);
        Hit(damage: 1, penetration: -100_000);
        // If the 100 or the 900 were taken over, health or armour would leave the ranges checked
        // below.
        crowd[0]
            .Do(() => crowd.Own(0).View.RPC("InstantiateViaServer", PhotonTargets.AllBufferedViaServer, 100, 900, true, true, 100_000f));
        crowd.Run(0.3);
        foreach (var viewer in (int[])[0, 1])
            crowd[viewer]
                .Do(() =>
                {
                    var player = crowd.See(viewer, 0)!.Owner!;
                    Assert.InRange(player.GetHealth(), 1, 40);
                    Assert.InRange(player.GetArmor(), 0, 100);
                    Assert.False(player.IsUntouchable(PhotonNetwork.time));
                });

        void Hit(int damage, float penetration)
        {
            var hit = new BulletHitData
            {
                bone = BipedBone.Hip,
                damage = damage,
                armorPenetration = penetration,
            };
            // The victim's own client reports the hit, and the run afterwards delivers it before
            // the next message is sent.
            crowd[0].Do(() => crowd.Own(0).Hit.ApplyDamage(new NetworkMessage { weaponId = WeaponId.Knife, hits = [hit] }, null));
            crowd.Run(0.3);
        }
    }

    [Fact]
    public void Impossible_weapons_in_a_snapshot_are_detected()
    {
        using var crowd = Armoury.Open(1);
        crowd[0]
            .Do(() =>
            {
                // The unchanged snapshot has to pass first; otherwise the refusals below would
                // prove nothing about the added entries.
                Assert.True(Snapshot().IsPossible());
                Assert.False(Snapshot(new WeaponEntry { WeaponId = (WeaponId)66, Slot = 1 }).IsPossible());
                Assert.False(Snapshot(new WeaponEntry { WeaponId = WeaponId.Knife, Slot = 3 }).IsPossible());
                Assert.False(Snapshot(new WeaponEntry { WeaponId = WeaponId.DefuseKit, Slot = 4 }).IsPossible());
                // Type and state both say gun, but the id is a grenade: each part exists, only the
                // combination is impossible.
                var armed = Snapshot();
                (armed.KitType, armed.KitId, armed.KitState) = (WeaponType.Gun, WeaponId.GrenadeHE, new GunSnapshot());
                Assert.False(armed.IsPossible());
            });

        WeaponrySnapshot Snapshot(params WeaponEntry[] more)
        {
            var snapshot = crowd.Own(0).Weaponry.GetSnapshot();
            snapshot.Entries.AddRange(more);
            return snapshot;
        }
    }

    [Fact]
    public void Impossibly_fast_movements_are_ignored()
    {
        using var crowd = new Crowd(2);
        var (cheat, seen) = (crowd.See(0, 0)!, crowd.See(1, 0)!);
        for (var frame = 0; frame < 300; frame++)
        {
            // One metre a frame would add up to 300 m, yet at most 45 m may remain at the end.
            crowd[0].Do(() => cheat.Transform.Position += new Vector3(0, 0, 1));
            crowd.Step();
        }
        crowd.Run(1);
        Assert.InRange(cheat.Network.Epoch, 1, 20);
        // Owner and viewer must end at the same place, so the correction has to reach the owner's
        // copy as well.
        Assert.Equal(cheat.Transform.Position.Z, seen.Transform.Position.Z, 0.01);
        Assert.InRange(cheat.Transform.Position.Z, 0, 45);
    }
}
