/*
 * Checks how a player's state is packed, validated and played back, mostly on plain objects
 * without a room. The first test fixes the bytes of a PlayerSnapshot and what is left of its
 * values after reading, and the second covers numbers that are not finite. The others take the
 * steps after receipt: interpolation between two movement snapshots, events raised at their time,
 * and the blending of values. Times are passed in by hand, so the results do not depend on a
 * running clock.
 */
using Korvanth.Vashmere.Networking;
using Korvanth.Vashmere.Player;
using Korvanth.Vashmere.Weapons;

namespace Korvanth.Vashmere.Tests.Players;

public sealed class SnapshotTests
{
    [Fact]
    public void A_snapshot_keeps_its_format()
    {
        using var client = new Client();
        var sent = new PlayerSnapshot
        {
            Time = 2,
            Movement =
            {
                Position = new(1, 0, -1),
                Rotation = new(30, 190, 5),
                Velocity = new(0.019f, -150, 3.456f),
                StateId = MovementStateId.Crouch,
                StateStartTime = 1.5f,
                StateEvents =
                [
                    new()
                    {
                        kind = (byte)MovementEventKind.Landed,
                        time = 1.25f,
                        payload = { value = 0.75f },
                    },
                ],
            },
            Mecanim = { Message = { Floats = [0.07f, 1], Layers = [new() { StateHash = 7, NormalizedTime = 3.456f }, new()] } },
            Weaponry =
            {
                CurrentSlot = 3,
                Entries = [new() { WeaponId = WeaponId.Knife }],
                WeaponType = WeaponType.Knife,
                WeaponState = new KnifeSnapshot(),
            },
        };
        var bytes = sent.ToBytes();
        // The bytes are compared with a fixed text, because a writer and a reader changed together
        // would still understand each other. Any change to the order, size or rounding of a field
        // shows up here.
        Assert.Equal(
            "00000040" // time
                + "0000803F00000000000080BF"
                + "98BD"
                + "0100F0D85901"
                + "04"
                + "0000C03F"
                + "01"
                + "02"
                + "0000A03F"
                + "0000403F"
                + "02"
                + "0114"
                + "07000000"
                + "2E"
                + "00000000"
                + "00"
                + "00"
                + "00000000"
                + "00"
                + "00000000"
                + "00"
                + "00"
                + "6464"
                + "000000"
                + "000000"
                + "00"
                + "00000000" // aim
                + "01"
                + "03"
                + "46"
                + "0000"
                + "00"
                + "03"
                + "00"
                + "00",
            Convert.ToHexString(bytes)
        );

        var received = new PlayerSnapshot();
        received.Deserialize(new NetReader(bytes));
        // Only the snapshot as a whole was given a time; reading hands it on to the movement, aim
        // and weapon state.
        Assert.Equal((2, 2, 2), (received.Movement.Time, received.Aim.Time, received.Weaponry.WeaponState!.time));
        // Only the yaw is sent, so pitch and roll return as 0, and 190 degrees come back as 190 -
        // 360 = -170.
        Assert.Equal(new Vector3(0, -170, 0), received.Movement.Rotation);
        // Velocity is cut to hundredths, not rounded, and limited to 100: 0.019 becomes 0.01,
        // 3.456 becomes 3.45 and -150 becomes -100.
        Assert.Equal(new Vector3(0.01f, -100, 3.45f), received.Movement.Velocity);
        // Whole cycles are dropped and the rest is rounded: 3.456 leaves 0.456, which arrives as
        // 0.46.
        Assert.Equal(0.46f, received.Mecanim.Message.Layers![0].NormalizedTime);
    }

    [Fact]
    public void Numbers_that_are_not_finite_are_refused()
    {
        using var client = new Client();
        // The finite depth must pass, which shows that the depth alone makes the next two unsound.
        Assert.True(Fall(0.5f).IsSound);
        Assert.False(Fall(float.NaN).IsSound);
        Assert.False(Fall(float.PositiveInfinity).IsSound);
        // The reader refuses such a number by itself, before a snapshot could be asked whether it
        // is sound.
        Assert.Throws<InvalidDataException>(() => new NetReader(BitConverter.GetBytes(float.NaN)).ReadFloat());

        static PlayerSnapshot Fall(float depth) =>
            new()
            {
                Movement =
                {
                    StateId = MovementStateId.Crouch,
                    StateEvents = [new() { kind = (byte)MovementEventKind.Landed, payload = { value = depth } }],
                },
                Weaponry = { WeaponType = WeaponType.Knife, WeaponState = new KnifeSnapshot() },
            };
    }

    [Fact]
    public void Movement_states_change_at_the_right_time_between_two_snapshots()
    {
        var between = new MovementSnapshotInterpolator();
        var walking = new MovementSnapshot
        {
            Time = 0.4f,
            StateId = MovementStateId.Walk,
            StateStartTime = 0.1f,
            Rotation = new(0, 350, 0),
        };
        var idle = new MovementSnapshot
        {
            Time = 0.5f,
            StateId = MovementStateId.Idle,
            StateStartTime = 0.42f,
            Rotation = new(0, 10, 0),
        };
        // A fraction of 0.1 means 0.41 s, before the idle state began at 0.42, so walking still
        // holds. At 0.3 it is 0.43 s and idle has begun.
        Assert.Equal(0.1f, between.Interpolate(walking, idle, 0.1f).StateStartTime);
        Assert.Equal(0.42f, between.Interpolate(walking, idle, 0.3f).StateStartTime);
        // The turn goes the short way through 0: a quarter of 20 degrees after 350 is 355, where
        // plain interpolation would give 265.
        Assert.Equal(355, between.Interpolate(walking, idle, 0.25f).Rotation.Y, 0.001f);
    }

    [Fact]
    public void Events_are_raised_once_at_their_time_and_dropped_if_they_are_late()
    {
        var due = new List<float>();
        var buffer = new TimedEventBuffer<MovementEvent>(3, 0.1f, happened => due.Add(happened.time));
        MovementEvent[] events = [At(9.85f), At(9.95f), At(10), At(10.04f), At(10.1f)];
        // The clock stands at 9.95 before anything arrives, so the events at 9.85 and 9.95 are
        // already past and never raised.
        buffer.Advance(9.95f);
        buffer.Receive(events);
        buffer.Advance(10);
        // The same events arrive again, as when snapshots overlap. The one at 10 was raised
        // already and the one at 10.04 is still waiting; neither may be raised twice.
        buffer.Receive(events);
        buffer.Advance(10.05f);
        Assert.Equal([10, 10.04f], due);
        // The clock jumps over the event at 10.1, which is then 0.9 s late and is dropped.
        buffer.Advance(11);
        Assert.Equal(2, due.Count);

        static MovementEvent At(float time) => new() { time = time };
    }

    [Fact]
    public void A_blender_changes_to_a_new_curve_smoothly()
    {
        var blender = new ValueBlender();
        blender.BlendTo(0.5f, new CurvedValue(Curve.Lines((0, 0), (1, 1)), 1, 1, 0), startValue: 1, time: 3);
        // The blend starts from 1 at time 3 and meets the curve at 0.5 after half a second, so
        // halfway it gives 0.75. From then on the value follows the curve.
        Assert.Equal([1, 0.75f, 0.5f, 0.75f], new[] { 3, 3.25f, 3.5f, 3.75f }.Select(blender.Evaluate));
        // The curve lasts one second from time 3, and its last moment still counts as running.
        Assert.False(blender.IsFinished(4));
        Assert.True(blender.IsFinished(4.01f));
    }
}
