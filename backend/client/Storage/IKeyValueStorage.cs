using System.Collections;

namespace Korvanth.Zenk.Storage;

/// <summary>Stores objects under keys.</summary>
public interface IKeyValueStorage
{
    T? Load<T>(string key, T? defaultValue = default);

    bool HasKey(string key);

    /// <summary>Returns a routine that stores the value. The caller must run it.</summary>
    IEnumerator Save<T>(string key, T? value);
}
