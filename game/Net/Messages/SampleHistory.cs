/*
 * Stores samples column by column: one array per channel and one of times, which share the index
 * of the newest sample. Push opens a sample with its time, and Set then fills its channels. Write
 * and Read move the whole history through a message, and both ends need the same number of
 * channels, because that number is not sent.
 */
namespace Korvanth.Vashmere.Networking;

/// <summary>A short history of timed samples. When it is full, it starts again from empty.</summary>
public sealed class SampleHistory
{
    private const int Capacity = 20;
    private const int LastUsed = 18;
    private const float Same = 0.0001f;

    private static readonly Log _log = Log.GetLogger(nameof(SampleHistory));

    private readonly float[][] _channels;
    private readonly float[] _times = new float[Capacity];
    /// <summary>
    /// Index of the newest sample: 0 at creation, so Count is 1, and -1 after Clear, so Count is 0.
    /// </summary>
    private int _last;

    /// <summary>Creates a history with one sample, in which everything is zero.</summary>
    public SampleHistory(int channels) => _channels = [.. Enumerable.Range(0, channels).Select(_ => new float[Capacity])];

    public int Count => _last + 1;

    /// <summary>A copy of the sample times.</summary>
    public float[] Times => _times[..Count];

    public float[] Channel(int channel) => _channels[channel][..Count];

    public void Push(float time)
    {
        // After index 18 the next sample goes to 0, so pushing gives at most 19 samples. Old
        // values are not erased: a channel that isn't Set keeps what its slot held before.
        _last = _last >= LastUsed ? 0 : _last + 1;
        _times[_last] = time;
    }

    /// <summary>Sets a value of the newest sample.</summary>
    public void Set(int channel, float value)
    {
        if (_last < 0)
            _log.Error("Index can't be < 0. Clear buffer instead");
        else if (channel >= _channels.Length)
            _log.Error("Index can't be > buffer length");
        else
            _channels[channel][_last] = value;
    }

    public float Get(int sample, int channel)
    {
        if (sample < Count && channel < _channels.Length)
            return _channels[channel][sample];
        _log.Error("Index out of range ");
        return 0;
    }

    public void Clear() => _last = -1;

    public bool IsConstant(float[] channel)
    {
        // Compares with the first sample, not the previous one, so that a slow drift also counts
        // as a change.
        for (var i = 1; i < Count; i++)
            if (Math.Abs(channel[i] - channel[0]) > Same)
                return false;
        return true;
    }

    public void Write(NetWriter writer)
    {
        writer.Write(Count);
        if (Count == 0)
            return;
        foreach (var channel in _channels)
        {
            var isConstant = IsConstant(channel);
            writer.Write(isConstant);
            // With 5 samples, a constant channel costs one float instead of 5, but differences up
            // to 0.0001 are lost.
            WriteValues(writer, channel, isConstant ? 1 : Count);
        }
        WriteValues(writer, _times, Count);
    }

    /// <summary>Reads a history. An invalid number of samples throws before anything is changed.</summary>
    public void Read(NetReader reader)
    {
        var count = reader.ReadInt32();
        if (count is < 0 or > Capacity)
            throw new IndexOutOfRangeException($"A history has 0 to {Capacity} samples, not {count}.");
        // A count of 20 gives index 19, which the next Push still wraps to 0.
        _last = count - 1;
        if (count == 0)
            return;
        foreach (var channel in _channels)
            if (reader.ReadBool())
                Array.Fill(channel, reader.ReadFloat(), 0, count);
            else
                ReadValues(reader, channel, count);
        ReadValues(reader, _times, count);
    }

    private static void WriteValues(NetWriter writer, float[] values, int count)
    {
        for (var i = 0; i < count; i++)
            writer.Write(values[i]);
    }

    private static void ReadValues(NetReader reader, float[] values, int count)
    {
        for (var i = 0; i < count; i++)
            values[i] = reader.ReadFloat();
    }
}
