/*
 * Converts values to JSON text and keeps it in LocalStore under the caller's key, where empty text
 * counts as no entry.
 */
using Korvanth.Zenk.Storage;

namespace Korvanth.Vashmere.Settings;

/// <summary>Stores objects as JSON on this device.</summary>
public sealed class LocalFileStorage : IKeyValueStorage
{
    private static readonly Log _log = Log.GetLogger(nameof(LocalFileStorage));

    public T? Load<T>(string key, T? defaultValue = default)
    {
        var text = LocalStore.GetText(key);
        if (_log.IsDebugEnabled)
            _log.Debug("Load " + key + " " + text);
        return text.Length == 0 ? defaultValue : Json.Read<T>(text);
    }

    public bool HasKey(string key) => LocalStore.GetText(key).Length > 0;

    /// <summary>
    /// As an iterator, this writes nothing until the caller advances it; the first step writes and
    /// flushes before yielding.
    /// </summary>
    public IEnumerator Save<T>(string key, T? value)
    {
        var text = Json.Write(value);
        if (_log.IsDebugEnabled)
            _log.Debug("Save " + key + " " + text);
        LocalStore.SetText(key, text);
        LocalStore.Flush();
        yield return null;
    }
}
