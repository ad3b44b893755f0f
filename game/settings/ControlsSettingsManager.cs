namespace Korvanth.Vashmere.Settings;

/// <summary>Keeps how the player controls his figure. Controls on the screen take the whole record after every save.</summary>
public sealed class ControlsSettingsManager : AnnouncedSettings<ControlsSettingsManager, ControlsSettings>
{
    protected override string BaseKey => "ControlSettings";

    protected override ControlsSettings Defaults => CreateDefault();

    public static ControlsSettings CreateDefault() => new();

    public static float ClampZone(float value) => Math.Clamp(value, ControlsSettings.MinZoneValue, ControlsSettings.MaxZoneValue);

    protected override void OnLoaded() => ForgetEmptyLayout();

    public override IEnumerator Save(ControlsSettings model)
    {
        model.CustomSettingsNull = model.CustomSettings == null;
        yield return base.Save(model);
        ForgetEmptyLayout();
    }

    /// <summary>Puts a control where the player wants it. It keeps its proportions.</summary>
    public static void ApplyElement(CanvasRect rectTransform, Element? element)
    {
        if (element == null || element.IsEmpty)
            return;
        rectTransform.LocalPosition = new(element.PosX, element.PosY, 0);
        foreach (var graphic in rectTransform.GetComponentsInChildren<Graphic>())
            graphic.Color = graphic.Color.WithAlpha(element.Alpha);
        var (width, height) = (rectTransform.Rect.Width, rectTransform.Rect.Height);
        rectTransform.SetWidth(element.SizeX);
        if (width > 0)
            rectTransform.SetHeight(element.SizeX * height / width);
    }

    private void ForgetEmptyLayout()
    {
        if (Settings.CustomSettingsNull)
            Settings.CustomSettings = null;
    }
}
