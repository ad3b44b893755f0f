/*
 * Pins the byte format of the messages about dropped weapons, grenades, the bomb and defuse kits.
 * The tests serialise a message with known values and compare its length and chosen bytes, so a
 * field that moves or changes its width shows up as a wrong number. The tests for drops also read
 * the bytes back.
 */
using Korvanth.Vashmere.Networking;
using Korvanth.Vashmere.Weapons;

namespace Korvanth.Vashmere.Tests.Weapons;

/// <summary>Messages between clients. Their bytes must not change, because other clients read them.</summary>
public sealed class WeaponMessageTests
{
    [Fact]
    public void A_dropped_weapon_takes_sixty_bytes()
    {
        var drop = new WeaponDropMessage { WeaponId = WeaponId.Bomb, EulerAngles = new(1, 2, 3) };
        var bytes = drop.ToBytes();
        Assert.Equal(60, bytes.Length);
        // The id of the bomb is 100, written as four bytes with the lowest first.
        Assert.Equal([100, 0, 0, 0], bytes[..4]);

        drop.DropperViewId = 1001;
        drop.MagazineAmmo = -1;
        bytes = drop.ToBytes();
        // Looks at the end of the message alone. Reading it back then shows that the magazine
        // count of -1 keeps its sign.
        Assert.Equal([243, 249, 251, 255, 255, 255, 255, 0], bytes[^8..]);
        var read = NetMessage.FromBytes<WeaponDropMessage>(bytes);
        Assert.Equal((drop.WeaponId, drop.EulerAngles, 1001, -1), (read.WeaponId, read.EulerAngles, read.DropperViewId, read.MagazineAmmo));
    }

    [Fact]
    public void A_snapshot_of_drops_takes_forty_one_bytes_for_each()
    {
        Assert.Equal([0, 0], new WeaponDropSnapshotMessage().ToBytes());
        // The lists run in parallel: the entries at one index describe one drop, so they need the
        // same length. Two drops give 2 + 2 * 41 = 84 bytes.
        var two = new WeaponDropSnapshotMessage
        {
            WeaponIds = [WeaponId.AKR, WeaponId.USP],
            Positions = [new(1, 0, 0), new(2, 0, 0)],
            Rotations = new Vector3[2],
            Velocities = new Vector3[2],
            ReserveAmmoList = [90, 36],
            MagazineAmmoList = [30, 12],
        };
        var bytes = two.ToBytes();
        Assert.Equal(2 + 2 * 41, bytes.Length);
        Assert.Equal(two.MagazineAmmoList, NetMessage.FromBytes<WeaponDropSnapshotMessage>(bytes).MagazineAmmoList);
    }

    [Fact]
    public void Messages_of_grenades_the_bomb_and_kits_keep_their_format()
    {
        var smoke = new GrenadeThrowMessage { weaponId = WeaponId.GrenadeSmoke, throwType = ThrowType.Far }.ToBytes();
        Assert.Equal((36, 0x5C, 1), (smoke.Length, smoke[0], smoke[28]));
        // Progress is a float with the lowest byte first: 0.25 is 0x3E800000 and appears as 0, 0,
        // 0x80, 0x3E after the state. In the kit's message 0.5, or 0x3F000000, fills the last four
        // bytes.
        Assert.Equal([1, 0, 0, 0x80, 0x3E, 0], new BombStateMessage { State = BombState.Planting, Progress = 0.25f }.ToBytes());
        Assert.Equal([1, 0, 0, 0, 0, 0, 0, 0x3F], new DefuseKitStateMessage { State = DefuseKitState.Defusing, Progress = 0.5f }.ToBytes());
    }
}
