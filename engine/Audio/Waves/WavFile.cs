/*
 * Writes a sound as a 16-bit PCM file: a 44-byte header, then the samples that ToShorts converts
 * and interleaves.
 */
using System.Runtime.InteropServices;

namespace Korvanth.Engine.Sounds;

public static class WavFile
{
    public static void Save(this Wave wave, string path)
    {
        Directory.CreateDirectory(Path.GetDirectoryName(Path.GetFullPath(path))!);
        using var file = new BinaryWriter(File.Create(path));
        var channels = wave.Channels.Length;
        var bytes = wave.Length * channels * 2;
        file.Write("RIFF"u8);
        // Counts all that follows this field: 36 bytes of header and the samples. The type of each
        // argument sets the width of its field, so the short casts are part of the format.
        file.Write(36 + bytes);
        file.Write("WAVEfmt "u8);
        file.Write(16);
        file.Write((short)1);
        file.Write((short)channels);
        file.Write(Wave.Rate);
        file.Write(Wave.Rate * channels * 2);
        file.Write((short)(channels * 2));
        file.Write((short)16);
        file.Write("data"u8);
        file.Write(bytes);
        file.Write(MemoryMarshal.AsBytes<short>(ToShorts(wave)));
    }

    public static short[] ToShorts(Wave wave)
    {
        var samples = new short[wave.Length * wave.Channels.Length];
        ToShorts(wave, samples);
        return samples;
    }

    /// <summary>Interleaves the channels.</summary>
    public static void ToShorts(Wave wave, Span<short> samples)
    {
        // In stereo, sample 5 is channel 1 at frame 2. The span sets the count and must not be
        // longer than all channels together. Clamping before the cast stops loud values at the
        // limit instead of wrapping them.
        var channels = wave.Channels.Length;
        for (var i = 0; i < samples.Length; i++)
            samples[i] = (short)Math.Clamp(MathF.Round(wave.Channels[i % channels][i / channels] * 32767), -32768, 32767);
    }
}
