using Korvanth.Vashmere.Level;
using Korvanth.Vashmere.Settings;
using Korvanth.Vashmere.UI;
using Korvanth.Zenk.Api;
using Korvanth.Zenk.Settings;

namespace Korvanth.Vashmere.Main.Season;

/// <summary>A banner on the play page that opens the season's video in the browser. The backend decides whether there is one.</summary>
public sealed class SeasonPromoVideoController : FrameController
{
    [Field]
    private Button _button = null!;

    [Field]
    private RawImage _promoImage = null!;

    /// <summary>The map in the banner's picture.</summary>
    [Field]
    private LevelDefinition _level = null!;

    public bool IsEnabled { get; private set; }

    protected override void OnInitialize()
    {
        base.OnInitialize();
        var settings = ZenkSettingsService.Instance!;
        IsEnabled = settings.GetBoolSetting(SettingKeys.HasSeasonVideo, false);
        if (!IsEnabled)
            return;
        _promoImage.Texture = _level.FullScreenImage;
        var key = Device.Language == GamePages.Russian ? SettingKeys.RussianSeasonVideo : SettingKeys.EnglishSeasonVideo;
        _button.Clicked += () => Device.OpenLink(settings.GetStringSetting(key) ?? "");
    }

    protected override void OnOpen() { }

    protected override void OnClose() { }
}
