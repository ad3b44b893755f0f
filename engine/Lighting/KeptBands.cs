using System.Diagnostics;
using System.IO.Compression;

namespace Korvanth.Engine.Lighting;

/// <summary>
/// Stores the progress of a long bake on disk. The final lighting can take longer than a game on a slow computer, so the next start
/// continues it.
/// </summary>
internal sealed class KeptBands(string name)
{
    private static readonly TimeSpan _pause = TimeSpan.FromSeconds(30);

    [PerProcess]
    private static readonly KeptFiles _files = new("light", ".bands");

    private uint[] _texels = [];
    private bool[] _isDone = [];
    private long _lastWritten;
    private int _isWriting;

    private string Thrown => name + "-thrown";

    /// <summary>Reads the reflected light of an earlier run.</summary>
    /// <returns>Returns false if it must be computed.</returns>
    public bool HasThrown(uint[] texels, Vector4[] corners) => Read(Thrown, reader => Fill(reader, texels) && Fill(reader, corners));

    public void KeepThrown(uint[] texels, Vector4[] corners) =>
        Write(
            Thrown,
            writer =>
            {
                Arrays.Write(writer, texels);
                Arrays.Write(writer, corners);
            }
        );

    /// <summary>Reads the texels of an earlier run.</summary>
    public void Begin(uint[] texels, int bands)
    {
        (_texels, _isDone, _lastWritten) = (texels, new bool[bands], Stopwatch.GetTimestamp());
        if (!Read(name, reader => Fill(reader, _isDone) && Fill(reader, _texels)))
            Array.Clear(_isDone);
    }

    public bool IsDone(int band) => _isDone[band];

    /// <summary>Can be called on any thread. Saves the progress from time to time.</summary>
    public void Done(int band)
    {
        Volatile.Write(ref _isDone[band], true);
        if (Stopwatch.GetElapsedTime(_lastWritten) < _pause || Interlocked.Exchange(ref _isWriting, 1) == 1)
            return;
        // Copied first, so that every part marked as finished has all of its texels.
        var isDone = (bool[])_isDone.Clone();
        Interlocked.MemoryBarrier();
        Write(
            name,
            writer =>
            {
                Arrays.Write(writer, isDone);
                Arrays.Write(writer, _texels);
            }
        );
        _lastWritten = Stopwatch.GetTimestamp();
        Volatile.Write(ref _isWriting, 0);
    }

    /// <summary>The lighting is complete, so the stored progress is deleted.</summary>
    public void End() => _files.Drop(name);

    private static void Write(string name, Action<BinaryWriter> write) =>
        _files.Write(
            name,
            file =>
            {
                using var writer = new BinaryWriter(new BrotliStream(file.BaseStream, CompressionLevel.Fastest, leaveOpen: true));
                write(writer);
            }
        );

    private static bool Read(string name, Func<BinaryReader, bool> read)
    {
        if (_files.Find(name) is not { } file)
            return false;
        try
        {
            using var reader = new BinaryReader(new BrotliStream(File.OpenRead(file), CompressionMode.Decompress));
            return read(reader);
        }
        catch (Exception failure) when (failure is IOException or UnauthorizedAccessException or InvalidDataException)
        {
            EngineLog.Warning($"The light in {file} cannot be read and is baked again: {failure.Message}");
            return false;
        }
    }

    private static bool Fill<T>(BinaryReader reader, T[] array)
        where T : unmanaged
    {
        var kept = Arrays.Read<T>(reader);
        if (kept.Length != array.Length)
            return false;
        kept.CopyTo(array, 0);
        return true;
    }
}
