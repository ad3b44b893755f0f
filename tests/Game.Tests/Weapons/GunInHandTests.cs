/*
 * Puts one player with one gun on a yard and checks firing, reloading, aiming and accuracy over
 * time. Give adds the gun and waits until it is in the hand, so tests call it before they touch a
 * key. Time passes only through Go, Frame and Until, and Until also returns the seconds it took,
 * which the tests compare with the expected durations. Tests that must not depend on the frame
 * rate build a new yard for 30, 60 and 144 frames per second.
 */
using Korvanth.Vashmere.Player;
using Korvanth.Vashmere.Tests.Players;
using Korvanth.Vashmere.Weapons;

namespace Korvanth.Vashmere.Tests.Weapons;

/// <summary>A player on a flat yard with a gun. Tests press the keys.</summary>
public sealed class GunInHandTests
{
    /// <summary>
    /// The wait lets the gun be drawn, so that it can fire at once and is the current weapon when
    /// it is returned.
    /// </summary>
    private static GunController Give(Yard yard, WeaponId id)
    {
        yard.Player.Weaponry.AddWeapon(WeaponManager.Instance.CreateWeapon(id, 1, InventoryId.None));
        yard.Go(1.6f);
        return (GunController)yard.Player.Weaponry.CurrentWeapon!;
    }

    /// <summary>
    /// Holds a key for exactly one frame. No frame runs after the release, so two calls in a row
    /// leave no frame with the key up between them.
    /// </summary>
    private static void Press(Yard yard, Action<bool> key)
    {
        key(true);
        yard.Frame();
        key(false);
    }

    [Theory]
    [InlineData(WeaponId.AKR, 2.45f, 25)]
    [InlineData(WeaponId.P90, 2.45f, 35)]
    [InlineData(WeaponId.G22, 2, 14)]
    [InlineData(WeaponId.AWM, 3.3f, 3)]
    public void The_fire_rate_and_the_recoil_do_not_depend_on_the_frame_rate(WeaponId id, float seconds, int shots)
    {
        var climbs = new List<Vector2>();
        foreach (var fps in (ReadOnlySpan<int>)[30, 60, 144])
        {
            using var yard = new Yard(fps, null, id);
            var gun = Give(yard, id);
            yard.Keys.Fire = true;
            yard.Go(seconds);
            // The number of shots must match exactly at each frame rate, without a tolerance.
            Assert.Equal(shots, gun.ShotCount);
            var recoil = gun.CreateAccuracyData();
            climbs.Add(new(gun.RecoilProgress, recoil.AccuracyAngle));
        }
        // Compares how far the recoil has built up at 60 and 144 frames with the run at 30.
        Assert.All(climbs, climb => Assert.Equal(climbs[0].X, climb.X, 0.04f));
    }

    [Fact]
    public void An_empty_magazine_is_changed_and_all_rounds_are_counted()
    {
        using var yard = new Yard(60, null, WeaponId.G22);
        var gun = Give(yard, WeaponId.G22);
        yard.Keys.Fire = true;
        yard.Until(() => gun.Rounds.Magazine == 0);
        // The trigger is released and Reload is never pressed, so the gun has to start changing
        // the magazine by itself.
        yard.Keys.Fire = false;
        var reload = yard.Until(() => gun.Rounds.Magazine == 18);
        // The expected time is 0.25 + 1.22 = 1.47 seconds, give or take 0.06.
        Assert.Equal(0.25f + 2 * 0.61f, reload, 0.06f);
        Assert.Equal(72, gun.Rounds.Reserve);
        // The rounds are counted before the movement ends, so the gun is full while it is still
        // reloading.
        Assert.Equal(GunState.Reloading, gun.State.curState);
        yard.Until(() => gun.State.curState == GunState.Ready);
    }

    [Fact]
    public void An_empty_gun_clicks_once_for_each_pull_of_the_trigger()
    {
        using var yard = new Yard(60, null, WeaponId.G22);
        Audio.LoadBank("Weapons");
        var gun = Give(yard, WeaponId.G22);
        (gun.Rounds.Magazine, gun.Rounds.Reserve) = (0, 0);
        // Each pull lasts half a second and may click once. The frame with the key up separates
        // the two pulls.
        for (var pull = 0; pull < 2; pull++)
        {
            yard.Keys.Fire = true;
            yard.Go(0.5f);
            yard.Keys.Fire = false;
            yard.Frame();
        }
        Assert.Equal(2, Audio.Trace.Count(sound => sound is { Moment: AudioMoment.Start, Path: "event:/Weapons/G22/Empty" }));
        // With nothing in reserve the gun neither fires nor starts to reload.
        Assert.Equal((0, GunState.Ready), (gun.ShotCount, gun.State.curState));
    }

    [Fact]
    public void A_shotgun_is_loaded_round_by_round_and_can_fire_meanwhile()
    {
        using var yard = new Yard(60, null, WeaponId.SM1014);
        var gun = Give(yard, WeaponId.SM1014);
        (gun.Rounds.Magazine, gun.Rounds.Reserve) = (2, 32);
        Press(yard, pressed => yard.Keys.Reload = pressed);
        var first = yard.Until(() => gun.Rounds.Magazine == 3);
        // The first round takes 0.4 + 0.36 = 0.76 seconds, because the reload has to begin before
        // a round goes in. Each later one takes 0.52.
        Assert.Equal(0.4f + 0.52f * 0.69f, first, 0.05f);
        Assert.Equal(0.52f, yard.Until(() => gun.Rounds.Magazine == 4), 0.03f);
        yard.Keys.Fire = true;
        yard.Frame();
        // Two rounds came from the reserve, 32 to 30, and raised the magazine from 2 to 4. The
        // shot then took one and ended the reload.
        Assert.Equal((3, 30, GunState.Ready), (gun.Rounds.Magazine, gun.Rounds.Reserve, gun.State.curState));
    }

    [Fact]
    public void The_scope_closes_while_the_bolt_is_worked_and_opens_again()
    {
        using var yard = new Yard(60, null, WeaponId.M40);
        var gun = Give(yard, WeaponId.M40);
        Press(yard, pressed => yard.Keys.Aim = pressed);
        Assert.Equal(AimState.Aiming, gun.Aim.curState);
        yard.Go(0.3f);
        Press(yard, pressed => yard.Keys.Fire = pressed);
        // The scope closes one frame after the shot.
        yard.Frame();
        Assert.Equal(AimState.AimingReload, gun.Aim.curState);
        // The scope stays closed for about as long as the gun needs between two shots.
        Assert.Equal(gun.ShotInterval, yard.Until(() => gun.Aim.curState == AimState.Aiming), 0.05f);
    }

    [Fact]
    public void Reloading_ends_aiming_through_a_red_dot_sight()
    {
        using var yard = new Yard(60, null, WeaponId.AKR12);
        var gun = Give(yard, WeaponId.AKR12);
        Press(yard, pressed => yard.Keys.Aim = pressed);
        // Unlike the scope of the M40, this sight needs about 0.16 seconds to come up.
        Assert.Equal(AimState.StartingAiming, gun.Aim.curState);
        Press(yard, pressed => yard.Keys.Aim = pressed);
        Assert.Equal(0.16f, yard.Until(() => gun.Aim.curState == AimState.Aiming), 0.05f);
        gun.Rounds.Magazine = 12;
        Press(yard, pressed => yard.Keys.Reload = pressed);
        yard.Frame();
        Assert.Equal((GunState.Reloading, AimState.NotAiming), (gun.State.curState, gun.Aim.curState));
    }

    [Fact]
    public void The_accuracy_after_stopping_does_not_depend_on_the_frame_rate()
    {
        var spreads = new List<float>();
        foreach (var fps in (ReadOnlySpan<int>)[30, 60, 144])
        {
            using var yard = new Yard(fps, null, WeaponId.AKR);
            yard.Player.SwitchToFps();
            yard.Player.Occlusion.SetVisible(true);
            var gun = Give(yard, WeaponId.AKR);
            yard.Keys.MoveY = 1;
            yard.Go(1);
            yard.Keys.MoveY = 0;
            // A fifth of a second after stopping, the spread is still on its way down, where a
            // dependence on the frame rate would show.
            yard.Go(0.2f);
            spreads.Add(gun.CreateAccuracyData().AccuracyAngle);
        }
        Assert.InRange(spreads.Max() - spreads.Min(), 0, 0.15f);
        // The average must not be below 0.2, the spread of a player who stands still.
        Assert.InRange(spreads.Average(), 0.2f, 0.6f);
    }

    [Fact]
    public void Running_and_jumping_reduce_the_accuracy_and_crouching_improves_it()
    {
        using var yard = new Yard(60, null, WeaponId.AKR);
        yard.Player.SwitchToFps();
        yard.Player.Occlusion.SetVisible(true);
        var gun = Give(yard, WeaponId.AKR);
        Assert.Equal(0.2f, Spread(), 0.01f);
        yard.Keys.MoveY = 1;
        yard.Go(0.6f);
        Assert.InRange(Spread(), 4, 5.2f);
        yard.Keys.Jump = true;
        // The jump begins some frames after the key, so the spread is read only once the player
        // has left the ground.
        yard.Until(() => yard.State == MovementStateId.Jump);
        yard.Frame();
        Assert.Equal(9, Spread(), 0.01f);
        (yard.Keys.MoveY, yard.Keys.Crouch) = (0, true);
        // Leaves time to land and settle in a crouch, where 0.16 is a little better than the 0.2
        // of standing.
        yard.Go(1.5f);
        Assert.Equal(0.16f, Spread(), 0.01f);

        float Spread() => gun.CreateAccuracyData().AccuracyAngle;
    }
}
