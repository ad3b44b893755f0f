/*
 * Builds the pause menu from its prefab and joins its fields to the settings managers and to the
 * caller's two actions. Create fills in settings, levels and modes, connects the buttons and
 * returns the menu hidden. Choosing a level renews the modes that can be played there, but nothing
 * is left until a button is clicked. Changes go into the managers' settings at once. Quality and
 * weapon view are also saved at once, whereas the sliders wait until the menu closes, so that
 * dragging does not write with every movement.
 */
using Korvanth.Vashmere.Level;
using Korvanth.Vashmere.Match;
using Korvanth.Vashmere.Settings;
using Korvanth.Vashmere.UI;

namespace Korvanth.Vashmere.Start;

/// <summary>The menu that Escape opens during practice: choose another level, change settings or leave.</summary>
public sealed class PauseMenu : View
{
    [Field]
    private LevelSelect _level = null!;

    [Field]
    private GameModeSelect _mode = null!;

    [Field]
    private QualitySelect _quality = null!;

    [Field]
    private FrameRateSelect _frames = null!;

    [Field]
    private FloatSlider _brightness = null!;

    [Field]
    private ArmsViewSelect _view = null!;

    [Field]
    private FloatSlider _mouse = null!;

    [Field]
    private FloatSlider _volume = null!;

    [Field]
    private Button _match = null!;

    [Field]
    private Button _back = null!;

    [Field]
    private Button _quit = null!;

    /// <param name="leaveFor">Called with the level that the player chooses.</param>
    /// <param name="playMatch">Called with the chosen mode and level.</param>
    public static PauseMenu Create(LevelDefinition here, Action<LevelDefinition> leaveFor, Action<GameMode, LevelDefinition> playMatch)
    {
        var menu = Clone(Assets.Load<PauseMenu>("Start/Pause")!);
        menu.ShowSettings();
        menu._level.SetOptions(LevelCatalog.GetAllLevels());
        // The handler fills the modes for later choices; the direct call below does it for the
        // present level, whether or not SetValue raises ValueChanged.
        menu._level.ValueChanged = menu.ShowModes;
        menu._level.SetValue(here);
        menu.ShowModes(here);
        // Hiding comes first, so the sliders are being saved before the level goes. If the level
        // is still the one the player is in, the button only closes the menu.
        menu._back.Clicked += () =>
        {
            menu.Hide();
            if (menu._level.Value != here)
                leaveFor(menu._level.Value);
        };
        // Unlike the back button, this also goes ahead with the present level. The mode is there,
        // because ShowModes hides the button when the level has none.
        menu._match.Clicked += () =>
        {
            menu.Hide();
            playMatch(menu._mode.Value, menu._level.Value);
        };
        menu._quit.Clicked += () =>
        {
            menu.Hide();
            App.Current.Quit();
        };
        menu.Hide();
        return menu;
    }

    /// <summary>Shows the game modes that can be played in the level.</summary>
    private void ShowModes(LevelDefinition level)
    {
        // OfType drops the nulls, so a name without a loadable mode disappears: three names with
        // one missing give two options.
        GameMode[] modes = [.. level.GameModes.Select(name => Assets.Load<GameMode>($"GameModes/{name}")).OfType<GameMode>()];
        _mode.SetOptions(modes);
        // Without modes the selector may still hold one from the level before, so the match button
        // has to go.
        _match.SceneObject.SetActive(modes.Length > 0);
        if (modes.Length > 0)
            _mode.SetValue(modes[0]);
    }

    /// <summary>
    /// On the new menu each handler is set after its field has its value, so filling the fields in
    /// cannot change or save a setting.
    /// </summary>
    private void ShowSettings()
    {
        _quality.SetOptions(Enum.GetValues<QualityLevel>());
        _quality.SetValue(Quality.Level);
        _quality.ValueChanged = level =>
        {
            var video = VideoSettingsManager.Instance;
            video.SetPicture(level);
            video.StartRoutine(video.Save(video.Settings));
        };

        ShowFrameRate();
        _brightness.SetValue(VideoSettingsManager.Instance.Settings.Brightness);
        _brightness.ValueChanged = VideoSettingsManager.Instance.SetBrightness;

        var (game, controls, audio) = (GameSettingsManager.Instance, ControlsSettingsManager.Instance, AudioSettingsManager.Instance);
        _view.SetOptions(Enum.GetValues<FieldOfViewType>());
        _view.SetValue(game.Settings.FieldOfViewType);
        _view.ValueChanged = view =>
        {
            game.Settings.FieldOfViewType = view;
            game.StartRoutine(game.Save(game.Settings));
        };
        _mouse.SetValue(controls.Settings.Sensitivity);
        // The slider writes straight into the settings object. Volume, below, also needs Reset to
        // hand the new value on.
        _mouse.ValueChanged = speed => controls.Settings.Sensitivity = speed;
        _volume.SetValue(audio.Settings.MasterVolume);
        _volume.ValueChanged = volume =>
        {
            audio.Settings.MasterVolume = volume;
            audio.Reset(audio.Settings);
        };
    }

    private void ShowFrameRate()
    {
        var video = VideoSettingsManager.Instance;
        // Vertical sync goes before the number: with it on, the field shows Screen, whatever
        // TargetFps holds.
        var now = video.Settings.HasVerticalSync ? FrameRateSelect.Screen : video.Settings.TargetFps;
        // A limit that is not in the list is added at the end, so that the present value can be
        // chosen: 75 gives -1, 60, 120, 144, 240, 0, 75. Distinct keeps 60 from standing there
        // twice.
        _frames.SetOptions([.. FrameRateSelect.Common.Append(now).Distinct()]);
        _frames.SetValue(now);
        _frames.ValueChanged = frames =>
        {
            // Screen is only a mark and must not get into TargetFps. Going from 144 to Screen
            // turns vertical sync on and leaves 144 as it was.
            video.Settings.HasVerticalSync = frames == FrameRateSelect.Screen;
            if (!video.Settings.HasVerticalSync)
                video.Settings.TargetFps = frames;
            video.SetTargetFps(video.Settings);
        };
    }

    protected override void OnVisibilityChanged(bool visible)
    {
        base.OnVisibilityChanged(visible);
        if (!visible)
            KeepSliders();
    }

    /// <summary>Saves the settings when the window is closed while this menu is open.</summary>
    protected override void OnQuit()
    {
        // A hidden menu has saved its sliders on hiding.
        if (IsVisible)
            KeepSliders();
    }

    /// <summary>Saves the sliders' values. They already take effect while they are dragged.</summary>
    private static void KeepSliders()
    {
        var (video, controls, audio) = (VideoSettingsManager.Instance, ControlsSettingsManager.Instance, AudioSettingsManager.Instance);
        // The managers run these routines, not the menu, which is just being hidden. The video
        // settings saved here include the frame rate limit.
        video.StartRoutine(video.Save(video.Settings));
        controls.StartRoutine(controls.Save(controls.Settings));
        audio.StartRoutine(audio.Save(audio.Settings));
    }
}

public sealed class LevelSelect : SelectField<LevelDefinition>
{
    protected override void RenderValue(Label text, Image? image, LevelDefinition value) => text.Text = value.DisplayName;
}

public sealed class GameModeSelect : SelectField<GameMode>
{
    protected override void RenderValue(Label text, Image? image, GameMode value) => text.Text = value.LocalizedName;
}

/// <summary>
/// The text's key ends in the name of the value, so a new quality level appears in the menu by
/// itself but needs a text of its own.
/// </summary>
public sealed class QualitySelect : SelectField<QualityLevel>
{
    protected override void RenderValue(Label text, Image? image, QualityLevel value) => text.Text = Texts.Get($"Pause/Graphics{value}");
}

/// <summary>The frame rate limit.</summary>
public sealed class FrameRateSelect : SelectField<int>
{
    /// <summary>Stands for the monitor's refresh rate (vertical sync).</summary>
    public const int Screen = -1;

    /// <summary>
    /// Zero is a real setting here and goes into TargetFps as it is, unlike Screen.
    /// </summary>
    private const int Unlimited = 0;

    public static readonly int[] Common = [Screen, 60, 120, 144, 240, Unlimited];

    protected override void RenderValue(Label text, Image? image, int value) =>
        text.Text = value switch
        {
            Screen => "The screen's own",
            Unlimited => "No limit",
            _ => value.ToString(),
        };
}

/// <summary>
/// As with quality, each value needs a text under its own name.
/// </summary>
public sealed class ArmsViewSelect : SelectField<FieldOfViewType>
{
    protected override void RenderValue(Label text, Image? image, FieldOfViewType value) =>
        text.Text = Texts.Get($"Pause/WeaponView{value}");
}
