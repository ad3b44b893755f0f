/*
 * Keeps the rates of the latest frames in a ring and shows their mean as a whole number.
 * Initialize subscribes to the settings, which switch the counter and its label on or off, and
 * OnDestroyed unsubscribes.
 */
using System.Globalization;
using Korvanth.Vashmere.Settings;

namespace Korvanth.Vashmere.Common;

/// <summary>Shows the average frame rate of the last 20 frames, in a colour from green to red.</summary>
public sealed class FpsCounter : Component
{
    /// <summary>
    /// The limits are inclusive: 45 is still green, 25 still yellow, and 24 is red.
    /// </summary>
    private const int GreenFps = 45;
    private const int YellowFps = 25;
    private const int SampleCount = 20;

    [Field]
    private Label _text = null!;

    [Field]
    private Color _greenColor = new(0.35f, 0.85f, 0.45f);

    [Field]
    private Color _yellowColor = new(1, 0.8f, 0.3f);

    [Field]
    private Color _redColor = new(0.95f, 0.35f, 0.3f);

    private readonly int[] _samples = new int[SampleCount];
    private int _sampleIndex;
    private int _averageFps;
    private GameSettingsManager? _manager;

    /// <summary>Shows or hides the counter as the player's settings say, now and after every change.</summary>
    public void Initialize()
    {
        _manager = GameSettingsManager.Instance;
        _manager.SettingsChanged += ApplySettings;
        ApplySettings(_manager.Settings);
    }

    public void ApplySettings(GameSettings settings)
    {
        SceneObject.SetActive(settings.IsFpsCounterEnabled);
        _text.SceneObject.SetActive(Enabled);
    }

    protected override void OnFrame()
    {
        _samples[_sampleIndex] = (int)(1 / Time.UnscaledDelta);
        _sampleIndex = (_sampleIndex + 1) % SampleCount;
        // Slots not yet filled count as 0, so the value climbs at first: after 5 frames at 60 it
        // is 300 / 20 = 15.
        var average = _samples.Sum() / SampleCount;
        // Avoids creating a new string while the number stays the same.
        if (average != _averageFps)
            _text.Text = average.ToString(CultureInfo.InvariantCulture);
        _averageFps = average;
        _text.Color =
            average >= GreenFps ? _greenColor
            : average >= YellowFps ? _yellowColor
            : _redColor;
    }

    protected override void OnDestroyed()
    {
        if (_manager != null)
            _manager.SettingsChanged -= ApplySettings;
    }
}
