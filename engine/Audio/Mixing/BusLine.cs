/*
 * Scales the stereo frames in Sum by level, volume and duck, and adds them to an output that
 * several buses can share. StepBack sets the depth and duration of a duck. AddTo approaches it
 * block by block, so its state has to last between calls.
 */
namespace Korvanth.Engine.Sounds;

/// <summary>Combines all sounds of a bus. Its volume is lowered while more important sounds play.</summary>
internal sealed class BusLine(string name, double level)
{
    private readonly float _level = (float)Math.Pow(10, level / 20);
    private double _duck = 1,
        _target = 1,
        _hold,
        _release;
    private float _left,
        _right;

    public string Name => name;

    public readonly Volume Volume = new();

    public readonly float[] Sum = new float[Mixer.MostFrames * 2];

    public void StepBack(Duck duck)
    {
        var by = Math.Pow(10, duck.By / 20);
        // During a hold, -12 dB (0.25) replaces -6 dB (0.5), but not the reverse: a weaker duck
        // can then only extend the hold.
        if (by <= _target || _hold <= 0)
            (_target, _release) = (by, duck.Release);
        _hold = Math.Max(_hold, duck.Hold);
    }

    public void AddTo(Span<float> output, double deaf)
    {
        var frames = output.Length / 2;
        _hold -= (double)frames / Mixer.Rate;
        var goal = _hold > 0 ? _target : 1;
        // Lowering has a time constant of 12 ms. Rising uses a third of the release, so about 95%
        // is recovered within it.
        var speed = 1 - Math.Exp(-frames / (Mixer.Rate * (goal < _duck ? 0.012 : _release / 3 + 0.001)));
        var volume = _level * Volume.Value;
        var before = _duck * volume;
        _duck += (goal - _duck) * speed;
        var (gain, change) = ((float)before, (float)((_duck * volume - before) / frames));

        // Sounds are muffled after a loud explosion.
        var clear = 1 - MathF.Exp(-2 * MathF.PI * (float)(400 * Math.Pow(50, 1 - deaf)) / Mixer.Rate);
        var loud = (float)(1 - 0.85 * deaf);
        for (var i = 0; i < output.Length; i += 2)
        {
            gain += change;
            // The factor 1 copies the sample and keeps the filter's state current for the next
            // deafness.
            _left += (Sum[i] - _left) * (deaf > 0.02 ? clear : 1);
            _right += (Sum[i + 1] - _right) * (deaf > 0.02 ? clear : 1);
            output[i] += _left * gain * loud;
            output[i + 1] += _right * gain * loud;
        }
    }
}
