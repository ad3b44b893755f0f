/*
 * Changes two settings in the pause menu, closes the client and reads them in a second client. The
 * two share nothing but the data folder on purpose, so the values have to come through it.
 */
using Korvanth.Vashmere.Level;
using Korvanth.Vashmere.Settings;
using Korvanth.Vashmere.Start;
using Korvanth.Workshop;

namespace Korvanth.Vashmere.Tests.Start;

public class PauseMenuTests
{
    [Fact]
    public void Settings_are_saved_when_the_window_is_closed_from_the_pause_menu()
    {
        var folder = TemporaryFolder.Create();
        using (var client = new Client(new AppOptions { DataFolder = folder }))
        {
            var menu = Open();
            menu.Transform.Find("Card/Mouse/Control")!.GetComponentInChildren<Slider>()!.Value = 2.5f;
            menu.Transform.Find("Card/Sound/Control")!.GetComponentInChildren<Slider>()!.Value = 0.25f;
            // One frame passes before the client is disposed, without closing the menu first.
            client.Step();
        }
        using (new Client(new AppOptions { DataFolder = folder }))
        {
            Open();
            Assert.Equal(2.5f, ControlsSettingsManager.Instance.Settings.Sensitivity);
            Assert.Equal(0.25f, AudioSettingsManager.Instance.Settings.MasterVolume);
        }
    }

    /// <summary>
    /// Recipes and settings managers must exist before the menu, whose sliders work on those
    /// settings.
    /// </summary>
    private static PauseMenu Open()
    {
        Recipes.Open();
        SettingsManager.EnsureCreated();
        var menu = PauseMenu.Create(LevelCatalog.GetLevel("TargetYard"), _ => { }, (_, _) => { });
        menu.Show();
        return menu;
    }
}
