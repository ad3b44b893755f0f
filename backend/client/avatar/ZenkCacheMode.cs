namespace Korvanth.Zenk;

/// <summary>Whether a fetched picture is kept on the device. One that is there already is used in any case.</summary>
public enum ZenkCacheMode
{
    ByPass = 0,
    Use = 1,
}
