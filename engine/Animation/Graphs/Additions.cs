/*
 * Keeps a running time for each added clip: Advance moves it on and drops finished clips, Show
 * samples the rest through one shared row into the pose.
 */
namespace Korvanth.Engine.Animation;

/// <summary>Short clips of the body that are played once in addition to all others.</summary>
internal sealed class Additions
{
    private readonly List<(Clip Clip, float Share, float Time)> _playing = [];
    private readonly float[] _row = new float[Handle.Count];

    public void Add(Clip clip, float share)
    {
        if (clip.Layer != ClipLayer.Body)
            throw new ArgumentException($"{clip} is no clip of the body, so it cannot be added.");
        _playing.Add((clip, share, 0));
    }

    public void Advance(float seconds)
    {
        // Backwards, because RemoveAt then shifts only entries that were already advanced.
        for (int i = _playing.Count - 1; i >= 0; i--)
        {
            var addition = _playing[i] with { Time = _playing[i].Time + seconds };
            if (addition.Time < addition.Clip.Length)
                _playing[i] = addition;
            else
                _playing.RemoveAt(i);
        }
    }

    public void Show(Pose on)
    {
        foreach (var (clip, share, time) in _playing)
        {
            // Sample leaves handles without a track unchanged, so values of the previous clip
            // would otherwise be added again.
            Array.Clear(_row);
            clip.Sample(time, _row, offset: false);
            Handle.Add(on.Row, _row, share);
        }
    }
}
