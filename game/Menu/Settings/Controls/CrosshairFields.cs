using Korvanth.Vashmere.Controls;
using Korvanth.Vashmere.UI;

namespace Korvanth.Vashmere.Settings;

/// <summary>Shows the crosshair's colour. A button opens the editor for it.</summary>
public sealed class CrosshairColorField : View
{
    private static readonly Log _log = Log.GetLogger(nameof(CrosshairColorField));

    [Field]
    private Graphic _image = null!;

    [Field]
    private Button _editButton = null!;

    public Action? EditRequested { get; set; }

    protected override void OnCreated() => _editButton.Clicked += () => EditRequested?.Invoke();

    public void Show(CrosshairSettings settings)
    {
        if (CrosshairSettings.TryParseColor(settings.HexCode, out var color))
            _image.Color = color;
        else
            _log.Error($"Can't parse color ${settings.HexCode}", this);
    }
}

/// <summary>Shows the crosshair as it looks in a match. A button opens the editor for its shape.</summary>
public sealed class CrosshairTypeField : View
{
    [Field]
    private Crosshair _crosshair = null!;

    [Field]
    private Button _editButton = null!;

    public Action? EditRequested { get; set; }

    protected override void OnCreated() => _editButton.Clicked += () => EditRequested?.Invoke();

    public void Show(CrosshairSettings settings) => _crosshair.ApplySettings(settings);
}
