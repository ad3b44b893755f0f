namespace Korvanth.Zenk.Server.Players;

/// <summary>The player's own files. The client reads all of them at sign-in, so their number and size are limited.</summary>
internal sealed class FileService(Backend backend) : Service(backend), IStorageRemoteService
{
    private const int MostFiles = 128;
    private const int LongestName = 128;
    private const int LargestFile = 256 * 1024;

    // The limit for all files together, because they are sent in one answer, and accounts cost nothing. The game stores a few thousand bytes.
    private const int MostBytes = 2 * 1024 * 1024;

    public Storage[] ReadAllFiles(CancellationToken ct) =>
        [
            .. Db.All(
                $"SELECT name, content FROM file WHERE player = {Me}",
                row => new Storage { Filename = row.Text(0), File = UnsafeByteOperations.UnsafeWrap(row.Bytes(1)) }
            ),
        ];

    public byte[] ReadFile(string filename, CancellationToken ct) =>
        Db.First($"SELECT content FROM file WHERE player = {Me} AND name = {filename}", row => row.Bytes(0)) ?? throw Refused.UnknownFile;

    public void WriteFile(string filename, byte[] file, CancellationToken ct)
    {
        if (filename.Length is 0 or > LongestName || file.Length > LargestFile)
            throw Refused.OutOfRange;
        Db.Execute($"INSERT OR REPLACE INTO file VALUES ({Me}, {filename}, {file})");
        if (Db.Long($"SELECT COUNT(*) > {MostFiles} OR SUM(LENGTH(content)) > {MostBytes} FROM file WHERE player = {Me}") != 0)
            throw Refused.OutOfRange;
    }

    public void DeleteFile(string filename, CancellationToken ct)
    {
        if (Db.Execute($"DELETE FROM file WHERE player = {Me} AND name = {filename}") == 0)
            throw Refused.UnknownFile;
    }
}
