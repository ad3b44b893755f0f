/*
 * Keeps files by name as whole byte arrays. No call writes just a part, so changing a file means
 * reading it, editing it and writing everything back.
 */
using Korvanth.RpcSupport;
using Korvanth.Zenk.Protobuf;

namespace Korvanth.Zenk.Api;

/// <summary>The player's own files, such as saved settings.</summary>
[RpcService("StorageRemoteService")]
public interface IStorageRemoteService
{
    [Rpc("readAllFiles")]
    Storage[] ReadAllFiles(CancellationToken ct);

    [Rpc("readFile")]
    byte[] ReadFile(string filename, CancellationToken ct);

    [Rpc("writeFile")]
    void WriteFile(string filename, byte[] file, CancellationToken ct);

    [Rpc("deleteFile")]
    void DeleteFile(string filename, CancellationToken ct);
}
