namespace Korvanth.Vashmere.Settings;

/// <summary>Stores the control settings.</summary>
public sealed class ControlsSettingsManager : AnnouncedSettings<ControlsSettingsManager, ControlsSettings>
{
    protected override string BaseKey => "ControlSettings";

    protected override ControlsSettings Defaults => CreateDefault();

    /// <summary>Returns the default settings. With a keyboard, the crouch key has to be held; on a touch screen it is pressed once.</summary>
    public static ControlsSettings CreateDefault() => new() { CrouchButtonMode = Device.HasTouch ? ButtonMode.Toggle : ButtonMode.Hold };

    public static float ClampZone(float value) => Math.Clamp(value, ControlsSettings.MinZoneValue, ControlsSettings.MaxZoneValue);

    protected override void OnLoaded() => ForgetEmptyLayout();

    public override IEnumerator Save(ControlsSettings model)
    {
        model.CustomSettingsNull = model.CustomSettings == null;
        yield return base.Save(model);
        ForgetEmptyLayout();
    }

    /// <summary>Applies the player's layout to a control. The control keeps its aspect ratio.</summary>
    public static void ApplyElement(CanvasRect rectTransform, Element? element)
    {
        if (element == null || element.IsEmpty)
            return;
        rectTransform.LocalPosition = new(element.PosX, element.PosY, 0);
        // Fade each graphic instead of setting its colour, so that the graphics keep their different opacities.
        foreach (var graphic in rectTransform.GetComponentsInChildren<Graphic>(inactive: true))
            graphic.CrossFadeColor(Color.White.WithAlpha(element.Alpha), 0);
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
