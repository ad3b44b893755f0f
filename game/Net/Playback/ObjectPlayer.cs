using Korvanth.Vashmere.Player;

namespace Korvanth.Vashmere.Networking;

/// <summary>
/// Plays another client's messages with a short delay, so that there is nearly always a next one to interpolate to. It follows the sender's
/// clock smoothly.
/// </summary>
public abstract class ObjectPlayer : Component
{
    /// <summary>The number of messages kept. Senders that reuse their message objects need at least this many.</summary>
    public const int BufferLength = 100;

    private readonly List<GameMessageBase> _messages = [];
    private readonly PlaybackSettings _settings = new();
    private float _lastReceiveTime = -1;
    private float _lastMessageTime = -1;
    private float _playbackTime = -1;

    /// <summary>How far playback is behind the sender, in seconds.</summary>
    public float InterpolationDelay { get; set; } = 0.1f;

    protected abstract SnapshotInterpolator GetInterpolator();

    protected abstract void ApplyMessage(GameMessageBase message);

    /// <summary>Adds a message. It is not copied, so the caller must not change it afterwards.</summary>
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

    /// <summary>Advances the playback. The component calls this itself once a frame.</summary>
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
        // If a message is missing, playback pauses, so that the player walks on instead of jumping.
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
        // There is nothing after the newest message to move towards.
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
        // Playback is only a few messages behind the newest one.
        var i = _messages.Count - 2;
        while (i > 0 && _messages[i].Time > time)
            i--;
        return i;
    }

    private sealed class PlaybackSettings
    {
        /// <summary>In seconds. Playback jumps when the error is larger.</summary>
        public readonly float snapThreshold = 0.5f;

        /// <summary>In seconds. A smaller error is normal jitter and is not corrected.</summary>
        public readonly float driftTolerance = 0.06f;

        /// <summary>How many seconds of playback are shown per second while it catches up.</summary>
        public readonly float catchUpRate = 5;
    }
}
