/*
 * Checks that clients agree on who gets a weapon from the ground and where it lies. Weapons are
 * dropped by handing the drop manager a message from Drop, without any keys. Take names a drop by
 * its number, which counts up from 0 in the order of dropping, and the crowd lists drops as that
 * number and the weapon, as in "0 GrenadeSmoke".
 */
using Korvanth.Vashmere.Weapons;

namespace Korvanth.Vashmere.Tests.Weapons;

/// <summary>Weapons on the ground go to the first player who takes them, on every client.</summary>
public sealed class DropTests
{
    [Fact]
    public void Only_one_of_two_players_gets_the_same_weapon()
    {
        using var crowd = Armoury.Open(3);
        crowd[0].Do(() => WeaponDropManager.Instance.DropImmediately(Drop(WeaponId.GrenadeSmoke, crowd.Own(0).ViewId, new(0, 1, 3))));
        crowd.Run(1);
        Assert.All(Enumerable.Range(0, 3), viewer => Assert.Equal("0 GrenadeSmoke", crowd.Drops(viewer)));

        // Both players ask before the crowd runs again, so neither can know of the other's
        // request.
        foreach (var taker in (int[])[1, 2])
            crowd[taker]
                .Do(() =>
                {
                    WeaponDropManager.Instance.Take(0);
                    // The manager stays busy until its request is answered.
                    Assert.True(WeaponDropManager.Instance.IsBusy);
                });
        crowd.Run(0.5);

        Assert.All(Enumerable.Range(0, 3), viewer => Assert.Equal("", crowd.Drops(viewer)));
        // Passes if exactly one of the two has the grenade; which one is left open.
        Assert.Single([1, 2], taker => crowd.Own(taker).Weaponry.HasWeapon(WeaponId.GrenadeSmoke));
        // The loser must be released as well, or that player could take nothing more.
        Assert.All([1, 2], taker => Assert.False(crowd[taker].Do(() => WeaponDropManager.Instance.IsBusy)));

        // Nobody takes a weapon from afar.
        crowd[0].Do(() => WeaponDropManager.Instance.DropImmediately(Drop(WeaponId.GrenadeFlash, crowd.Own(0).ViewId, new(0, 1, 50))));
        crowd.Run(0.5);
        // The second drop has number 1, although drop 0 is gone. It was dropped at 50 metres, so
        // the request must change nothing.
        crowd[1].Do(() => WeaponDropManager.Instance.Take(1));
        crowd.Run(0.5);
        Assert.All(Enumerable.Range(0, 3), viewer => Assert.Equal("1 GrenadeFlash", crowd.Drops(viewer)));
    }

    [Fact]
    public void A_dropped_weapon_lies_in_the_same_place_for_everybody()
    {
        using var crowd = Armoury.Open(2);
        // Client 1 has to be the bomber before it drops the bomb.
        crowd[1].Do(() => BombManager.Instance.Carrier.SetInitBomberIsMe());
        crowd.Run(0.5);
        crowd[1].Do(() => WeaponDropManager.Instance.DropImmediately(Drop(WeaponId.Bomb, crowd.Own(1).ViewId, new(0, 1.5f, 3))));
        crowd.Run(2);
        var (own, seen) = (Place(0), Place(1));
        Assert.InRange(own.Y, 0, 0.12f);
        // The bomb starts at 3 metres with a forward speed of 3, so it must come to rest farther
        // on.
        Assert.InRange(own.Z, 3.5f, 6);
        Assert.Equal(0, Vector3.Distance(own, seen), 0.05f);

        Vector3 Place(int viewer) => crowd[viewer].Do(() => WeaponDropManager.Instance.Drops.Single().CachedTransform.Position);
    }

    private static WeaponDropMessage Drop(WeaponId weapon, int dropper, Vector3 position) =>
        new()
        {
            WeaponId = weapon,
            DropperViewId = dropper,
            Position = position,
            Velocity = new(0, 1, 3),
            AngularVelocity = new(3, 1, 0),
        };
}
