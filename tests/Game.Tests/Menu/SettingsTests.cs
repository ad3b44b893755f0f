/*
 * Checks that the players' settings outlast a restart, reach the engine's quality and sound, and
 * recover from old or broken stored text. The tests open an App or Client on a temporary folder
 * and call SettingsManager.EnsureCreated, after which the static manager instances can be used.
 * Stored text has to be in LocalStore before that call, because the values are expected right
 * after it. Changes then go through a manager's Save or Set methods, and the results are read back
 * from Quality, Audio or the manager's Settings.
 */
using Korvanth.Vashmere.Settings;

namespace Korvanth.Vashmere.Tests.Menu;

public class SettingsTests
{
    /// <summary>
    /// Runs a saving coroutine to its end by stepping the current app at most five times by 0.02,
    /// so an App must be entered. A save that takes longer, fails or is cancelled fails the test,
    /// as IsCompletedSuccessfully is false in all three cases.
    /// </summary>
    private static void Save(IEnumerator saving)
    {
        var task = saving.AsTask();
        for (int i = 0; i < 5 && !task.IsCompleted; i++)
            App.Current.Step(0.02);
        Assert.True(task.IsCompletedSuccessfully);
    }

    [Fact]
    public void Settings_survive_a_restart_and_are_used_from_the_start()
    {
        var folder = TemporaryFolder.Create();
        // Both apps get the same folder, and the first is disposed before the second opens, which
        // plays the part of a restart.
        using (var first = new App(new AppOptions { DataFolder = folder }))
        using (first.Enter())
        {
            SettingsManager.EnsureCreated();
            Assert.Equal(4, Quality.Samples); // anti-aliasing is on by default
            var heard = 0f;
            // The handler copies the value when it is called, and heard starts at 0, so 2.5 can
            // only get there through the event.
            ControlsSettingsManager.Instance.SettingsChanged += s => heard = s.Sensitivity;
            ControlsSettingsManager.Instance.Settings.Sensitivity = 2.5f;
            Save(ControlsSettingsManager.Instance.Save(ControlsSettingsManager.Instance.Settings));
            Assert.Equal(2.5f, heard);
            AudioSettingsManager.Instance.Settings.MasterVolume = 0;
            Save(AudioSettingsManager.Instance.Save(AudioSettingsManager.Instance.Settings));
            // Saves a set made apart from the manager's own Settings, which must still take
            // effect: low model detail gives a MaxLod of 2.
            var video = VideoSettingsManager.CreateDefault();
            (video.ModelDetail, video.TargetFps, video.HasVerticalSync) = (QualityLvl.Low, 90, false);
            Save(VideoSettingsManager.Instance.Save(video));
            Assert.Equal((2, 90), (Quality.MaxLod, Quality.TargetFps));
            // The picture level changes to Medium, but MaxLod stays 2 because the player's own
            // choice of low model detail outranks it.
            VideoSettingsManager.Instance.SetPicture(QualityLevel.Medium);
            Assert.Equal((QualityLevel.Medium, 2), (Quality.Level, Quality.MaxLod));
            Save(VideoSettingsManager.Instance.Save(VideoSettingsManager.Instance.Settings));
        }
        using (var second = new App(new AppOptions { DataFolder = folder }))
        using (second.Enter())
        {
            SettingsManager.EnsureCreated();
            Assert.Equal(2.5f, ControlsSettingsManager.Instance.Settings.Sensitivity);
            // No layout was stored, so it has to come back as null and not as an empty layout.
            Assert.Null(ControlsSettingsManager.Instance.Settings.CustomSettings);
            Assert.Equal(0, Audio.GetBus("bus:/").Volume);
            Assert.Equal((QualityLevel.Medium, 2, 90), (Quality.Level, Quality.MaxLod, Quality.TargetFps));
            // A cast lets any number into the enum, so the setter itself has to refuse values
            // outside it.
            Assert.Throws<ArgumentOutOfRangeException>(() => VideoSettingsManager.Instance.SetModelDetail((QualityLvl)5));
        }
    }

    [Fact]
    public void The_players_video_settings_hold_when_the_engine_changes_its_quality()
    {
        using var client = new Client(new AppOptions { DataFolder = TemporaryFolder.Create() });
        SettingsManager.EnsureCreated();
        var video = VideoSettingsManager.Instance;
        video.SetModelDetail(QualityLvl.Low);
        video.SetTextureDetail(QualityLvl.Low);
        video.SetAntiAliasing(AntiAliasingLevel.X8);

        client.PickQuality(QualityLevel.Medium);
        // Only smooth edges are off now, and stay off when the player changes something else.
        Assert.Equal((2, 1024, 0), (Quality.MaxLod, Quality.TextureLimit, Quality.Samples));
        // The settings still hold X8 here. Applying them again must not bring smooth edges back
        // while the engine is at Medium.
        video.Apply(video.Settings);
        Assert.Equal(0, Quality.Samples);

        // At High the 8 samples return without a new choice, so X8 was kept while it had no
        // effect.
        client.PickQuality(QualityLevel.High);
        Assert.Equal((2, 1024, 8), (Quality.MaxLod, Quality.TextureLimit, Quality.Samples));
    }

    [Fact]
    public void In_an_old_layout_only_moved_controls_have_their_own_place()
    {
        using var app = new App(new AppOptions { DataFolder = TemporaryFolder.Create() });
        using var _ = app.Enter();
        // As stored in a window of 1280 x 800, after the player had moved the chat's button down.
        var old = new ControlsCustomSettings
        {
            AmmoView = At(930, -570, 294),
            WeaponInfoView = At(0, 0, 294),
            GrenadeInfoView = At(0, 72, 177),
            Buttons =
            [
                new() { Name = "Pause", Element = At(930, 579, 60) },
                new() { Name = "Chat", Element = At(864, 400, 60) },
                new() { Name = "Buy", Element = At(-930, -486, 84) },
            ],
        };
        LocalStore.SetText(
            "ControlSettings_" + Device.Id,
            Json.Write(new ControlsSettings { CustomSettings = old, CustomSettingsNull = false })
        );
        // Loading converts the stored layout. Elements found at their old usual places become
        // standard, and the moved one keeps its own position.
        SettingsManager.EnsureCreated();
        var layout = ControlsSettingsManager.Instance.Settings.CustomSettings!;
        Element[] single = [layout.AmmoView!, layout.WeaponInfoView!, layout.GrenadeInfoView!];
        Assert.All(single, element => Assert.True(element.IsStandard));
        // Compares the whole list of names, so a standard button taken for a moved one fails the
        // test just as a missing Chat does.
        Assert.Equal(["Chat"], layout.Buttons.Where(button => !button.Element!.IsStandard).Select(button => button.Name));

        static Element At(float x, float y, float width) =>
            new()
            {
                PosX = x,
                PosY = y,
                SizeX = width,
                Alpha = 1,
            };
    }

    [Fact]
    public void Unreadable_settings_are_replaced_by_the_defaults()
    {
        var folder = TemporaryFolder.Create();
        using (var app = new App(new AppOptions { DataFolder = folder }))
        using (app.Enter())
        {
            // This text breaks off after the colon and can't be parsed, so the defaults have to
            // take its place.
            LocalStore.SetText("GameSettings_" + Device.Id, "{\"Region\":");
            // This text can be parsed, but 9 is no valid detail. That value falls back to its
            // default, while the 1 beside it is kept and read as Low.
            LocalStore.SetText("VideoSettings_" + Device.Id, "{\"ModelDetail\":9,\"ShaderDetail\":1}");
            SettingsManager.EnsureCreated();
            Assert.True(GameSettingsManager.Instance.Settings.SwitchWeaponOnPickup);
            Assert.Equal(VideoSettingsManager.CreateDefault().ModelDetail, VideoSettingsManager.Instance.Settings.ModelDetail);
            Assert.Equal(QualityLvl.Low, VideoSettingsManager.Instance.ShaderDetail);
        }
    }
}
