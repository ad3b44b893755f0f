using System.IO.MemoryMappedFiles;

namespace Korvanth.Engine.Sounds;

/// <summary>One variant of a sound for the mixer: 16-bit samples at full scale, and the volume for the mix.</summary>
internal sealed unsafe class Take
{
    /// <summary>The loudness of songs. Their parts keep their balance instead of being adjusted separately.</summary>
    private const double SongLevel = -17;

    // The memory or file with the samples. It must exist as long as this object.
    private readonly object _memory;
    private readonly short* _samples;

    public Take(Wave wave, bool keepsLevel)
    {
        var peak = Math.Max(1e-6, wave.Peak);
        var loudness = Sounds.Loudness.Strike(wave);
        if (!double.IsFinite(loudness + peak))
            throw new ArithmeticException("A recipe made something that is no sound: look for a root or a power of a negative number.");

        Loudness = (float)((keepsLevel ? SongLevel : loudness) - 20 * Math.Log10(peak / 0.98));
        (Channels, Length) = (wave.Channels.Length, wave.Length);
        var samples = GC.AllocateUninitializedArray<short>(Length * Channels, pinned: true);
        WavFile.ToShorts(wave.Gain(0.98 / peak), samples);
        _memory = samples;
        fixed (short* first = samples)
            _samples = first;
    }

    public Take(MemoryMappedViewAccessor file, long offset, int channels, int length, float loudness)
    {
        _memory = file;
        byte* start = null;
        file.SafeMemoryMappedViewHandle.AcquirePointer(ref start);
        _samples = (short*)(start + file.PointerOffset + offset);
        (Channels, Length, Loudness) = (channels, length, loudness);
    }

    public int Channels { get; }

    public int Length { get; }

    /// <summary>The loudness of the samples in LUFS.</summary>
    public float Loudness { get; }

    public double Seconds => (double)Length / Wave.Rate;

    public ReadOnlySpan<short> Samples => new(_samples, Length * Channels);

    /// <summary>0 outside of the recording.</summary>
    public float At(int i, int channel) => (uint)i < (uint)Length ? _samples[i * Channels + channel] * (1 / 32768f) : 0;

    public Wave ToWave()
    {
        var wave = new Wave(Seconds, Channels);
        for (var i = 0; i < Length; i++)
        for (var channel = 0; channel < Channels; channel++)
            wave.Channels[channel][i] = At(i, channel);
        GC.KeepAlive(_memory);
        return wave;
    }
}
