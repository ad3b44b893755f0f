using Korvanth.Vashmere.Settings;
using Korvanth.Vashmere.UI;

namespace Korvanth.Vashmere.Game.UI;

/// <summary>All <see cref="GameButton"/>s of a match, at the positions that the player has chosen.</summary>
public sealed class GameButtons : ViewContainer
{
    private static readonly PerApp<GameButtons?> _instance = new();

    /// <summary>The instance, or null if it is not loaded.</summary>
    public static GameButtons? Instance => _instance.Value;

    /// <summary>Loads the buttons from their scene and puts them behind everything else on the canvas.</summary>
    public static IEnumerator Load(Transform canvas, string scene)
    {
        if (Instance != null)
            throw new InvalidOperationException("GameButtons already exists!");
        yield return PrefabLoader.Instance.Load<GameButtons>(scene);
        var buttons = PrefabLoader.Instance.Take<GameButtons>(canvas, active: true);
        _instance.Value = buttons;
        buttons.Transform.SetFirst();
        buttons.SetControlsSettings(ControlsSettingsManager.Instance.Settings);
        ControlsSettingsManager.Instance.SettingsChanged += buttons.SetControlsSettings;
    }

    protected override void OnDestroyed()
    {
        if (ControlsSettingsManager.HasInstance)
            ControlsSettingsManager.Instance.SettingsChanged -= SetControlsSettings;
        if (_instance.Value == this)
            _instance.Value = null;
    }

    public void SetControlsSettings(ControlsSettings controlsSettings)
    {
        ArgumentNullException.ThrowIfNull(controlsSettings);
        if (controlsSettings.CustomSettings is not { } custom)
            return;
        foreach (var button in GetComponentsInChildren<GameButton>(inactive: true))
            if (Array.Find(custom.Buttons, placed => placed.Name == button.Name) is { Element.IsEmpty: false } placed)
            {
                // A button with its own position is not in the row.
                if (button.GetComponent<ChipPlace>() is { } row)
                    row.Enabled = placed.Element.IsStandard;
                ControlsSettingsManager.ApplyElement(button.CanvasRect, placed.Element);
            }
    }
}
