/*
 * Tests small helpers of the game one by one: states, colours, weapon numbers, formatted times,
 * object pools, levels of detail, prefab loading, timed notices and the frame counter. Tests that
 * need time, assets or singletons first create a Client, give it tiny XML assets where needed, and
 * move it on with Step. The private classes are minimal subclasses that expose what their base
 * class calls, so the tests can count or read it.
 */
using Korvanth.Common.States;
using Korvanth.Vashmere.Settings;
using Korvanth.Vashmere.UI;
using Korvanth.Vashmere.Weapons;

namespace Korvanth.Vashmere.Tests.Foundations;

public sealed class HelperTests
{
    private enum Mood
    {
        Calm,
        Cross,
    }

    [Fact]
    public void A_state_remembers_the_previous_one_and_its_start()
    {
        using var client = new Client();
        client.Step(10);
        var state = new StateSimple<Mood>();
        StateSimple<Mood>.SetState(Mood.Cross, state);
        StateSimple<Mood>.SetState(Mood.Cross, state, stateNo: 7);
        // The given number 7 is counted on from, so this switch ends at 8, with Cross as the
        // previous state.
        StateSimple<Mood>.SetState(Mood.Calm, state, isForced: true);
        Assert.Equal(
            (Mood.Calm, Mood.Cross, Time.Now, true, 8),
            (state.curState, state.prevState, state.timeSwitched, state.isJustSwitched, state.stateNo)
        );
        // The overload with a time stores that time, here -5, and leaves the number at 8.
        state.SetState(Mood.Cross, -5);
        Assert.Equal((-5f, 8), (state.timeSwitched, state.stateNo));
        // Pins the byte layout: 241 is the single byte F1 and 7 is 07, within eight bytes in
        // total. A changed order or width of the fields would show here.
        Assert.Equal(
            "F10107" + "00000000" + "01",
            Convert.ToHexString(
                new StateSimpleData
                {
                    stateNO = 241,
                    statePrevNO = 7,
                    isjustSwitched = true,
                }.ToBytes()
            )
        );
    }

    [Fact]
    public void The_distance_of_colours_matches_their_appearance()
    {
        var white = ColorConverter.RgbToXyz(Color.White);
        // Rounding to two places hides float errors in the conversion.
        Assert.Equal((95.05f, 100f, 108.9f), (MathF.Round(white.X, 2), MathF.Round(white.Y, 2), MathF.Round(white.Z, 2)));
        // The distance of black and the clear colour is 0, so transparency does not count.
        Assert.Equal(0, ColorComparer.Compare(Color.Black, Color.Clear));
        Assert.InRange(ColorComparer.Compare(Color.White, Color.Black), 99.9f, 100.1f);
    }

    [Fact]
    public void Slots_and_types_of_weapons_follow_from_their_numbers()
    {
        // The last id is a bare number, which shows that the slot is worked out for it too, here
        // as 8.
        Assert.Equal(
            [5, 6, 7, 4, 8],
            ((WeaponId[])[WeaponId.GrenadeHE, WeaponId.GrenadeSmoke, WeaponId.GrenadeFlash, WeaponId.Bomb, (WeaponId)90]).Select(id =>
                (int)id.GetSlot()
            )
        );
        Assert.Equal(
            (GunType.SniperRifles, GunType.Shotgun, GunType.None),
            (WeaponId.AWM.GetGunType(), WeaponId.FabM.GetGunType(), WeaponId.Knife.GetGunType())
        );
        // Flags are bits. Team.Tr turns 1 into 8, so the bit 1 is dropped when one team's bit is
        // set, and Team.None sets both team bits, 4 + 8 = 12. Clearing from 15 removes the bit 1
        // as well: 15 - 4 - 1 = 10 for Team.Ct, and 15 - 12 - 1 = 2 for Team.None.
        Assert.Equal(
            (8, 12, 10, 2),
            (
                InventoryItemFlags.SetEquipped(1, Team.Tr),
                InventoryItemFlags.SetEquipped(0, Team.None),
                InventoryItemFlags.ClearEquipped(15, Team.Ct),
                InventoryItemFlags.ClearEquipped(15, Team.None)
            )
        );
        // The bit 1 is enough for any team asked here, even for Spectator, which throws below when
        // the flags are 0. Team.None is not satisfied by the bit 4 alone.
        Assert.True(InventoryItemFlags.IsEquippedForTeam(1, Team.Spectator));
        Assert.False(InventoryItemFlags.IsEquippedForTeam(4, Team.None));
        Assert.Equal(
            "Unsupported team Spectator",
            Assert.Throws<ArgumentException>(() => InventoryItemFlags.IsEquippedForTeam(0, Team.Spectator)).Message
        );
    }

    [Fact]
    public void Times_and_numbers_are_formatted()
    {
        using var client = new Client(
            new AppOptions { Clock = null },
            (
                "Texts/Test",
                """
                <Texts Language="English">
                  <T Key="DateTime/Today">Today</T><T Key="DateTime/Yesterday">Yesterday</T><T Key="DateTime/December">December</T>
                  <T Key="DateTime/D">d</T><T Key="DateTime/H">h</T><T Key="DateTime/M">m</T><T Key="DateTime/S">s</T>
                </Texts>
                """
            )
        );
        // The date formatters take their words from the texts, so the table must be added before
        // they are called.
        Texts.Add(Assets.Load<TextTable>("Texts/Test")!);
        // 3725 seconds are 62 minutes and 5 seconds. Whole hours are dropped, which leaves 02:05,
        // and 0.4 seconds count as none.
        Assert.Equal(
            ("02:05", "00:00", "10...", "07"),
            (StringUtils.FormatTwoDigit(3725), StringUtils.FormatTwoDigit(0.4), StringUtils.FormatWithDots(10), StringUtils.TwoDigit(7))
        );
        var now = TimeUtils.GetUnixTimeMilliseconds();
        // The expected words depend on the current day, so the times are built from its midnight.
        // At reads them as UTC.
        var day = TimeUtils.FromUnixTimeMilliseconds(now).Date;
        long At(DateTime time) => new DateTimeOffset(time, TimeSpan.Zero).ToUnixTimeMilliseconds();
        Assert.Equal("Today 9:05", TimeUtils.FormatDateTime(At(day.AddHours(9).AddMinutes(5))));
        // One minute before midnight already belongs to the day before, however short the distance
        // is.
        Assert.Equal("Yesterday 23:59", TimeUtils.FormatDateTime(At(day.AddMinutes(-1))));
        Assert.Equal("Yesterday", TimeUtils.FormatShortDateTime(At(day.AddMinutes(-1))));
        // The month is the text for December cut to three letters.
        Assert.Equal("31 Dec 1998", TimeUtils.FormatShortDateTime(At(new DateTime(1998, 12, 31))));
        // 86,400,000 ms are exactly one day, and from there on seconds are left out. 184,000 ms
        // are 3 minutes and 4 seconds, shown without days.
        Assert.Equal(("1d 0h 0m", "0h 3m 4s"), (TimeUtils.FormatDuration(86_400_000), TimeUtils.FormatDuration(184_000)));
        // 90061 = 25 * 3600 + 60 + 1. Hours run past 24 instead of turning into days, and are left
        // out when there are none.
        Assert.Equal(("25 h 1 m 1 s", "0 m 59 s"), (TimeUtils.FormatHoursMinutesSeconds(90061), TimeUtils.FormatHoursMinutesSeconds(59)));
    }

    /// <summary>
    /// A pool with two keys that counts its resets. The template is only the name of the new
    /// object.
    /// </summary>
    private sealed class Cups : KeyedObjectPool<string, SceneObject, string, int>
    {
        public int Resets;

        protected override Dictionary<string, string> CreateTemplates() => new() { ["tea"] = "Cup", ["beer"] = "Mug" };

        protected override PoolEntry CreateInstance(string key, string template) => new(new SceneObject(template), 0);

        protected override void PrepareTemplate(string key, string template) { }

        protected override void ResetInstance(SceneObject instance, int info, string template) => Resets++;
    }

    [Fact]
    public void A_pool_reuses_the_oldest_object_and_grows()
    {
        using var client = new Client();
        var cups = new Cups();
        // Two instances for each of the two keys make four. The third tea below finds none free
        // and adds a fifth, which matches the five resets.
        cups.Init(2);
        Assert.Equal("Pool already initialized", Assert.Throws<InvalidOperationException>(() => cups.Init(1)).Message);
        var taken = Enumerable.Range(0, 3).Select(_ => cups.Take("tea")).ToArray();
        Assert.Equal(3, taken.Distinct().Count());
        Assert.Equal(5, cups.Resets);
        cups.Return(taken[1]);
        // An object that is already back is unknown to Return, so it cannot enter the pool twice
        // and be handed out to two users.
        Assert.Throws<KeyNotFoundException>(() => cups.Return(taken[1]));
        cups.Return(taken[0]);
        // taken[1] came back before taken[0], so it is the first to go out again.
        Assert.Equal(taken[1], cups.Take("tea"));
        Assert.Equal("Key wine not found in pool Cups", Assert.Throws<KeyNotFoundException>(() => cups.Take("wine")).Message);
        cups.RefreshAll();
        // Counts the resets of both returns, the last take and the refresh together, which are
        // five more than before.
        Assert.Equal(10, cups.Resets);
    }

    private sealed class Model : LodGroup
    {
        /// <summary>
        /// Starts at -1, which is no level, so that applying level 0 is visible.
        /// </summary>
        public int Shown = -1;

        protected override void ApplyLevel(int level) => Shown = level;
    }

    [Fact]
    public void Distant_models_are_simpler_and_screens_are_loaded_from_their_scenes()
    {
        using var client = new Client(
            null,
            (
                "Model",
                """<Object Name="Model"><Model><_layers><Item><_lods><Item _width="0.2"/><Item _width="0.1"/><Item _width="0.5"/></_lods></Item></_layers></Model></Object>"""
            ),
            (
                "Shop",
                """<Scene><Object Name="Canvas"><Canvas/><Object Name="A"/><Object Name="Content"><Object Name="B"><IntText/></Object><Object Name="C"/></Object><Object Name="D"><IntText/></Object></Object></Scene>"""
            )
        );
        var model = EngineObject.Clone(Assets.Load<Model>("Model")!);
        model.SelectByDistance(9.9f);
        Assert.Equal(0, model.Shown);
        // At 9.9 the first level is shown, and at 10 the choice jumps from 0 to 2, past the
        // narrower level 1. Beyond that the last level stays.
        model.SelectByDistance(10);
        Assert.Equal(2, model.Shown);
        model.SelectByDistance(100);
        Assert.Equal(2, model.CurrentLevel);

        var home = new SceneObject("Canvas", typeof(Canvas));
        var loading = CoroutineRunner.Instance.StartRoutine(PrefabLoader.Instance.Load<IntText>("Shop"));
        // Loading goes on only while the client steps. The limit of ten turns a load that never
        // ends into a failed assertion instead of a hanging test.
        for (var i = 0; i < 10 && loading.IsRunning; i++)
            client.Step();
        // The scene must be gone again once its prefabs are loaded.
        Assert.False(loading.IsRunning || Scenes.IsLoaded("Shop"));
        // Only B and D carry an IntText, and B is found although it lies deeper. Each is handed
        // out once, so the third Take throws.
        Assert.Equal(
            ["B", "D"],
            Enumerable.Range(0, 2).Select(_ => PrefabLoader.Instance.Take<IntText>(home.Transform, active: true).Name)
        );
        Assert.Contains(
            "Prefab with type",
            Assert.Throws<InvalidOperationException>(() => PrefabLoader.Instance.Take<IntText>(home.Transform, true)).Message
        );

        var (item, parent) = (new SceneObject("Item"), home.Transform);
        item.Transform.SetParent(parent, false);
        Trash.Instance.Put(item.Transform);
        // Putting the same item away twice must not lose its first parent, to which RestoreAll
        // brings it back.
        Trash.Instance.Put(item.Transform);
        Assert.False(item.Active);
        Trash.Instance.RestoreAll(parent);
        Assert.True(item.Active && item.Transform.Parent == parent && Trash.Instance.Holds(item.Transform, parent));
        Assert.Throws<InvalidOperationException>(() => Trash.Instance.Restore(item.Transform, parent));
    }

    [Fact]
    public void Notices_disappear_and_new_ones_replace_the_oldest()
    {
        using var client = new Client();
        var prefab = new SceneObject("Notice").AddComponent<View>();
        var pool = new TimedViewPool<View>(prefab, 2, 1);
        var emptied = 0;
        // Counts how often the pool reports that nothing is visible any more.
        pool.OnAllHidden = () => emptied++;
        View Notice()
        {
            var view = pool.Get();
            view.Show();
            return view;
        }
        var (first, second) = (Notice(), Notice());
        Assert.NotEqual(first, second);
        // The pool holds two views, so the third notice takes over the one shown longest.
        Assert.Same(first, Notice());
        client.Step(60 * 4);
        Assert.False(first.IsVisible || second.IsVisible || prefab.IsVisible);
        // The report comes once for the whole pool, not once for each view that disappears.
        Assert.Equal(1, emptied);
        Notice();
        // Hiding by hand reports in the same way as running out of time.
        pool.HideAll();
        Assert.Equal(2, emptied);
    }

    [Fact]
    public void The_frame_counter_shows_whether_the_frame_rate_is_sufficient()
    {
        using var client = new Client(
            null,
            ("Counter", """<Object Name="Counter"><FpsCounter _text="#Text"/><Object Name="Text"><Label/></Object></Object>""")
        );
        // The settings come first, because the counter is initialized with the option already
        // switched on.
        new SceneObject("Settings").AddComponent<GameSettingsManager>().Init(SettingsManager.CreateStorage());
        var settings = GameSettingsManager.Instance.Settings;
        settings.IsFpsCounterEnabled = true;
        var counter = EngineObject.Clone(Assets.Load<FpsCounter>("Counter")!);
        counter.Initialize();
        var label = counter.GetComponentInChildren<Label>()!;
        var seen = new List<(string Text, Color Color)>();
        for (var i = 0; i < 20; i++)
        {
            client.Step(seconds: 0.02);
            seen.Add((label.Text, label.Color));
        }
        // Frames of 0.02 seconds are 50 per second. The shown values fit a mean over 20 frames
        // whose missing ones count as 0: it grows by 2.5 with each frame and is cut to 2, 5, 7 and
        // finally 50.
        Assert.Equal(["2", "5", "7"], seen.Take(3).Select(shown => shown.Text));
        Assert.Equal("50", seen[^1].Text);
        // The frames at index 9 and 17 bring the mean to 10 * 2.5 = 25 and 18 * 2.5 = 45, where
        // the colour changes.
        Assert.Equal([9, 17], Enumerable.Range(1, 19).Where(i => seen[i].Color != seen[i - 1].Color));

        settings.IsFpsCounterEnabled = false;
        // There is no step before the assertion, so the counter has to hide during the save
        // itself.
        counter.StartRoutine(GameSettingsManager.Instance.Save(settings));
        Assert.False(counter.SceneObject.Active);
    }
}
