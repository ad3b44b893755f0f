/*
 * Mirrors the player's files in memory, so that ReadFile and IsFileExist answer without a request.
 * Load fills the table and Unload empties it. Writing and deleting run on a worker thread and call
 * the backend first. They touch the table only after that call has returned, so a failed request
 * leaves it unchanged.
 */
using System.Collections.Concurrent;
using Korvanth.RpcSupport;
using Korvanth.Zenk.Api;

namespace Korvanth.Zenk.Storage;

/// <summary>
/// The player's small files at the backend. All are loaded at the sign-in. A change takes effect when the backend has accepted it.
/// </summary>
public sealed class ZenkStorageService : ZenkService<ZenkStorageService>
{
    private readonly StorageRemoteService _storageRemoteService = new(ZenkPlayerApi.Instance.ClientService);
    /// <summary>
    /// Volatile, as Load and Unload replace the whole table while other threads read it.
    /// </summary>
    private volatile ConcurrentDictionary<string, byte[]> _storageFiles = new();

    public override void Load()
    {
        var files = new Dictionary<string, byte[]>();
        foreach (var (name, content) in ZenkStorageFileMapper.Instance.ToOriginalList(_storageRemoteService.ReadAllFiles(default)))
        {
            // Throws if a name occurs twice. The previous table then stays in use, as it is
            // replaced only after the loop.
            files.Add(name, content);
            if (Logger.LogDebug)
                Logger.Debug($"Loaded {name} ({content.Length})");
        }
        _storageFiles = new(files);
    }

    public override void Unload() => _storageFiles = new();

    public bool IsFileExist(string filename) => _storageFiles.ContainsKey(filename);

    /// <summary>
    /// Null for an unknown name. The result is the stored array itself, so callers must not change
    /// it.
    /// </summary>
    public byte[]? ReadFile(string filename) => _storageFiles.GetValueOrDefault(filename);

    /// <summary>Loads the file again. Does not change the loaded data.</summary>
    public Task<byte[]> ReadFileFromServer(string filename) =>
        ZenkApi.Async(() =>
        {
            var content = _storageRemoteService.ReadFile(filename, default);
            // Adds the content only if the name is not in the table yet. An existing entry keeps
            // its old content, even if the backend returned something newer.
            _storageFiles.TryAdd(filename, content);
            return content;
        });

    public Task WriteFile(string filename, byte[] file) =>
        ZenkApi.Async(() =>
        {
            _storageRemoteService.WriteFile(filename, file, default);
            // Stores the caller's array without copying it, so it must not be changed after the
            // call.
            _storageFiles[filename] = file;
        });

    public Task DeleteFile(string filename) =>
        ZenkApi.Async(() =>
        {
            _storageRemoteService.DeleteFile(filename, default);
            // A name that is missing in the table is no error here.
            _storageFiles.TryRemove(filename, out _);
        });
}
