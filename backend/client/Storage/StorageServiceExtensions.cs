using System.Text;
using Korvanth.Base;

namespace Korvanth.Zenk.Storage;

/// <summary>Reads and writes the player's files as texts and objects. Reading always asks the backend.</summary>
public static class StorageServiceExtensions
{
    /// <summary>Returns an empty text for a file that did not exist at the last sign-in.</summary>
    public static async Task<string> LoadStringAsync(this ZenkStorageService storage, string key) =>
        storage.IsFileExist(key) ? Encoding.UTF8.GetString(await storage.ReadFileFromServer(key)) : "";

    public static Task SaveStringAsync(this ZenkStorageService storage, string key, string value) =>
        storage.WriteFile(key, Encoding.UTF8.GetBytes(value));

    public static Task DeleteAsync(this ZenkStorageService storage, string key) => storage.DeleteFile(key);

    public static async Task<T?> LoadJsonAsync<T>(this ZenkStorageService storage, string key) =>
        Json.Read<T>(await storage.LoadStringAsync(key));

    public static Task SaveJsonAsync<T>(this ZenkStorageService storage, string key, T value) =>
        storage.SaveStringAsync(key, Json.Write(value));
}
