using System.Diagnostics;

namespace Korvanth.Engine.Drawing;

/// <summary>
/// Finds the quality that this machine draws smoothly, unless the player chooses one. With a graphics card that means as often as the
/// screen shows pictures, up to 60 times a second; without one, 30 times.
/// </summary>
internal sealed class QualityPicker
{
    /// <summary>Frames that are watched before judging.</summary>
    private const int Sample = 60;

    private readonly QualitySettings _settings = Quality.Settings;
    private readonly bool _hasCard;
    private long _began = Stopwatch.GetTimestamp();
    private double _seconds;
    private int _frames = -Sample; // the first ones load things

    public QualityPicker(bool hasCard)
    {
        _hasCard = hasCard;
        _settings.Pick(hasCard ? QualityLevel.High : QualityLevel.Low);
    }

    private double Longest => _hasCard ? 1.15 / Math.Clamp(Screen.RefreshRate, 30, 60) : 1 / 30.0;

    /// <summary>The pause that keeps to the wanted rate is over.</summary>
    public void FrameBegins() => _began = Stopwatch.GetTimestamp();

    public void FrameShown() => FrameShown(Stopwatch.GetElapsedTime(_began).TotalSeconds);

    /// <param name="seconds">What the frame took, without the pause after it.</param>
    internal void FrameShown(double seconds)
    {
        // While a level loads, few pictures are wanted and all cores are busy: such frames say nothing about the machine.
        if (_settings.TargetFps is > 0 and < 30)
            (_frames, _seconds) = (-Sample, 0);
        if (_settings.IsChosen || ++_frames <= 0)
            return;
        // Nor do single hitches.
        _seconds += Math.Min(seconds, 0.1);
        if (_frames < Sample)
            return;
        Judge(_seconds / _frames);
        (_frames, _seconds) = (0, 0);
    }

    private void Judge(double seconds)
    {
        if (seconds > Longest && _settings.Level > QualityLevel.Low)
            _settings.Pick(_settings.Level - 1);
        else if (_settings.Level == QualityLevel.Low)
            _settings.FitWorld(seconds / Longest);
    }
}
