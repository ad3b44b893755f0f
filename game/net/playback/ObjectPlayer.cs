using Korvanth.Vashmere.Player;

namespace Korvanth.Vashmere.Networking;

/// <summary>
/// Shows another client's stream of timed messages a little late, so that there nearly always is a next one to move towards. It
/// keeps to the sender's own clock, and follows it smoothly.
/// </summary>
public abstract class ObjectPlayer : Component
{
    /// <summary>How many messages are kept. Senders of reused objects need as many.</summary>
    public const int BufferLength = 100;

    private readonly List<GameMessageBase> _messages = [];
    private readonly PlaybackSettings _settings = new();
    private float _lastReceiveTime = -1;
    private float _lastMessageTime = -1;
    private float _playbackTime = -1;

    /// <summary>Seconds by which what is shown trails the sender.</summary>
    public float InterpolationDelay { get; set; } = 0.1f;

    protected abstract SnapshotInterpolator GetInterpolator();

    protected abstract void ApplyMessage(GameMessageBase message);

    /// <summary>Takes every message in its order of arrival. The object itself is kept, so it must stay as it is.</summary>
    public void AddMessage(GameMessageBase message)
    {
        _lastMessageTime = message.Time;
        _lastReceiveTime = Time.Now;
        _messages.Add(message);
        if (_messages.Count > BufferLength)
            _messages.RemoveRange(0, _messages.Count - BufferLength);
    }

    public void Clear()
    {
        _messages.Clear();
        _lastMessageTime = 0;
        _playbackTime = 0;
    }

    /// <summary>One step of the playback. The component does it by itself once a frame.</summary>
    public void Tick()
    {
        UpdatePlaybackTime();
        PlayAt(_playbackTime);
    }

    protected override void OnFrame() => Tick();

    private void UpdatePlaybackTime()
    {
        var estimate = _lastMessageTime + (Time.Now - _lastReceiveTime);
        _playbackTime += Time.Delta;
        var error = estimate - _playbackTime;
        var size = Math.Abs(error);
        if (size > _settings.snapThreshold)
            _playbackTime = estimate;
        else if (size > _settings.driftTolerance)
            _playbackTime += Math.Sign(error) * Math.Min(_settings.catchUpRate * Time.Delta, size - _settings.driftTolerance);
        // Where a message is missing, playback waits, so that the player walks to the next one instead of jumping there.
        if (_messages.Count > 0)
            _playbackTime = Math.Min(_playbackTime, _messages[^1].Time + InterpolationDelay);
    }

    private bool PlayAt(float time)
    {
        var shown = time - InterpolationDelay;
        var i = FindMessageIndex(shown);
        if (i < 0)
            return false;
        var from = _messages[i];
        // Nobody knows what comes after the newest message, so it stays.
        var to = i == _messages.Count - 1 ? from : _messages[i + 1];
        var factor = from == to ? 1 : (shown - from.Time) / (to.Time - from.Time);
        ApplyMessage(GetInterpolator().Interpolate(from, to, factor));
        return true;
    }

    private int FindMessageIndex(float time)
    {
        if (_messages.Count == 0 || time < _messages[0].Time)
            return -1;
        if (time >= _messages[^1].Time)
            return _messages.Count - 1;
        for (var i = 0; i < _messages.Count - 1; i++)
            if (_messages[i].Time <= time && time < _messages[i + 1].Time)
                return i;
        return -1;
    }

    private sealed class PlaybackSettings
    {
        /// <summary>Seconds. A larger error is not worth a chase.</summary>
        public readonly float snapThreshold = 0.5f;

        /// <summary>Seconds. A smaller error is only the network's unrest.</summary>
        public readonly float driftTolerance = 0.06f;

        /// <summary>Seconds of playback in a second.</summary>
        public readonly float catchUpRate = 5;
    }
}
