using System.Collections;

namespace Korvanth.Zenk.Storage;

/// <summary>Keeps records under keys, wherever that may be.</summary>
public interface IKeyValueStorage
{
    T? Load<T>(string key, T? defaultValue = default);

    bool HasKey(string key);

    /// <summary>Gives a routine that stores the value while the engine steps it, frame by frame; nothing is stored before it runs.</summary>
    IEnumerator Save<T>(string key, T? value);
}
