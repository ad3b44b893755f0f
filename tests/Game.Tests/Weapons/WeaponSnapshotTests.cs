/*
 * Pins the bytes that weapons write into their snapshots. BytesOf serialises a message into a new
 * writer, and the tests compare the result with fixed sizes and values, first for empty snapshots
 * and then for a filled one.
 */
using Korvanth.Vashmere.Networking;
using Korvanth.Vashmere.Weapons;

namespace Korvanth.Vashmere.Tests.Weapons;

/// <summary>Other clients read these bytes, so their order must not change.</summary>
public sealed class WeaponSnapshotTests
{
    [Fact]
    public void The_snapshot_of_an_idle_weapon_is_small()
    {
        Assert.Equal(17, BytesOf(new GunSnapshot()).Length);
        Assert.Equal([0], BytesOf(new KnifeSnapshot()));
        Assert.Empty(BytesOf(new GrenadeSnapshot()));
        Assert.Equal([0, 0], BytesOf(new WeaponTakeRequest()));
    }

    [Fact]
    public void The_snapshot_of_a_gun_keeps_its_format()
    {
        var gun = new GunSnapshot
        {
            magazineAmmo = 29,
            reserveAmmo = 90,
            gunState = 4,
            gunStateTime = 1,
            aimState = 2,
            aimStateTime = 2,
            animationEvents = [new() { kind = (byte)WeaponEventType.MagazineIn, time = 1 }],
        };
        gun.shotEvents.Add(
            new SyncShotData
            {
                kind = SyncShotData.Stopped,
                time = 2,
                shots = [],
            }
        );
        var bytes = BytesOf(gun);

        // The shot events come first: a count of 1 in two bytes, the kind, and the time 2 as a
        // float with the lowest byte first.
        Assert.Equal([1, 0, SyncShotData.Stopped, 0, 0, 0, 64], bytes[..7]);
        // The two ammunition counts take two bytes each, and the states one byte each, followed by
        // their times: 0, 0, 128, 63 is the float 1. The animation events follow with their count,
        // kind and time.
        Assert.Equal([29, 0, 90, 0, 4, 0, 0, 128, 63, 2, 0, 0, 0, 64, 1, 40, 0, 0, 128, 63, 0], bytes[^21..]);

        var read = new GunSnapshot();
        read.Deserialize(new NetReader(bytes));
        // Serialising the copy again compares the fields in one go, without listing them.
        Assert.Equal(bytes, BytesOf(read));
    }

    private static byte[] BytesOf(NetMessage message)
    {
        var writer = new NetWriter();
        message.Serialize(writer);
        return writer.ToArray();
    }
}
