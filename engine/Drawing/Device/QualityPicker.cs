using System.Diagnostics;

namespace Korvanth.Engine.Drawing;

/// <summary>
/// Finds the highest quality that runs smoothly on this computer, unless the player has chosen one. The target is the refresh rate of the
/// screen up to 60 frames per second.
/// </summary>
internal sealed class QualityPicker
{
    /// <summary>The number of frames for each decision.</summary>
    private const int Sample = 60;

    /// <summary>The share of frames that should be fast enough for the screen.</summary>
    private const double FastEnough = 0.9;

    /// <summary>After this number of samples in a menu without a slow one, a higher level gets another chance.</summary>
    private const int Calm = 20;

    private readonly QualitySettings _settings = Quality.Settings;
    private readonly double[] _sample = new double[Sample];
    private long _began = Stopwatch.GetTimestamp();
    private int _frames = -Sample; // the first ones load things
    private int _calm,
        _chances = 2;

    public QualityPicker(bool hasCard)
    {
        _settings.First = hasCard ? QualityLevel.High : QualityLevel.Low;
        _settings.Pick(_settings.First);
    }

    /// <summary>In seconds.</summary>
    private static double WantedFrame => 1.0 / Math.Clamp(Screen.RefreshRate, 30, 60);

    /// <summary>Called after the pause between two frames.</summary>
    public void FrameBegins() => _began = Stopwatch.GetTimestamp();

    /// <summary>Forgets the latest frames and ignores the next ones. Those of a loading screen say nothing about the game.</summary>
    public void StartAgain() => _frames = -Sample;

    public void FrameShown() => FrameShown(Stopwatch.GetElapsedTime(_began).TotalSeconds);

    /// <param name="seconds">The duration of the frame without the pause after it.</param>
    internal void FrameShown(double seconds)
    {
        if (_settings.Choice != null || ++_frames <= 0)
            return;
        // Limits the effect of single slow frames.
        _sample[_frames - 1] = Math.Min(seconds, 0.1);
        if (_frames < Sample)
            return;
        Judge();
        _frames = 0;
    }

    private void Judge()
    {
        var isSlow = _sample.Average() > 1.15 * WantedFrame;
        _calm = isSlow || Input.PointerCaptured ? 0 : _calm + 1;
        if (isSlow && _settings.Level > QualityLevel.Low)
            _settings.Pick(_settings.Level - 1);
        else if (_calm >= Calm && _settings.Level < _settings.First && _chances > 0)
        {
            // Other work may have slowed the game down, as during its first start.
            (_calm, _chances) = (0, _chances - 1);
            _settings.Pick(_settings.Level + 1);
        }
        else if (_settings.Level == QualityLevel.Low)
        {
            Array.Sort(_sample);
            _settings.FitWorld(_sample[(int)(Sample * FastEnough)] / WantedFrame);
        }
    }
}
