using System.Diagnostics;

namespace Korvanth.Engine.Drawing;

/// <summary>Finds the quality that holds 30 pictures a second, unless somebody chooses one.</summary>
internal sealed class QualityPicker
{
    private const double Longest = 1 / 30.0;

    /// <summary>Frames that are watched before judging.</summary>
    private const int Sample = 60;

    private readonly QualitySettings _settings = Quality.Settings;
    private long _last = Stopwatch.GetTimestamp();
    private double _seconds;
    private int _frames = -Sample; // the first ones load things

    public QualityPicker(GraphicsDevice device) => _settings.Pick(device.IsSoftware ? QualityLevel.Low : QualityLevel.High);

    public void FrameShown()
    {
        var now = Stopwatch.GetTimestamp();
        var seconds = Stopwatch.GetElapsedTime(_last, now).TotalSeconds;
        _last = now;
        if (_settings.IsChosen || ++_frames <= 0)
            return;
        // Single hitches say nothing about the machine.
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
