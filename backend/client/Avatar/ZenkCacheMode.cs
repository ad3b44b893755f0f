namespace Korvanth.Zenk;

/// <summary>Whether a loaded avatar is stored in the cache. An existing one is always used.</summary>
public enum ZenkCacheMode
{
    ByPass = 0,
    Use = 1,
}
