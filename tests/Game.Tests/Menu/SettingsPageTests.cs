/*
 * Tests the settings page from the click to the stored value. Most tests open it through Page,
 * which starts a client on a data folder, loads the scene and offers clicks and access to controls
 * by their path. Opening a second Page on the same folder shows what was really stored. Some
 * values are set straight on the controls, so those steps test the page and the managers but not
 * the mouse. Two tests work without Page: one rearranges the controls during a match, the other
 * places a single element in rooms of different sizes.
 */
using Korvanth.Vashmere.Controls;
using Korvanth.Vashmere.Game.Pause;
using Korvanth.Vashmere.Game.Radar;
using Korvanth.Vashmere.Game.UI;
using Korvanth.Vashmere.Player;
using Korvanth.Vashmere.Settings;
using Korvanth.Vashmere.Tests.Match;
using Korvanth.Vashmere.UI;
using Korvanth.Workshop;

namespace Korvanth.Vashmere.Tests.Menu;

public class SettingsPageTests
{
    /// <summary>A player without an account, with the settings page. A second instance with the same folder simulates a restart.</summary>
    internal sealed class Page : IDisposable
    {
        public Page(string folder, bool hasTouch = false)
        {
            // The order matters from here on: the client comes first, the settings are created
            // before the scene that shows them, and the controller is initialized before it is
            // opened.
            Client = new Client(
                new AppOptions
                {
                    DataFolder = folder,
                    Device = new DeviceProfile { Id = "here", HasTouch = hasTouch },
                }
            );
            Recipes.Open();
            SettingsManager.EnsureCreated();
            new SceneObject("Ground", typeof(Canvas), typeof(Panel)).GetRequireComponent<Panel>().Color = Color.Parse("#3A4652");
            Scenes.Load("Settings", additive: true);
            Client.Step();
            // The search includes inactive objects because the page has not been opened yet.
            SettingsController = Scenes.FindFirst<SettingsController>(inactive: true)!;
            SettingsController.Initialize();
            SettingsController.Open();
            Client.Step(20);
        }

        public Client Client { get; }
        public SettingsController SettingsController { get; }

        /// <summary>
        /// The steps before the click let earlier changes on the screen finish, the ones after it
        /// let the click take effect.
        /// </summary>
        public void Click(string path)
        {
            Client.Step(20);
            Client.Input.Click(At(path));
            Client.Step(20);
        }

        /// <summary>
        /// Looks below the page first and then beside it, under the same parent. A wrong path
        /// throws with its text, so a renamed object is easy to find.
        /// </summary>
        public Transform At(string path) =>
            SettingsController.Transform.Find(path)
            ?? SettingsController.Transform.Parent!.Find(path)
            ?? throw new ArgumentException($"There is no {path}.");

        public T Part<T>(string path)
            where T : class => At(path).GetComponent<T>()!;

        /// <summary>
        /// Answers a question by clicking the first label with exactly this text. First throws if
        /// there is none, so this also checks that the question was asked. The text must not appear
        /// earlier on another label.
        /// </summary>
        public void Answer(string text)
        {
            Client.Step(20);
            Client.Input.Click(Scenes.FindAll<Label>().First(label => label.Text == text));
            Client.Step(20);
        }

        public void Dispose() => Client.Dispose();
    }

    [Fact]
    public void Applied_settings_take_effect_and_survive_a_restart()
    {
        var folder = TemporaryFolder.Create();
        using (var page = new Page(folder))
        {
            // The button can be used only while there are changes to apply: not at the start,
            // after the toggle was clicked, and not again once they are applied.
            Assert.False(page.Part<Button>("Foot/Apply").Interactable);
            page.Click("Pages/Game/Play/Lines/Fps/Control/Toggle");
            Assert.True(page.Part<Button>("Foot/Apply").Interactable);
            page.Click("Foot/Apply");
            Assert.False(page.Part<Button>("Foot/Apply").Interactable);

            page.Click("Tabs/Video");
            Assert.False(page.Part<Button>("Foot/Apply").Interactable);
            // From here the values are set on the controls directly, and only the tabs and the
            // Apply button are clicked.
            page.Part<SelectField<AntiAliasingLevel>>("Pages/Video/Detail/Lines/Edges/Control/Select").SetValue(AntiAliasingLevel.X8);
            page.Part<Toggle>("Pages/Video/Detail/Lines/Sync/Control/Toggle").Value = false;
            page.Part<SelectField<int>>("Pages/Video/Detail/Lines/Fps/Control/Select").SetValue(30);
            page.Part<FloatSlider>("Pages/Video/Picture/Brightness").SetValue(1.25f);
            page.Click("Foot/Apply");
            Assert.Equal((8, 30, 1.25f), (Quality.Samples, Quality.TargetFps, Screen.Brightness));

            page.Click("Tabs/Controls");
            page.Part<FloatSlider>("Pages/Controls/Hands/Lines/Mouse/Control/Slider").SetValue(2.5f);
            page.Click("Foot/Apply");

            page.Click("Tabs/Sound");
            page.Part<FloatSlider>("Pages/Audio/Sound/Lines/All/Control/Slider").SetValue(0.25f);
            page.Click("Foot/Apply");
        }
        // Nothing is clicked this time. The values must come from the folder and must already act
        // on the picture and the sound, not just be shown on the page.
        using (new Page(folder))
        {
            Assert.True(GameSettingsManager.Instance.Settings.IsFpsCounterEnabled);
            Assert.Equal((8, 30, 1.25f), (Quality.Samples, Quality.TargetFps, Screen.Brightness));
            Assert.Equal(2.5f, ControlsSettingsManager.Instance.Settings.Sensitivity);
            Assert.Equal(0.25f, Audio.GetBus("bus:/").Volume);
        }
    }

    [Fact]
    public void Leaving_a_tab_with_unapplied_changes_asks_the_player()
    {
        var folder = TemporaryFolder.Create();
        using (var page = new Page(folder))
        {
            page.Click("Tabs/Sound");
            var volume = page.Part<FloatSlider>("Pages/Audio/Sound/Lines/All/Control/Slider");
            volume.SetValue(0.25f);
            // The volume can be heard at once, before it is applied. That is why leaving without
            // applying has to set it back.
            Assert.Equal(0.25f, Audio.GetBus("bus:/").Volume);

            page.Click("Tabs/Game");
            // Cancel stays on the tab and keeps the change.
            page.Answer("Cancel");
            Assert.True(AudioSettingsController.Instance!.IsOpened);
            Assert.Equal(0.25f, volume.Value);

            page.Click("Tabs/Game");
            // No leaves the tab and returns both the audible and the stored volume to 1.
            page.Answer("No");
            Assert.False(AudioSettingsController.Instance.IsOpened);
            Assert.Equal((1, 1), (Audio.GetBus("bus:/").Volume, AudioSettingsManager.Instance.Settings.MasterVolume));

            page.Click("Tabs/Sound");
            volume.SetValue(0.5f);
            page.Click("Tabs/Game");
            // Yes stores the change and then goes on to the tab that was clicked.
            page.Answer("Yes");
            Assert.True(GameSettingsController.Instance!.IsOpened);
            Assert.Equal(0.5f, AudioSettingsManager.Instance.Settings.MasterVolume);
        }
    }

    [Fact]
    public void Unknown_settings_of_another_version_are_replaced_with_one_warning()
    {
        var folder = TemporaryFolder.Create();
        var lines = new List<string>();
        using (
            var app = new App(
                new AppOptions
                {
                    DataFolder = folder,
                    Device = new DeviceProfile { Id = "here" },
                }
            )
        )
        using (app.Enter())
        {
            // The first three texts are valid JSON with values outside what the settings accept,
            // while the last one breaks off and cannot be parsed. The names end with the Id of the
            // device, so they must match the options above.
            LocalStore.SetText(
                "ControlSettings_here",
                """{"Sensitivity":2,"JoysticType":9,"ShootingMode":-3,"CrosshairSettings":{"HexCode":null},"Rumble":true}"""
            );
            LocalStore.SetText("VideoSettings_here", """{"EffectDetail":-1,"AnisoLevelValue":17,"Brightness":0}""");
            LocalStore.SetText("AudioSettings_here", """{"MasterVolume":-3}""");
            LocalStore.SetText("GameSettings_here", "[1,");
            LocalStore.Flush();
            // Attached after the texts were written and before the settings are created, so that
            // the list holds what is logged while they are loaded.
            EngineLog.Written += line =>
            {
                // A debug build also logs what it reads.
                if (line.Level != LogLevel.Info)
                    lines.Add(line.Text);
            };
            SettingsManager.EnsureCreated();
        }
        // One warning for each stored text, however many bad values it has: three for unknown
        // values and one for the text that cannot be read. The total of four rules out further
        // lines.
        Assert.Equal(3, lines.Count(line => line.Contains("unknown values", StringComparison.Ordinal)));
        Assert.Single(lines, line => line.Contains("cannot be read", StringComparison.Ordinal));
        Assert.Equal(4, lines.Count);
        using (var page = new Page(folder))
        {
            page.Click("Tabs/Controls");
            // The mouse speed of 2 was valid and is kept, although other values in the same text
            // were replaced.
            Assert.Equal(2, page.Part<FloatSlider>("Pages/Controls/Hands/Lines/Mouse/Control/Slider").Value);
            page.Click("Tabs/Video");
            Assert.True(VideoSettingsController.Instance!.IsOpened);
            // The stored brightness of 0 and volume of -3 have both become 1.
            Assert.Equal((1, 1), (Screen.Brightness, Audio.GetBus("bus:/").Volume));
        }
    }

    [Fact]
    public void A_failing_listener_does_not_block_the_settings()
    {
        var folder = TemporaryFolder.Create();
        using (var page = new Page(folder))
        {
            // The fault is announced before the listener that throws it is added. Applying then
            // raises it, and the setting must be stored all the same, with no dialog left open.
            page.Client.Expect("the fault");
            GameSettingsManager.Instance.SettingsChanged += _ => throw new InvalidOperationException("the fault");
            page.Click("Pages/Game/Play/Lines/Fps/Control/Toggle");
            page.Click("Foot/Apply");
            Assert.False(Dialogs.AreOpen);
            Assert.True(GameSettingsManager.Instance.Settings.IsFpsCounterEnabled);
        }
    }

    [Fact]
    public void A_changed_crosshair_is_used_after_it_was_applied()
    {
        var folder = TemporaryFolder.Create();
        using (var page = new Page(folder))
        {
            page.Click("Tabs/Controls");
            page.Click("Pages/Controls/Crosshair/Shape/Edit");
            var editor = CrosshairTypeEditor.Instance!;
            var rows = editor.Transform.Find("Card/Content/Rows")!;
            rows.Find("Point/Control/Slider")!.GetComponent<FloatSlider>()!.SetValue(20);
            rows.Find("Lines/Control/Toggle")!.GetComponent<Toggle>()!.Value = false;
            // Without lines their length has no meaning, so its row is hidden.
            Assert.False(rows.Find("Length")!.SceneObject.Active);
            page.Client.Step(20);
            page.Client.Input.Click(editor.Transform.Find("Card/Foot/Select")!);
            page.Client.Step(20);
            Assert.False(editor.IsOpened);
            // Select only hands the shape to the page. The settings still hold the old size of 9
            // until Apply is clicked below.
            Assert.Equal(9, ControlsSettingsManager.Instance.Settings.CrosshairSettings.PointSize);

            page.Click("Pages/Controls/Crosshair/Color/Edit");
            var colors = CrosshairColorEditor.Instance!;
            var code = colors.Transform.Find("Card/Content/Code")!.GetComponent<TextField>()!;
            // EditEnded is called by hand in place of the Enter key. A text that is not a color
            // must not count as a change, while six digits without a # are accepted.
            code.Text = "no color";
            code.EditEnded!(EditEnd.Enter);
            Assert.False(colors.HasChanges);
            code.Text = "ff0000";
            code.EditEnded!(EditEnd.Enter);
            Assert.Equal("ff0000", code.Text);
            page.Client.Step(20);
            page.Client.Input.Click(colors.Transform.Find("Card/Foot/Select")!);
            page.Click("Foot/Apply");

            // One click on Apply has stored the changes of both editors. The color is kept in
            // capitals, with a # in front and FF for full opacity at the end: ff0000 becomes
            // #FF0000FF.
            var stored = ControlsSettingsManager.Instance.Settings.CrosshairSettings;
            Assert.Equal((20, false, "#FF0000FF"), (stored.PointSize, stored.LineEnabled, stored.HexCode));
        }
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void The_layout_of_the_controls_can_be_changed(bool hasTouch)
    {
        var folder = TemporaryFolder.Create();
        using (var page = new Page(folder, hasTouch))
        {
            page.Click("Tabs/Controls");
            page.Click("Pages/Controls/Display/Arrange");
            page.Client.Step(60);
            var editor = ControlsCustomizationController.Instance!;
            // The name is the key, so two pieces with the same name would throw here.
            var pieces = editor.GetComponentsInChildren<ControlsCustomization>().ToDictionary(piece => piece.Name);
            // The piece for shooting exists only on a device with touch.
            Assert.Equal(hasTouch, pieces.ContainsKey("Shoot"));
            Assert.DoesNotContain("Jump", pieces.Keys);

            var chat = pieces["Chat"];
            // Calls the handlers in the order of a real drag: press, start, move.
            chat.OnPointerDown(new(chat.Middle));
            chat.OnDragStart(new(chat.Middle));
            // Pulls the piece 5000 down, far beyond the screen. Its middle must stop at the lower
            // edge, at height 0.
            chat.OnDrag(new(chat.Middle + new Vector2(-300, -5000)));
            Assert.Equal(0, chat.Middle.Y, 0.01f);
            editor.Apply();
            page.Client.Step(20);
            editor.Close();

            var custom = ControlsSettingsManager.Instance.Settings.CustomSettings!;
            // The stored position is the local one of the piece after it was stopped at the edge,
            // not the one the pointer asked for.
            Assert.Equal(chat.Transform.LocalPosition.X, custom.Buttons.First(button => button.Name == "Chat").Element!.PosX, 0.01f);
            Assert.Equal(hasTouch, custom.Joystick != null);
            Assert.Equal(0.6f, custom.FireZone, 0.01f);
        }
    }

    [Fact]
    public void During_a_match_a_new_layout_is_used_at_once()
    {
        using var match = new MatchBed(1);
        // Has to be added before the pause screen is opened, since its tab button is clicked
        // there.
        match[0].Do(() => PausePages.Add(new SettingsPausePage()));
        match.Join(0);
        match.Choose(0, Team.Ct);
        match.Until(() => match.Player(0) != null);
        match.Run(0.5);
        match[0].Input.Tap(Key.Escape);
        match.Run(0.5);
        match[0].Input.Click(match[0].Do(() => Scenes.FindFirst<PauseSideBar>()!.SettingsTabButton));
        foreach (var path in (string[])["Tabs/Controls", "Pages/Controls/Display/Arrange"])
        {
            // Waits before each click, so the page or tab opened by the previous one is there to
            // be searched.
            match.Run(0.5);
            match[0].Input.Click(match[0].Do(() => SettingsController.Instance!.Transform.Find(path)!));
        }
        match.Run(1);

        // Taken after the editor was opened and before anything is moved, as the reference for all
        // later comparisons.
        var before = GetCorners();
        match[0]
            .Do(() =>
            {
                // Drags both pieces to the middle of the screen and applies the layout while the
                // match goes on.
                foreach (var name in (string[])["Weapon", "Radar"])
                {
                    var piece = Scenes.FindAll<ControlsCustomization>().First(piece => piece.Name == name);
                    piece.OnPointerDown(new(piece.Middle));
                    piece.OnDragStart(new(piece.Middle));
                    piece.OnDrag(new(new Vector2(Screen.Width, Screen.Height) / 2));
                }
                ControlsCustomizationController.Instance!.Apply();
            });
        match.Run(0.5);
        var place = match[0].Do(() => PlayerControls.Instance!.Hud.WeaponInfoView.CanvasRect.WorldCorners);
        // The middle lies halfway between two opposite corners. On a screen 1920 wide it must be
        // at 960, give or take 1.
        Assert.Equal(match[0].Do(() => Screen.Width / 2f), (place[0].X + place[2].X) / 2, 1f);
        // Everything else stays where the match has put it.
        Assert.Equal(
            before.Where(part => part.Key is not ("Weapon" or "Radar")),
            GetCorners().Where(part => part.Key is not ("Weapon" or "Radar"))
        );
        // The radar has moved with its button.
        Assert.NotEqual(before["Radar"], GetRadar());
        Assert.Equal(GetCorners()["Radar"], GetRadar());
        match[0]
            .Do(() =>
            {
                ControlsCustomizationController.Instance!.Reset();
            });
        match.Run(0.5);
        // Reset is followed by Apply here, and after both each part must be back exactly where it
        // was before the drag.
        match[0].Do(() => ControlsCustomizationController.Instance!.Apply());
        match.Run(0.5);
        Assert.Equal(before, GetCorners());
        Assert.Equal(before["Radar"], GetRadar());

        // The first Escape closes the editor, the second one the pause screen.
        match[0].Input.Tap(Key.Escape);
        match.Run(0.5);
        match[0].Do(() => Assert.Equal((false, true), (ControlsCustomizationController.Instance!.IsOpened, PauseHud.Instance!.IsOpened)));
        match[0].Input.Tap(Key.Escape);
        match.Run(0.5);
        match[0].Do(() => Assert.False(PauseHud.Instance!.IsOpened));

        // Changes the crouch button through the manager and starts the save as a routine, without
        // the page. The tap below is over before the state is read, so the player is still
        // crouching only if the new mode is already in use.
        match[0]
            .Do(() =>
            {
                var controls = ControlsSettingsManager.Instance;
                controls.Settings.CrouchButtonMode = ButtonMode.Toggle;
                controls.StartRoutine(controls.Save(controls.Settings));
            });
        match[0].Input.Tap(Key.LeftControl);
        match.Run(0.5);
        Assert.Equal(MovementStateId.Crouch, match[0].Do(() => match.Player(0)!.Movement.CurrentStateId()));

        // Uses the same corner as GetCorners, so the radar can be compared with its button.
        Vector3 GetRadar() => match[0].Do(() => Scenes.FindFirst<RadarView>()!.CanvasRect.WorldCorners[0]);

        // Gives one corner for each button and for the weapon and ammo views. Hidden buttons are
        // included, so a shift that cannot be seen is noticed too. The names must differ, or
        // ToDictionary throws.
        Dictionary<string, Vector3> GetCorners() =>
            match[0]
                .Do(() =>
                {
                    var hud = PlayerControls.Instance!.Hud;
                    return GameButtons
                        .Instance!.GetComponentsInChildren<GameButton>(inactive: true)
                        .Select(button => button.CanvasRect)
                        .Append(hud.WeaponInfoView.CanvasRect)
                        .Append(hud.WeaponInfoView.AmmoView.CanvasRect)
                        .ToDictionary(part => part.Name, part => part.WorldCorners[0]);
                });
    }

    /// <summary>The control was 100 units away from the right edge, and in the middle of the height.</summary>
    [Theory]
    [InlineData(1920, 1080)]
    [InlineData(2520, 1080)]
    [InlineData(1920, 1440)]
    public void A_moved_control_keeps_its_distance_to_the_nearest_edges(float width, float height)
    {
        using var app = new App(new AppOptions());
        using var _ = app.Enter();
        var room = new SceneObject("Room", typeof(Canvas), typeof(CanvasRect)).CanvasRect;
        var parent = new SceneObject("Parent", typeof(CanvasRect)).CanvasRect;
        var control = new SceneObject("Control", typeof(CanvasRect)).CanvasRect;
        // With both anchors at zero, the size of the parent is exactly the given width and height
        // and does not depend on the room.
        parent.SetParent(room, false);
        (parent.AnchorMin, parent.AnchorMax, parent.SizeDelta) = (Vector2.Zero, Vector2.Zero, new(width, height));
        control.SetParent(parent, false);
        // The element was saved in a room of 1920 by 1080, measured from the middle. Its right
        // edge is at 960, so 860 is 100 away from it. PosY is not set and stays 0, the middle of
        // the height.
        ControlsSettingsManager.ApplyElement(
            control,
            new()
            {
                PosX = 860,
                SizeX = 50,
                Alpha = 1,
                RoomX = 1920,
                RoomY = 1080,
            }
        );
        // The distance of 100 is kept, not the position: a width of 1920 gives 960 - 100 = 860,
        // and 2520 gives 1260 - 100 = 1160. At a height of 1440 the control stays in the middle.
        Assert.Equal(new Vector3(width / 2 - 100, 0, 0), control.LocalPosition);
    }
}
