namespace Korvanth.Vashmere.Settings;

/// <summary>Stores the control settings.</summary>
public sealed class ControlsSettingsManager : AnnouncedSettings<ControlsSettingsManager, ControlsSettings>
{
    protected override string BaseKey => "ControlSettings";

    protected override ControlsSettings Defaults => CreateDefault();

    /// <summary>Returns the default settings. With a keyboard, the crouch key has to be held; on a touch screen it is pressed once.</summary>
    public static ControlsSettings CreateDefault() => new() { CrouchButtonMode = Device.HasTouch ? ButtonMode.Toggle : ButtonMode.Hold };

    public static float ClampZone(float value) => Math.Clamp(value, ControlsSettings.MinZoneValue, ControlsSettings.MaxZoneValue);

    protected override void OnLoaded()
    {
        ForgetEmptyLayout();
        if (Settings.CustomSettings is { } layout)
            OldLayout.Update(layout);
    }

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
        var standard = rectTransform.GetComponent<StandardPlace>();
        if (element.IsStandard)
        {
            if (standard == null)
                return;
            standard.Restore();
            SetAlpha(rectTransform, 1);
            return;
        }
        if (standard == null)
            rectTransform.AddComponent<StandardPlace>().Remember();
        var (width, height) = (rectTransform.Rect.Width, rectTransform.Rect.Height);
        Place(rectTransform, element);
        SetAlpha(rectTransform, element.Alpha);
        rectTransform.SetWidth(element.SizeX);
        if (width > 0)
            rectTransform.SetHeight(element.SizeX * height / width);
    }

    /// <summary>Attaches the control to the nearest edges, or to the middle, so that it stays there in a window of another size.</summary>
    private static void Place(CanvasRect control, Element element)
    {
        var parent = (CanvasRect)control.Parent!;
        var room = element.RoomX > 0 && element.RoomY > 0 ? new(element.RoomX, element.RoomY) : parent.Rect.Size;
        var place = new Vector2(element.PosX, element.PosY) + room * parent.Pivot;
        var anchor = new Vector2(NearestAnchor(place.X, room.X), NearestAnchor(place.Y, room.Y));
        (control.AnchorMin, control.AnchorMax) = (anchor, anchor);
        control.AnchoredPosition = place - room * anchor;
    }

    private static float NearestAnchor(float place, float room) => room > 0 ? Math.Clamp(MathF.Round(place / room * 2) / 2, 0, 1) : 0;

    /// <summary>Fades each graphic instead of setting its colour, so that the graphics keep their different opacities.</summary>
    private static void SetAlpha(CanvasRect control, float alpha)
    {
        foreach (var graphic in control.GetComponentsInChildren<Graphic>(inactive: true))
            graphic.CrossFadeColor(Color.White.WithAlpha(alpha), 0);
    }

    private void ForgetEmptyLayout()
    {
        if (Settings.CustomSettingsNull)
            Settings.CustomSettings = null;
    }
}
