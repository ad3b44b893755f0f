/*
 * Checks the gun data and the small calculators that work on it: recoil, pellet directions,
 * ammunition counts, shot replay and interpolation between snapshots. The first tests compare the
 * weapon ids, the balance table, the loaded parameters, the sounds and the motion graph with one
 * another, so a gun that was added in one place but not in another is reported. The later tests
 * feed fixed times and counts into a calculator and compare its answers. Several of these objects
 * remember earlier calls, so the order of the calls inside a test is part of what it checks.
 */
using Korvanth.Engine.Sounds;
using Korvanth.Vashmere.Networking;
using Korvanth.Vashmere.Weapons;
using Korvanth.Workshop;
using Korvanth.Workshop.Balance;
using GunSound = Korvanth.Workshop.Sounds.Gun;

namespace Korvanth.Vashmere.Tests.Weapons;

/// <summary>The values that are computed from a gun's row, without a player.</summary>
public sealed class GunNumbersTests : IDisposable
{
    /// <summary>
    /// Field initializers run before the constructor body, so the client exists when the recipes
    /// are opened. xUnit creates a new instance of the class for each test case, which gives each
    /// case its own client.
    /// </summary>
    private readonly Client _client = new();

    public GunNumbersTests() => Recipes.Open();

    public void Dispose() => _client.Dispose();

    /// <summary>
    /// The folder and the asset share the gun's name, so "AKR" loads Weapons/AKR/AKR.
    /// </summary>
    private static GunParameters Gun(string name) => Assets.Load<GunParameters>($"Weapons/{name}/{name}")!;

    private static Vector2 Offset(ShotDeviation deviation) => new(deviation.XDeviation, deviation.YDeviation);

    /// <summary>Lists everything that a new gun still needs.</summary>
    [Fact]
    public void Every_gun_has_a_model_parameters_sounds_and_animations()
    {
        var sounds = Assets.Load<SoundTable>("Sounds/Weapons")!.Rows.Select(row => row.Recipe.Path).ToHashSet();
        var moves = Assets.Load<AnimatorGraph>("Motion/Body")!.StatesOf("Weapon").Select(state => state.Name).ToHashSet();
        // Pairs each gun with its four needs and keeps the pairs that are not met, so one run
        // reports the whole list instead of stopping at the first gap. The query is lazy: the
        // assets are looked up when it is enumerated.
        var missing =
            from gun in Enum.GetValues<WeaponId>()
            where gun.IsGun()
            from need in (IEnumerable<(bool IsThere, string What)>)
                [
                    (Assets.Load<SceneObject>($"Weapons/{gun}/{gun}_Model") != null, $"the file content/Weapons/{gun}.xml"),
                    (GunTable.Load().Find($"{gun}") != null, "a row in content/Balance/Guns.xml"),
                    (sounds.Contains($"event:/Weapons/{gun}"), "a row in content/Sounds/Weapons.xml"),
                    (moves.Contains($"Idle_{gun}"), "a block of content/Motion/Body.xml"),
                ]
            where !need.IsThere
            select $"{gun} needs {need.What}.";
        Faults.AssertNone(missing);
        // The opposite direction: a row in the table whose id is no name of the enum would not be
        // noticed by the query above, which starts from the enum.
        Assert.All(
            GunTable.Load().Guns,
            row => Assert.True(Enum.TryParse<WeaponId>(row.Id, out _), $"{row.Id} needs a number in content/tables/weapons.csv.")
        );
    }

    [Fact]
    public void Every_gun_of_the_table_can_be_carried()
    {
        var guns = Assets.LoadAll<GunParameters>("Weapons").ToDictionary(gun => gun.Name);
        // Both sides are sorted because the table and the asset folder may list the guns in
        // different orders. A gun name that occurs twice among the assets already throws in
        // ToDictionary.
        Assert.Equal(GunTable.Load().Guns.Select(row => row.Id).Order(), guns.Keys.Order());
        Assert.All(guns.Values, gun => Assert.Equal(gun.Name, gun.Id.ToString()));
        // In the order of Numbers: 30 rounds in the magazine, 90 in reserve, a fire rate of 600
        // and 36 damage to chest and arms.
        Assert.Equal((30, 90, 600, 36), Numbers(guns["AKR"]));
        // The number of pellets, and that the hand returns after the shell was inserted.
        Assert.Equal((9, 8), (guns["FabM"].ShotgunShellParameters.BulletCount, guns["SM1014"].ShotgunShellParameters.BulletCount));
        Assert.Equal(-0.31f * 0.52f, guns["FabM"].RoundInsertOffset, 0.0001f);

        static (int, int, int, int) Numbers(GunParameters gun) =>
            (gun.Ammunition.MagazineCapacity, gun.Ammunition.Capacity, gun.FireRate, gun.Damage.ChestAndArmsDamage);
    }

    [Fact]
    public void The_sound_of_a_burst_matches_the_fire_rate()
    {
        var sounds = Assets.Load<SoundTable>("Sounds/Weapons")!.Rows.Select(row => row.Recipe).OfType<GunSound>();
        // The last part of the path is the gun: "event:/Weapons/AKR" gives "AKR". The cast drops a
        // fraction of the rate, and the path stands in both tuples so that a failure names the
        // sound.
        Assert.All(sounds, sound => Assert.Equal((sound.Path, (int)sound.Rate), (sound.Path, Gun(sound.Path.Split('/')[^1]).FireRate)));
    }

    [Fact]
    public void The_first_shot_is_exact_and_the_others_follow_the_recoil_pattern()
    {
        var gun = Gun("AKR");
        var (recoil, pattern) = (new GunRecoil(gun), gun.RecoilParameters);
        Assert.Equal(Vector2.Zero, Offset(recoil.ComputeShot(false, 10)));
        // The shots are 0.1 s apart, which is 60 / 600 for this gun. Each one moves the progress
        // on by 1/30, so shot 15 reads the curves at 0.5. Note the pairing: the x curve is scaled
        // by the vertical range and the y curve by the horizontal one.
        for (var shot = 1; shot < 30; shot++)
        {
            var offset = Offset(recoil.ComputeShot(false, 10 + shot * 0.1f));
            Assert.Equal(shot / 30f, recoil.Progress, 0.001f);
            Assert.Equal(pattern.xAxisDeviation.Evaluate(shot / 30f) * pattern.verticalRange, offset.X, 0.02f);
            Assert.Equal(pattern.yAxisDeviation.Evaluate(shot / 30f) * pattern.horizontalRange, offset.Y, 0.02f);
        }
        // The last shot fell at 10 + 29 * 0.1 = 12.9, so after 1.1 s without fire the progress is
        // back at zero and the next shot is exact again.
        recoil.Evaluate(14);
        Assert.Equal(0, recoil.Progress);
        Assert.Equal(Vector2.Zero, Offset(recoil.ComputeShot(false, 14)));
    }

    /// <summary>
    /// Progress up to 2 stays as it is. Beyond that whole units are taken off until it lies between
    /// 1 and 2: 2.25 becomes 1.25 and 3.5 becomes 1.5.
    /// </summary>
    [Theory]
    [InlineData(2, 2)]
    [InlineData(2.25f, 1.25f)]
    [InlineData(3.5f, 1.5f)]
    public void Long_fire_repeats_the_end_of_the_recoil_pattern(float progress, float place) =>
        Assert.Equal(place, GunRecoil.WrapProgress(progress));

    [Fact]
    public void The_recoil_follows_from_the_last_shot()
    {
        var gun = Gun("M4");
        var (own, watched) = (new GunRecoil(gun), new GunRecoil(gun));
        // At 630 rounds a minute the shots are about 0.095 s apart, so the twelfth falls at about
        // 6.05, just before the comparison starts at 6.1.
        for (var shot = 0; shot < 12; shot++)
            own.ComputeShot(false, 5 + shot * 60f / 630);
        // The snapshot goes through its bytes, so a value that the recoil needs but the message
        // does not carry would make the two objects drift apart. The comparison below allows no
        // tolerance.
        watched.ApplySnapshot(NetMessage.FromBytes<RecoilSyncData>(own.TakeSnapshot().ToBytes()));
        for (var time = 6.1f; time < 7; time += 0.03f)
            Assert.Equal(Offset(own.Evaluate(time)), Offset(watched.Evaluate(time)));
    }

    [Fact]
    public void Each_sector_of_a_ring_gets_one_pellet()
    {
        // A ring with zero sectors gives no pellet, but its radius still serves as the inner edge
        // of the next ring. That makes 1 + 0 + 8 = 9 rays, and the outer eight must lie between
        // 0.2 * 3 = 0.6 and 3 degrees from the axis.
        List<ShotDispertion> rings =
        [
            new() { Sectors = 1 },
            new() { Sectors = 0, RadiusRatio = 0.2f },
            new() { Sectors = 8, RadiusRatio = 1 },
        ];
        var rays = PelletPattern.BuildPelletRays(rings, Vector3.One, Vector3.UnitZ, Vector3.UnitX, Vector3.UnitY, spread: 3);
        Assert.Equal(9, rays.Count);
        Assert.All(rays, ray => Assert.Equal(Vector3.One, ray.Origin));
        Assert.Equal(0, Maths.Angle(rays[0].Direction, Vector3.UnitZ), 0.01f);
        // Atan2 returns -pi to pi, so the scaled angle runs from -4 to 4 and its floor numbers the
        // eight sectors -4 to 3. Eight distinct numbers mean that no two pellets share a sector.
        var sectors = rays.Skip(1).Select(ray => (int)MathF.Floor(MathF.Atan2(ray.Direction.X, ray.Direction.Y) / MathF.Tau * 8));
        Assert.Equal(8, sectors.Distinct().Count());
        Assert.All(rays.Skip(1), ray => Assert.InRange(Maths.Angle(ray.Direction, Vector3.UnitZ), 0.2f * 3 - 0.01f, 3.01f));
    }

    [Theory]
    [InlineData(25, 20, 30, 15)]
    [InlineData(25, 3, 28, 0)]
    [InlineData(0, 90, 30, 60)]
    public void Reloading_keeps_the_rounds_of_the_old_magazine(short magazine, short reserve, int newMagazine, int newReserve)
    {
        var rounds = new GunRounds(new Ammunition(30, 90)) { Magazine = magazine, Reserve = reserve };
        // The second call must change nothing, because the magazine is full or the reserve is
        // empty by then. With 25 and 20 the first call gives 30 and 15; with 25 and 3 it gives 28
        // and 0.
        rounds.ChangeMagazine();
        rounds.ChangeMagazine();
        Assert.Equal((newMagazine, newReserve), (rounds.Magazine, rounds.Reserve));
    }

    [Fact]
    public void Unlimited_ammunition_does_not_decrease()
    {
        var rounds = new GunRounds(new Ammunition(30, 90)) { InfiniteReserve = true, InfiniteMagazine = true };
        rounds.Fill();
        rounds.Fire();
        rounds.Reserve = 5;
        // Neither the shot nor the assignment of 5 to the reserve shows in the counts while both
        // are unlimited.
        Assert.Equal((30, 90), (rounds.Magazine, rounds.Reserve));
        (rounds.Magazine, rounds.InfiniteMagazine) = (7, false);
        // The magazine is now limited and holds 7 of 30 rounds. Changing it fills it up while the
        // unlimited reserve stays at 90.
        Assert.True(rounds.IsLow);
        rounds.ChangeMagazine();
        Assert.Equal((30, 90), (rounds.Magazine, rounds.Reserve));
    }

    [Fact]
    public void Shots_that_arrive_in_several_snapshots_are_shown_once()
    {
        var replay = new ShotReplay();
        List<SyncShotData> first = [new() { time = 1 }, new() { time = 1.1f }];
        Assert.Equal([1f], replay.Next(first, 1.05f).Select(e => e.time));
        // An event whose time equals the requested time is held back. The shot at 1.1 is therefore
        // still pending here and appears with the next call, although the second list no longer
        // contains it.
        Assert.Empty(replay.Next(first, 1.1f));
        List<SyncShotData> second = [new() { time = 1.2f }, new() { time = 1.25f, kind = SyncShotData.Stopped }];
        Assert.Equal([1.1f, 1.2f], replay.Next(second, 1.22f).Select(e => e.time));
        Assert.Equal([1.25f], replay.Next(second, 1.3f).Select(e => e.time));
        Assert.Empty(replay.Next(second, 1.4f));
    }

    [Fact]
    public void Between_two_snapshots_a_gun_changes_its_state_at_the_right_time()
    {
        var from = new GunSnapshot
        {
            time = 1,
            gunState = (byte)GunState.Ready,
            gunStateTime = 0.5f,
            magazineAmmo = 3,
        };
        var to = new GunSnapshot
        {
            time = 2,
            gunState = (byte)GunState.Reloading,
            gunStateTime = 1.5f,
            magazineAmmo = 2,
        };
        var between = new GunStateInterpolator();
        // Factor 0.5 gives the time 1.5, exactly when the reload starts, and the old state still
        // holds. At 1.6 the new one has taken over.
        Assert.Equal((GunState.Ready, 0.5f, 1.5f), At(0.5f));
        Assert.Equal((GunState.Reloading, 1.5f, 1.6f), At(0.6f));
        // A factor above 1 does not extrapolate: the time stops at 2, that of the later snapshot.
        Assert.Equal((GunState.Reloading, 1.5f, 2f), At(3));
        // The ammunition is not interpolated. Even at factor 0 it comes from the later snapshot.
        Assert.Equal(2, ((GunSnapshot)between.Interpolate(from, to, 0)).magazineAmmo);

        (GunState, float, float) At(float factor)
        {
            var state = (GunSnapshot)between.Interpolate(from, to, factor);
            return ((GunState)state.gunState, state.gunStateTime, state.time);
        }
    }
}
