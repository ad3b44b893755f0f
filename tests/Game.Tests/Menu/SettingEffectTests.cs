/*
 * Checks that settings changed during a match have an effect there and are still chosen after a
 * restart. Effects maps the label of a setting to a probe that measures what it changes. The test
 * runs the probes, changes the controls tab by tab through the pause screen, and runs the probes
 * again: each result must differ. GetControls, NameOf, Change and ValueOf find, name, change and
 * read the controls on the page. A settings page opened on the same folder must then show the same
 * values.
 */
using Korvanth.Vashmere.Controls;
using Korvanth.Vashmere.Game.Pause;
using Korvanth.Vashmere.Items;
using Korvanth.Vashmere.Player;
using Korvanth.Vashmere.Settings;
using Korvanth.Vashmere.Tests.Match;
using Korvanth.Vashmere.UI;
using Korvanth.Vashmere.Weapons;

namespace Korvanth.Vashmere.Tests.Menu;

/// <summary>A player in a match changes every setting with the mouse.</summary>
public sealed class SettingEffectTests
{
    private static readonly string[] _tabs = ["Game", "Video", "Controls", "Sound"];

    /// <summary>What each setting changes, by the name of the setting.</summary>
    private static Dictionary<string, Func<MatchBed, object>> Effects(bool hasTouch) =>
        hasTouch
            ? new()
            {
                ["Acceleration"] = Read(() => Scenes.FindFirst<AimingArea>(inactive: true)!.Acceleration),
                ["Jump"] = Read(() => Scenes.FindFirst<DoubleTapArea>(inactive: true)!.IsEnabled),
                ["Stick"] = IsStickAlwaysSeen,
                ["Fire with"] = Read(() => Scenes.FindFirst<ShootArea>(inactive: true)!.IsEnabled),
            }
            : new()
            {
                ["Weapon view"] = Read(() => PlayerFPSCamera.Instance.Camera.FieldOfView),
                ["Switch to a weapon when picking it up"] = Read(() => GameSettingsManager.Instance.Settings.SwitchWeaponOnPickup),
                ["Show messages and invitations"] = Read(() => GameSettingsManager.Instance.Settings.InGameNotificationsEnabled),
                ["Show the frame rate"] = Read(() => Scenes.FindFirst<FpsCounter>() != null),
                ["Materials"] = Read(() => ItemResources.CurrentFineness),
                ["Textures"] = Read(() => Quality.TextureLimit),
                ["Models"] = Read(() => Quality.MaxLod),
                ["Effects"] = Read(() => Scenes.FindAll<ParticleEffect>(inactive: true).Length),
                ["Resolution in matches"] = Read(() => Screen.Scale),
                ["Smooth edges"] = Read(() => Quality.Samples),
                ["Sharp weapon skins"] = Read(() => VideoSettingsManager.Instance.AnisoLevelValue),
                ["Vertical sync"] = Read(() => Screen.HasVerticalSync),
                ["Frame rate"] = Read(() => Quality.TargetFps),
                ["Light and shadows"] = Read(() => $"{Quality.Choice}"),
                ["Brightness"] = Read(() => Screen.Brightness),
                ["Mouse speed"] = GetMouseSpeed,
                ["With a scope"] = GetScopedMouseSpeed,
                ["Crouch"] = CrouchesAfterOnePress,
                ["Short grenade throws with the right button only"] = Read(() =>
                    PlayerControls.Instance!.Hud.AimButton.IsGrenadeSecondButtonEnabled
                ),
                ["Everything"] = Read(() => Audio.GetBus("bus:/").Volume),
                ["Music in the menu"] = Read(() => Audio.GetBus("vca:/menu-music").Volume),
                ["Music in matches"] = Read(() => Audio.GetBus("vca:/gameplay-music").Volume),
            };

    /// <summary>
    /// Makes a probe from a plain reading. The reading runs on the first client each time the probe
    /// is called, so one probe gives both the value before and the value after the change.
    /// </summary>
    private static Func<MatchBed, object> Read(Func<object> effect) => match => match[0].Do(effect);

    /// <summary>
    /// Touches the screen and lifts the finger again before looking. A stick that is still visible
    /// then does not depend on a touch.
    /// </summary>
    private static object IsStickAlwaysSeen(MatchBed match)
    {
        match[0].Input.Touch(0, 200, 200);
        match.Run(0.1);
        match[0].Input.Lift(0);
        match.Run(0.1);
        return match[0].Do(() => Scenes.FindFirst<FloatingJoystick>()!.joystickCurcleRect.GetComponent<CanvasGroup>()!.Alpha) > 0;
    }

    /// <summary>
    /// Measures how many degrees the player turns for a mouse movement of 10. Rounding to one
    /// decimal keeps tiny differences between two runs from passing as an effect of the setting.
    /// </summary>
    private static object GetMouseSpeed(MatchBed match)
    {
        var before = GetYaw();
        match[0].Input.Move(10, 0);
        match.Run(0.1);
        return MathF.Round(GetYaw() - before, 1);

        float GetYaw() => match[0].Do(() => match.Player(0)!.Transform.EulerAngles.Y);
    }

    /// <summary>
    /// Needs a weapon with a scope, so the player is given one first. The right button is clicked
    /// before the measurement and once more after it, so that the player does not stay in the scope
    /// for the next probe.
    /// </summary>
    private static object GetScopedMouseSpeed(MatchBed match)
    {
        match[0].Do(() => match.Player(0)!.Weaponry.AddWeaponById(WeaponId.M40));
        match.Run(1.5);
        Aim();
        var speed = GetMouseSpeed(match);
        Aim();
        return speed;

        void Aim()
        {
            match[0].Input.PressMouse(1);
            match.Run(0.05);
            match[0].Input.ReleaseMouse(1);
            match.Run(0.5);
        }
    }

    /// <summary>
    /// Taps the key once and looks at the state some time after the release, so the result is true
    /// only if the crouch outlasts the press. In that case a second tap makes the player stand up
    /// again for the probes that follow.
    /// </summary>
    private static object CrouchesAfterOnePress(MatchBed match)
    {
        match[0].Input.Tap(Key.LeftControl);
        match.Run(0.5);
        var isCrouching = match[0].Do(() => match.Player(0)!.Movement.CurrentStateId()) == MovementStateId.Crouch;
        if (isCrouching)
            match[0].Input.Tap(Key.LeftControl);
        match.Run(0.5);
        return isCrouching;
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Every_setting_acts_in_the_match_and_is_there_after_a_restart(bool hasTouch)
    {
        // The match and the page further down share this folder. That is what makes the page a
        // restart. Both also use the device Id "here", which is part of the names under which
        // settings are stored.
        var folder = TemporaryFolder.Create();
        var options = new AppOptions
        {
            DataFolder = folder,
            Device = new DeviceProfile { Id = "here", HasTouch = hasTouch },
        };
        var effects = Effects(hasTouch);
        var chosen = new Dictionary<string, string>();
        using (var match = new MatchBed(1, options: _ => options))
        {
            match[0].Do(() => Quality.MaxLod = 0);
            match[0].Do(SettingsManager.EnsureCreated);
            match[0].Do(() => PausePages.Add(new SettingsPausePage()));
            match.Join(0);
            match.Choose(0, Team.Ct);
            match.Until(() => match.Player(0) != null);
            match.Run(1);
            // Has to run while no page is open, because some probes move the mouse and press keys
            // to act on the player.
            var before = effects.ToDictionary(effect => effect.Key, effect => effect.Value(match));

            match[0].Input.Tap(Key.Escape);
            match.Run(0.5);
            Click(match, match[0].Do(() => Scenes.FindFirst<PauseSideBar>()!.SettingsTabButton));
            foreach (var tab in _tabs)
            {
                Click(match, At($"Tabs/{tab}"));
                // Some settings are only enabled by others.
                while (match[0].Do(GetControls).FirstOrDefault(IsNext) is (var name, { } control))
                {
                    // The controls are read again for each change, since a change can enable
                    // further ones. The name goes into chosen afterwards, so no control is taken
                    // twice. When none is left, FirstOrDefault gives a null control, which does
                    // not match the pattern, and the loop ends.
                    Change(match, control);
                    chosen[name] = match[0].Do(() => ValueOf(control));
                }
                // Applies before the next tab is opened, because leaving a tab with unapplied
                // changes brings up a question that would take the next clicks.
                Click(match, At("Foot/Apply"));
            }
            // Closes the pause screen so that the probes can control the player again.
            match[0].Input.Tap(Key.Escape);
            match.Run(0.5);

            // A new setting needs an entry in Effects.
            Assert.Equal(effects.Keys.Order(), chosen.Keys.Order());
            // The name is part of both tuples only to show in the message which setting had no
            // effect.
            Assert.All(effects, effect => Assert.NotEqual((effect.Key, before[effect.Key]), (effect.Key, effect.Value(match))));

            // Without touch, a control that is missing from Effects is changed too, and the
            // comparison of the names then fails. With touch, only the settings listed in Effects
            // are taken, so a new one has to be added there by hand.
            bool IsNext((string Name, Component Control) one) =>
                !chosen.ContainsKey(one.Name) && (!hasTouch || effects.ContainsKey(one.Name));

            Component At(string path) => match[0].Do(() => SettingsController.Instance!.Transform.Find(path)!);
        }
        // Opens the page on the stored data and collects what it shows, leaving out controls that
        // were not changed before. Both sides are sorted for the comparison because the order of
        // the changes can differ from the order on the page.
        using (var page = new SettingsPageTests.Page(folder, hasTouch))
        {
            var shown = new Dictionary<string, string>();
            foreach (var tab in _tabs)
            {
                page.Click($"Tabs/{tab}");
                foreach (var (name, control) in GetControls())
                    if (chosen.ContainsKey(name))
                        shown[name] = ValueOf(control);
            }
            Assert.Equal(chosen.OrderBy(one => one.Key), shown.OrderBy(one => one.Key));
        }
    }

    /// <summary>The controls of the open page that the player can change, from top to bottom.</summary>
    private static (string Name, Component Control)[] GetControls() =>
        [
            .. SettingsController
                .Instance!.Transform.Find("Pages")!
                .GetComponentsInChildren<Component>()
                .Where(part => part is Toggle or FloatSlider || IsChoice(part))
                .Where(part => part.GetComponentInChildren<Control>() is { Interactable: true } control && IsUsable(control))
                .Select(part => (NameOf(part.Transform), part)),
        ];

    /// <summary>
    /// A group that is not interactable blocks everything below it, so all parents are checked. A
    /// control without such a group counts as usable.
    /// </summary>
    private static bool IsUsable(Component control) => control.GetComponentsInParents<CanvasGroup>().All(group => group.Interactable);

    /// <summary>
    /// Compares the generic definition, because the type argument differs from field to field. Only
    /// classes that derive directly from one of the two are found.
    /// </summary>
    private static bool IsChoice(Component part) =>
        part.GetType().BaseType is { IsGenericType: true } type
        && (type.GetGenericTypeDefinition() == typeof(SelectField<>) || type.GetGenericTypeDefinition() == typeof(RadioButtonGroup<>));

    /// <summary>
    /// Looks for a label next to the control first, then for a child called "Name" in the control
    /// and its parents, going upwards. For Mouse/Control/Slider that means SliderName in Control,
    /// then Name in Slider, Control and Mouse. A control without any such label ends in an
    /// exception at the root.
    /// </summary>
    private static string NameOf(Transform control)
    {
        var label = control.Parent!.Find(control.Name + "Name");
        for (var row = control; label == null; row = row.Parent!)
            label = row.Find("Name");
        return label.GetComponent<Label>()!.Text;
    }

    /// <summary>
    /// Uses reflection because the kinds of controls have values of different types. As text, the
    /// values from the match and from the page can be compared.
    /// </summary>
    private static string ValueOf(Component control) => $"{control.GetType().GetProperty("Value")!.GetValue(control)}";

    private static void Change(MatchBed match, Component control)
    {
        if (control is FloatSlider)
        {
            // Clicks at 30 percent of the width and half the height: a slider from 100 to 300 is
            // clicked at 160. A setting whose value already lies there would not change, and the
            // test would fail.
            var corners = match[0].Do(() => control.GetComponentInChildren<Slider>()!.CanvasRect.WorldCorners);
            match[0].Input.Click(corners[0].X + (corners[2].X - corners[0].X) * 0.3f, (corners[0].Y + corners[2].Y) / 2);
            match.Run(0.2);
            return;
        }
        if (control is Toggle)
        {
            Click(match, control);
            return;
        }
        // Clicks the buttons in order until the value differs from the first one. If the first of
        // three is already chosen, clicking it changes nothing, the second one changes the value,
        // and the third is skipped.
        var before = match[0].Do(() => ValueOf(control));
        foreach (var button in match[0].Do(() => control.GetComponentsInChildren<Button>()))
            if (match[0].Do(() => ValueOf(control)) == before)
                Click(match, button);
    }

    private static void Click(MatchBed match, Component target)
    {
        match[0].Input.Click(target);
        match.Run(0.3);
    }
}
