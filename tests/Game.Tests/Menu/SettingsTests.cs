using Korvanth.Vashmere.Settings;

namespace Korvanth.Tests.Game.Menu;

public class SettingsTests
{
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
        using (var first = new App(new AppOptions { DataFolder = folder }))
        using (first.Enter())
        {
            SettingsManager.EnsureCreated();
            Assert.Equal(4, Quality.Samples); // anti-aliasing is on by default
            var heard = 0f;
            ControlsSettingsManager.Instance.SettingsChanged += s => heard = s.Sensitivity;
            ControlsSettingsManager.Instance.Settings.Sensitivity = 2.5f;
            Save(ControlsSettingsManager.Instance.Save(ControlsSettingsManager.Instance.Settings));
            Assert.Equal(2.5f, heard);
            AudioSettingsManager.Instance.Settings.MasterVolume = 0;
            Save(AudioSettingsManager.Instance.Save(AudioSettingsManager.Instance.Settings));
            var video = VideoSettingsManager.CreateDefault();
            (video.ModelDetail, video.TargetFps, video.HasVerticalSync) = (QualityLvl.Low, 90, false);
            Save(VideoSettingsManager.Instance.Save(video));
            Assert.Equal((2, 90), (Quality.MaxLod, Quality.TargetFps));
            VideoSettingsManager.Instance.SetPicture(QualityLevel.Medium);
            Assert.Equal((QualityLevel.Medium, 2), (Quality.Level, Quality.MaxLod));
            Save(VideoSettingsManager.Instance.Save(VideoSettingsManager.Instance.Settings));
        }
        using (var second = new App(new AppOptions { DataFolder = folder }))
        using (second.Enter())
        {
            SettingsManager.EnsureCreated();
            Assert.Equal(2.5f, ControlsSettingsManager.Instance.Settings.Sensitivity);
            Assert.Null(ControlsSettingsManager.Instance.Settings.CustomSettings);
            Assert.Equal(0, Audio.GetBus("bus:/").Volume);
            Assert.Equal((QualityLevel.Medium, 2, 90), (Quality.Level, Quality.MaxLod, Quality.TargetFps));
            Assert.Throws<ArgumentOutOfRangeException>(() => VideoSettingsManager.Instance.SetModelDetail((QualityLvl)5));
        }
    }

    [Fact]
    public void Unreadable_settings_are_replaced_by_the_defaults()
    {
        var folder = TemporaryFolder.Create();
        using (var app = new App(new AppOptions { DataFolder = folder }))
        using (app.Enter())
        {
            LocalStore.SetText("GameSettings_" + Device.Id, "{\"Region\":");
            LocalStore.SetText("VideoSettings_" + Device.Id, "{\"ModelDetail\":9,\"ShaderDetail\":1}");
            SettingsManager.EnsureCreated();
            Assert.True(GameSettingsManager.Instance.Settings.SwitchWeaponOnPickup);
            Assert.Equal(VideoSettingsManager.CreateDefault().ModelDetail, VideoSettingsManager.Instance.Settings.ModelDetail);
            Assert.Equal(QualityLvl.Low, VideoSettingsManager.Instance.ShaderDetail);
        }
    }
}
