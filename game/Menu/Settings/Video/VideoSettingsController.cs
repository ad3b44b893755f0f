/*
 * Shows the stored video settings in controls and saves them as a new object when the player
 * applies them. Initialize must come first, because it clones the quality rows from the template
 * and fills the option lists that Show relies on. OnOpen fills the controls and then attaches the
 * change handlers, and OnClose detaches them. Brightness acts on the screen while the slider
 * moves; the other values wait for ApplyInternal.
 */
using Korvanth.Vashmere.UI;

namespace Korvanth.Vashmere.Settings;

/// <summary>The video settings.</summary>
public sealed class VideoSettingsController : SettingsTabController<VideoSettingsController>
{
    /// <summary>
    /// Shown when the stored frame rate is not among the options. It must itself be one of them.
    /// </summary>
    private const int StandardFps = 60;

    /// <summary>The template for the rows of quality settings.</summary>
    [Field]
    private QualityLvlRow _qualityLvlTemplate = null!;

    [Field]
    private AntiAliasingLevelField _antiAliasingLevelField = null!;

    [Field]
    private AnisoLevelField _anisoLevelField = null!;

    [Field]
    private TargetFpsField _targetFpsField = null!;

    /// <summary>Turns vertical synchronisation on. The frame rate can't be chosen then.</summary>
    [Field]
    private Toggle _verticalSyncToggle = null!;

    [Field]
    private CanvasGroup _targetFpsGroup = null!;

    /// <summary>Says why the frame rate can't be chosen.</summary>
    [Field]
    private SceneObject _followsScreenNote = null!;

    [Field]
    private PictureQualityField _pictureField = null!;

    [Field]
    private FloatSlider _brightnessSlider = null!;

    /// <summary>
    /// These five fields are null until Initialize has created their rows.
    /// </summary>
    private QualityLvlField _shaderField = null!;
    private QualityLvlField _textureField = null!;
    private QualityLvlField _modelField = null!;
    private QualityLvlField _effectField = null!;
    private QualityLvlField _resolutionField = null!;

    /// <summary>
    /// Needs a living manager, which is why OnClose checks HasInstance before it reads this.
    /// </summary>
    private static VideoSettings Settings => VideoSettingsManager.Instance.Settings;

    private QualityLvlRow _resolutionRow = null!;

    /// <summary>In percent of the screen.</summary>
    private int _shownResolution;

    private QualityLvlField[] QualityFields => [_shaderField, _textureField, _modelField, _effectField, _resolutionField];

    public override void Initialize()
    {
        base.Initialize();
        _shaderField = CreateQualityRow("VideoSettings/ShaderDetail");
        _textureField = CreateQualityRow("VideoSettings/TextureDetail");
        _modelField = CreateQualityRow("VideoSettings/ModelDetail");
        _effectField = CreateQualityRow("VideoSettings/EffectDetail");
        _resolutionField = CreateQualityRow("VideoSettings/ScreenResolution");
        // CreateQualityRow returns just the field, so the row is searched for upwards. Inactive
        // objects count too, because the page can still be inactive at this point.
        _resolutionRow = _resolutionField.GetComponentInParents<QualityLvlRow>(inactive: true)!;
        _resolutionRow.SetVisible(Device.HasResolutionSetting);
        // Hidden after the cloning, not removed: RowOf still uses its parent to recognise rows.
        _qualityLvlTemplate.Hide();
        _antiAliasingLevelField.SetOptions(Enum.GetValues<AntiAliasingLevel>());
        _anisoLevelField.SetOptions(Enum.GetValues<AnisoLevel>());
        // The comparison is strict: a screen with 144 Hz gets the option 144, one with exactly 120
        // Hz does not.
        _targetFpsField.SetOptions(Screen.RefreshRate > 120 ? [25, 30, 45, 60, 120, 144] : [25, 30, 45, 60, 120]);
        // The null in front is the automatic choice.
        _pictureField.SetOptions([null, .. Enum.GetValues<QualityLevel>()]);
        _brightnessSlider.SetRange(VideoSettings.LeastBrightness, VideoSettings.MostBrightness);
        // Each SetLast puts a row behind the one moved before it, so the rows end up in the order
        // of this array, with the frame rate at the bottom.
        foreach (var field in (Component[])[_antiAliasingLevelField, _anisoLevelField, _verticalSyncToggle, _targetFpsField])
            RowOf(field).SetLast();
    }

    private QualityLvlField CreateQualityRow(string label)
    {
        var row = Clone(_qualityLvlTemplate, _qualityLvlTemplate.Transform.Parent);
        row.SetLabel(Texts.Get(label));
        // The range has no button for VeryHigh or Disabled. QualityLvlField then selects High for
        // the first and the lowest button, VeryLow, for the second.
        row.Field.SetRange(QualityLvl.VeryLow, QualityLvl.High);
        row.Show();
        return row.Field;
    }

    /// <summary>Returns the row that contains the field.</summary>
    private Transform RowOf(Component field)
    {
        // Climbs until the parent is the container that also holds the template. The field must
        // lie somewhere below that container, or the climb passes the root and fails on null.
        var row = field.Transform;
        while (row.Parent != _qualityLvlTemplate.Transform.Parent)
            row = row.Parent!;
        return row;
    }

    protected override void OnOpen()
    {
        base.OnOpen();
        // The values go in before the handlers are attached, so that filling the controls can't
        // mark the page as changed. On later openings this relies on OnClose having removed the
        // handlers.
        Show(Settings);
        foreach (var field in QualityFields)
            field.ValueChanged = _ => MarkChanged();
        _antiAliasingLevelField.ValueChanged = _ => MarkChanged();
        _anisoLevelField.ValueChanged = _ => MarkChanged();
        _targetFpsField.ValueChanged = _ => MarkChanged();
        _pictureField.ValueChanged = _ => MarkChanged();
        _brightnessSlider.ValueChanged = brightness =>
        {
            // Apply the brightness at once, so that the player sees the effect.
            Screen.Brightness = brightness;
            MarkChanged();
        };
        _verticalSyncToggle.Changed = isOn =>
        {
            FollowScreen(isOn);
            MarkChanged();
        };
    }

    protected override void OnClose()
    {
        foreach (var field in QualityFields)
            field.ValueChanged = null;
        _antiAliasingLevelField.ValueChanged = null;
        _anisoLevelField.ValueChanged = null;
        _targetFpsField.ValueChanged = null;
        _pictureField.ValueChanged = null;
        _brightnessSlider.ValueChanged = null;
        _verticalSyncToggle.Changed = null;
        // Takes back a brightness that was merely previewed. The check comes first because
        // Settings reads the manager's instance.
        if (VideoSettingsManager.HasInstance)
            Screen.Brightness = Settings.Brightness;
    }

    /// <summary>Shows the settings of a first start.</summary>
    public override void Reset() => Show(VideoSettingsManager.CreateForThisComputer());

    private void Show(VideoSettings settings)
    {
        _shaderField.SetValue(settings.ShaderDetail);
        _textureField.SetValue(settings.TextureDetail);
        _modelField.SetValue(settings.ModelDetail);
        _effectField.SetValue(settings.EffectDetail);
        _resolutionField.SetValue(settings.ScreenResolution);
        _antiAliasingLevelField.SetValue(settings.AntiAliasing);
        _anisoLevelField.SetValue(settings.AnisoLevelValue);
        // For example, a stored 144 on a screen with 60 Hz is not offered, so 60 is selected. The
        // next apply then stores 60.
        _targetFpsField.SetValue(_targetFpsField.Options.Contains(settings.TargetFps) ? settings.TargetFps : StandardFps);
        _verticalSyncToggle.Value = settings.HasVerticalSync;
        // Called directly, because on opening the toggle has no handler yet that would do it.
        FollowScreen(settings.HasVerticalSync);
        _pictureField.SetValue(settings.Picture);
        _brightnessSlider.SetValue(settings.Brightness);
    }

    private void FollowScreen(bool hasVerticalSync)
    {
        _targetFpsGroup.Interactable = !hasVerticalSync;
        _followsScreenNote.SetActive(hasVerticalSync);
    }

    protected override void OnFrame()
    {
        if (IsOpened)
            ShowRealResolution();
    }

    /// <summary>On slow computers the engine lowers the selected resolution.</summary>
    private void ShowRealResolution()
    {
        // The engine's scale times the scale of the selected level, as a whole percentage: 0.8 *
        // 0.75 * 100 gives 60. This runs in every frame while the page is open, so the text is
        // rebuilt just when the number changes.
        var resolution = (int)MathF.Round(Quality.WorldScale * VideoSettingsManager.ScaleOf(_resolutionField.Value) * 100);
        if (resolution == _shownResolution)
            return;
        _shownResolution = resolution;
        _resolutionRow.SetNote(Quality.WorldScale < 1 ? TextUtils.Format(Texts.Get("VideoSettings/RealResolution"), resolution) : "");
    }

    protected override IEnumerator ApplyInternal()
    {
        // Filling a fresh object leaves the current settings untouched until Save. A setting that
        // has no control on this page gets its default value.
        var settings = VideoSettingsManager.CreateDefault();
        settings.Picture = _pictureField.Value;
        settings.ShaderDetail = _shaderField.Value;
        settings.TextureDetail = _textureField.Value;
        settings.ModelDetail = _modelField.Value;
        settings.EffectDetail = _effectField.Value;
        settings.ScreenResolution = _resolutionField.Value;
        settings.AntiAliasing = _antiAliasingLevelField.Value;
        settings.AnisoLevelValue = _anisoLevelField.Value;
        settings.TargetFps = _targetFpsField.Value;
        settings.HasVerticalSync = _verticalSyncToggle.Value;
        settings.Brightness = _brightnessSlider.Value;
        // If saving throws, Apply in the base class reports it and skips SetHasChanges(false), so
        // the changes stay marked.
        yield return VideoSettingsManager.Instance.Save(settings);
    }
}
