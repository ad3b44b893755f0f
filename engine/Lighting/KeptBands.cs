using System.Diagnostics;
using System.IO.Compression;

namespace Korvanth.Engine.Lighting;

/// <summary>
/// What is done of a long bake, on disk. The best light takes a slow machine longer than many a player stays: the next start goes on
/// where this one ended.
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

    /// <summary>Fills in the light that faces throw back, as an earlier run has found it.</summary>
    /// <returns>False if it has to be found now.</returns>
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

    /// <summary>Fills in the texels that an earlier run has lit.</summary>
    public void Begin(uint[] texels, int bands)
    {
        (_texels, _isDone, _lastWritten) = (texels, new bool[bands], Stopwatch.GetTimestamp());
        if (!Read(name, reader => Fill(reader, _isDone) && Fill(reader, _texels)))
            Array.Clear(_isDone);
    }

    public bool IsDone(int band) => _isDone[band];

    /// <summary>Any thread. Writes now and then.</summary>
    public void Done(int band)
    {
        Volatile.Write(ref _isDone[band], true);
        if (Stopwatch.GetElapsedTime(_lastWritten) < _pause || Interlocked.Exchange(ref _isWriting, 1) == 1)
            return;
        // Copied first: what is done by then has its texels, whatever others do meanwhile.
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

    /// <summary>The whole light is there.</summary>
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
