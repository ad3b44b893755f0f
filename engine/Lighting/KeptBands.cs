using System.Diagnostics;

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
    public bool HasThrown(uint[] texels, Vector4[] corners) =>
        _files.ReadPacked(Thrown, reader => Fill(reader, texels) && Fill(reader, corners) ? this : null) != null;

    public void KeepThrown(uint[] texels, Vector4[] corners) =>
        _files.WritePacked(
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
        if (_files.ReadPacked(name, reader => Fill(reader, _isDone) && Fill(reader, _texels) ? this : null) == null)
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
        _files.WritePacked(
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
